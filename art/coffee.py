"""Measures, colours and functions for all models of the coffee shop. The bakery and the clothing store use most of them, too.

The models of a shop share the origin of its floor, and the street is towards +y. In the coffee shop, the door is at x = -2.6, and the
counter on the +x side.
"""

from functools import cache

from model import Model
from shapes import *
from trim import Eyes

HALF, FRONT, BACK, HIGH = 4.5, -.4, -14.5, 4.2
MIDDLE, DEEP = (FRONT + BACK) / 2, FRONT - BACK
STREET, EAVES, DOOR, DOOR_HEAD = -.35, 6.7, (-3.4, -1.8), 2.9
TABLE, SEAT, COUNTER = 1.095, .76, 1.25
BAR, NEAR, FAR = 1.5, -6.6, -10.9           # the front counter: x of its middle, y of its two ends
NICHES = -6.3, -8.75, -11.2
# flat pieces that don't shade anything
PAINTED = "mural", "marks", "cobwebs", "lights", "rugs", "menu", "shelf", "clock", "upstairs", "flower_boxes", "sign", "pictures"
GAP = .007                                  # less than the gaps between boards and between cushions
PEACH, CLAY, DEEP_TEAL = "#FBC99A", "#E08A5E", "#17707A"
PLASTER, DAMP, BRICK, DUST = "#BCC3CB", "#84A0A8", "#B9806A", "#DDDEE6"


def east(shape, y, z=0):
    return shape.turn(z=90).at(HALF - LIFT, y, z)


def west(shape, y, z=0):
    return shape.turn(z=-90).at(LIFT - HALF, y, z)


def back(shape, x, z=0):
    return shape.at(x, BACK + LIFT, z)


class Look(Model):
    """One part of the shop, for one number of stars. Faces that nobody can see are left out. But the walls stay whole behind furniture,
    because it pops up after them."""
    in_window = False       # whether people also look at it from the street

    def save(self, path, seen=None):
        solid = {node: node.shape.flat().moved(node.world) for node in self.nodes if node.still and node.shades}
        walls = [shape for node, shape in solid.items() if node.name == "Shell"]
        see, see_walls = (Eyes(eyes(self.in_window or not self.stands), [], shapes, GAP).see for shapes in (solid.values(), walls))
        for node in self.nodes:
            node.seen = node.still and (see_walls if node.name == "Shell" else see)
        super().save(path)


@cache
def eyes(outdoors):
    """From where people and the camera of the cut-scenes look at the shop. outdoors: also from the street."""
    spots = [(x, y, z) for x in range(-4, 5) for y in range(-14, 0) for z in (1.9, 2.8)]
    street = [(x, y, z) for x in range(-24, 25, 4) for y in (1, 2, 4, 7, 12, 20, 36) for z in (1.6, 2.8)]
    return spots + street if outdoors else spots


def look(name, stands=True, **pieces):
    """Makes the model of one part of the shop, for one number of stars. In the game, its pieces pop up one by one. So each piece
    is a node with the origin in its centre, or at its bottom if it begins below the top of the counter. stands: False for the room, which
    people can also see from the street."""
    m = Look(name, stands=stands, reach=.55 if stands else 1.1)
    for piece, shape in pieces.items():
        points = shape.flat().points
        low, high = (Vector([end(p[axis] for p in points) for axis in range(3)]) for end in (min, max))
        pivot = (low + high) / 2
        if low.z < COUNTER + .05:
            pivot.z = low.z
        part = m.node(piece.replace("_", " ").capitalize(), shape.at(*-pivot), pivot)
        part.still, part.shades = True, piece not in PAINTED
    return m
