"""The gates at the player's bounds, where streets leave the town: two posts, and a barrier for each lane.
The street runs along y. The game lifts "Boom" and "Other boom" around their own y axes."""

from lettering import text
from model import Model
from shapes import *

HALF = 4.4      # metres from the middle of the street to a post


def boom():
    """The barrier, which points towards +x."""
    stripes = together(box(.6, .1, .16, ("white", "coral")[i % 2], 0).at(x=.3 + .6 * i) for i in range(7))
    return (stripes + box(.5, .16, .26, "ink", 0).at(x=-.25, z=-.05)).at(z=-.08)


def no_walking():
    legs = line([(-.12, -.26), (0, -.02), (.13, -.26)], .06, "ink") + line([(-.14, 0), (0, .12), (.14, 0)], .05, "ink")
    walker = legs + flat(rect(.09, .2), "ink").at(y=.04) + flat(circle(.06, 7), "ink").at(y=.22)
    return (slab(circle(.45, 16), .04, "red", 0) + flat(circle(.36, 16), "white").at(z=.045) + walker.at(z=.055)
            + line([(-.27, .27), (.27, -.27)], .06, "red").at(z=.065)).upright()


def town_gate():
    m = Model("town_gate", stands=False, reach=.5)
    post = box(.7, .7, 5.2, "cream", .05) + box(.8, .8, .9, "teal", .04) + box(.86, .86, .16, "gold", .03).at(z=5.2)
    board = slab(rect(2 * HALF - .7, .9), .2, "teal", .03, side="white").at(z=-.1) + text("SEE YOU SOON", .5, "white", fine=1).at(z=.11)
    m.add((post + no_walking().at(y=.36, z=2.3)).at(x=HALF).both_sides(), board.upright().at(z=4.7))
    m.node("Boom", boom(), at=(.2 - HALF, .45, 1.1))
    m.node("Other boom", boom(), at=(HALF - .2, .45, 1.1), turn=180)
    for x in (-HALF, HALF):
        m.solid(.8, .8, 5, at=(x, 0, 0))
    return m


MODELS = {"town_gate": town_gate}
