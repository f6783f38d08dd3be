"""The measures and colours that the coffee shop's models share, and how a station's look is put together.

All stand on the shop's floor: the street is +y, the door at x = -2.6, the counter on the +x side.
"""

from model import Model
from shapes import *

HALF, FRONT, BACK, HIGH = 4.5, -.4, -14.5, 4.2
MIDDLE, DEEP = (FRONT + BACK) / 2, FRONT - BACK
STREET, EAVES, DOOR, DOOR_HEAD = -.35, 6.7, (-3.4, -1.8), 2.9
TABLE, SEAT, COUNTER = 1.095, .76, 1.25
BAR, NEAR, FAR = 1.5, -6.6, -10.9           # the front counter: its middle in x, its two ends in y
NICHES = -6.3, -8.75, -11.2
# too thin to shade anything
PAINTED = "mural", "marks", "cobwebs", "lights", "rugs", "menu", "shelf", "clock", "upstairs", "flower_boxes", "sign"
PEACH, CLAY, DEEP_TEAL = "#FBC99A", "#E08A5E", "#17707A"
PLASTER, DAMP, BRICK, DUST = "#BCC3CB", "#84A0A8", "#B9806A", "#DDDEE6"


def east(shape, y, z=0):
    return shape.turn(z=90).at(HALF - LIFT, y, z)


def west(shape, y, z=0):
    return shape.turn(z=-90).at(LIFT - HALF, y, z)


def back(shape, x, z=0):
    return shape.at(x, BACK + LIFT, z)


def look(name, stands=True, **pieces):
    """Its pieces spring in one by one, each from its own middle: what stands grows from its foot."""
    m = Model(name, stands=stands, reach=.55 if stands else 1.1)
    for piece, shape in pieces.items():
        points = shape.flat().points
        low, high = (Vector([end(p[axis] for p in points) for axis in range(3)]) for end in (min, max))
        pivot = (low + high) / 2
        if low.z < COUNTER + .05:
            pivot.z = low.z
        m.node(piece.replace("_", " ").capitalize(), shape.at(*-pivot), pivot).shades = piece not in PAINTED
    return m
