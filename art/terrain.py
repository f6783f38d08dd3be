"""Makes the ground as a single skin. Layers are put on each other like paper, but only the top one is kept at each place.
So there are never two faces in the same plane, which would flicker in the distance."""

from collections import defaultdict, namedtuple

from mathutils import Vector
from mathutils.geometry import delaunay_2d_cdt

from shapes import Shape

# outline: points seen from above; height: metres, or a function of a point for slopes
Layer = namedtuple("Layer", "outline colour height")

WATER_BED = -.8         # lower end of the quay walls


def skin(layers, cuts=(), side="concrete", wall="concrete"):
    """Joins layers, with a wall wherever the height changes. side: its colour between two layers. wall: its colour at the outer edge.
    cuts: lines (from, to) that no triangle may cross."""
    points, faces = [], []
    for layer in layers:
        faces.append(list(range(len(points), len(points) + len(layer.outline))))
        points += [Vector((round(x, 3), round(y, 3))) for x, y in layer.outline]
    edges = []
    for start, end in cuts:
        edges.append((len(points), len(points) + 1))
        points += [Vector(start), Vector(end)]
    net, _, triangles, _, _, covers = delaunay_2d_cdt(points, edges, faces, 0, 1e-4, True)

    known, shape, around = {}, Shape(), defaultdict(list)

    def corner(i, height):
        up = height(net[i]) if callable(height) else height
        if (i, up) not in known:
            known[i, up] = len(shape.points)
            shape.points.append(Vector((*net[i], up)))
        return known[i, up]

    for corners, over in zip(triangles, covers):
        if not over:
            continue
        layer = layers[max(over)]
        shape.faces.append((tuple(corner(i, layer.height) for i in corners), layer.colour))
        for a, b in zip(corners, [*corners[1:], corners[0]]):
            around[min(a, b), max(a, b)].append((a, b, layer.height))

    for sides in around.values():
        (a, b, height), (_, _, other) = sides[0], sides[-1]
        colour = side
        if len(sides) == 1:
            other, colour = WATER_BED, wall
        ring = dict.fromkeys((corner(a, other), corner(b, other), corner(b, height), corner(a, height)))
        if len(ring) > 2:
            shape.faces.append((tuple(ring), colour))
    return shape


def grown(outline, by):
    """Moves a counter-clockwise outline outwards, or inwards if by is negative."""
    points = [Vector(p) for p in outline]
    moved = []
    for before, here, after in zip([points[-1], *points], points, [*points[1:], points[0]]):
        first, second = (here - before).normalized(), (after - here).normalized()
        out = Vector((first.y + second.y, -first.x - second.x)).normalized()
        moved.append(here + out * by / max(.3, out.dot(Vector((first.y, -first.x)))))
    return [tuple(p) for p in moved]
