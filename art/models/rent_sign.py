"""The sign in front of each rented shop, which shows its rent."""

from model import Model
from props import *


def rent_sign():
    """Hangs from a brass rail. The game writes the rent on its "Face"."""
    m = Model("rent_sign", tube([(-.5, 0, .265), (-.5, .07, .265), (.5, .07, .265), (.5, 0, .265)], .018, "gold", 5), False, 0)
    plate = (slab(rect(1.16, .54, .08, 3), .035, "gold", .008).upright().at(y=-.02, z=-.43)
             + rod((.38, 0, 0), (.38, 0, -.18), .01, "gold_shade").both_sides())
    m.node("Swing", plate, (0, .07, .265)).mark("Face", (0, .025, -.43))
    return m


MODELS = {"rent_sign": rent_sign}
