"""Finds faces that nobody can ever see: backs of houses, lower ends of walls, and everything hidden by something else.

Every triangle costs time in the game, so the parts of the town are built without these faces."""

import numpy
from mathutils import Vector
from mathutils.bvhtree import BVHTree

from palette import material_of

CLEAR = .03         # rays start this far in front of a face, so that its own lettering doesn't block them


class Eyes:
    """points: the places from which somebody may look. suns: directions to the sun. Large faces that it reaches are kept,
    because they cast shadows. shapes: everything that can hide a face. clear: see CLEAR. Faces in narrower gaps count as hidden."""

    def __init__(self, points, suns, shapes, clear=CLEAR):
        self.points, self.clear = numpy.array(points), clear
        self.suns = [Vector(sun).normalized() for sun in suns]
        corners, faces = [], []
        for shape in shapes:
            first = len(corners)
            corners += shape.points
            faces += [[first + c for c in ring] for ring, colour in shape.faces
                      if material_of(colour) not in ("Glass", "Shadow")]
        self.tree = BVHTree.FromPolygons(corners, faces)

    def see(self, corners, normal):
        """True if somebody can see this face. corners: its points in the world."""
        middle = sum(corners, Vector()) / len(corners)
        area = sum(((b - corners[0]).cross(c - corners[0])).length / 2 for b, c in zip(corners[1:], corners[2:]))
        bend = max(abs((c - middle).dot(normal)) for c in corners)     # otherwise, a bent face would hide itself
        spots = [spot + normal * (self.clear + bend) for spot in _spread(corners, middle, area)]
        if area > .4 and any(sun.dot(normal) > .05 and self._open(spots, lambda spot: (sun, 300)) for sun in self.suns):
            return True
        # Some faces are only visible from nearby (undersides), others only from far away (backs of hills). So this checks the 120 nearest
        # points and 120 of the others.
        ways = self.points - numpy.array(middle)
        eyes = self.points[ways @ numpy.array(normal) > .01]
        if len(eyes) > 240:
            far = numpy.linalg.norm(eyes - numpy.array(middle), axis=1)
            order = numpy.argsort(far, kind="stable")
            eyes = numpy.concatenate((eyes[order[:120]], eyes[order[numpy.linspace(120, len(order) - 1, 120).astype(int)]]))
        return any(self._open(spots, lambda spot: _way(spot, eye)) for eye in map(Vector, eyes))

    def _open(self, spots, way):
        for spot in spots:
            direction, far = way(spot)
            if self.tree.ray_cast(spot, direction, far)[0] is None:
                return True
        return False


def _way(spot, eye):
    way = eye - spot
    return way, way.length


def _spread(corners, middle, area):
    """Returns the points of a face from which rays start: the middle, one near each corner, and more on large faces."""
    spots = [middle] + [c.lerp(middle, .08) for c in corners]
    if area > 3:
        spots += [c.lerp(middle, .5) for c in corners]
        spots += [a.lerp(b, .5).lerp(middle, .06) for a, b in zip(corners, [*corners[1:], corners[0]])]
    return spots
