"""The outside of the clothing store: the house, which never changes, and its front, which changes with the room."""

from math import cos

from building import awning, wall, window
from clothes_wear import *
from coffee_furniture import bricks
from coffee_house import DOORWAY, WIDE, outside, shop_house
from lettering import text
from town import pane

FOLDER = "clothes"
NAME, WINDOW = "OLASOLA", (.05, 4.2, .5, 3.0)
SHOWN = (WINDOW[0] + WINDOW[1]) / 2
RENT = -.82         # where the rent sign hangs: on the wall between the door and the window


def front(stars, inside):
    low, high, stripe, trim = ((DAMP, PLASTER, "#A9B6BC", "#857C84"), ("aqua", "cream", "#F7DDB4", "white"),
                               (CORAL, "white", "aqua", "white"), (CORAL, "white", "aqua", "gold"))[stars]
    shape = wall(WIDE, HIGH + .1, [(*DOOR, 0, DOOR_HEAD), WINDOW], low, inside, step=.8)
    shape += wall(WIDE, EAVES - HIGH - .1, (), high, high, step=.8).at(z=HIGH + .1)
    shape += flat(rect(.6, EAVES - HIGH - .2), stripe).upright().row(8, x=1.2).at(-4.2, LIFT, (HIGH + EAVES) / 2)     # like a beach hut
    shape += window(WINDOW[1] - WINDOW[0], WINDOW[3] - WINDOW[2], 3, trim).at(x=SHOWN, z=WINDOW[2])
    shape += (box(.14, .4, DOOR_HEAD, trim, 0).at(x=.86).both_sides() + box(1.86, .4, .14, trim, 0).at(z=DOOR_HEAD - .01)).at(DOORWAY, -.15)
    shape += box(WIDE + .1, .24, .16, trim, 0).at(y=.08, z=HIGH + .1) + box(WIDE + .3, .6, .3, trim, .05).at(y=-.1, z=EAVES - .1)
    shape += box(.3, .14, HIGH + .1, trim, 0).at(WIDE / 2 - .15, .06).both_sides()
    if stars == 0:
        plank = lambda tilt, z: box(4.4, .05, .26, "#A08C7C", 0).turn(y=tilt).at(SHOWN, .06, z)
        shape += plank(8, 2.2) + plank(-6, 1.3) + bricks(.4, 3).at(2.3, .09, 5.2)
    return outside(shape)


def upstairs(stars):
    return outside(pane(1, 1.35, "coral" if stars else DAMP).row(3, x=3.1), -3.1, 4.95)


def name_board(board="teal", edge="white", rim="gold", letters="lamp_white"):
    """The name on a surfboard."""
    half = [(3.1 * x, .52 * y) for x, y in ((-.8, -.66), (-.3, -.97), (.3, -.95), (.75, -.62), (1, 0))]
    outline = [*half, *((x, -y) for x, y in half[-2::-1]), (-3.0, .12), (-3.0, -.12)]
    sign = slab(outline, .12, board, .02, side=edge) + line([(x * .94, y * .86) for x, y in outline], .05, rim, True).at(z=.125)
    return (sign + text(NAME, .66, letters).at(z=.14)).upright()


def awnings():
    stripes = "gold", "white"
    return (awning(4.6, 1.1, .3, stripes).at(SHOWN, .03) + awning(2.1, .8, .2, stripes).at(DOORWAY, .03)).at(z=3.28)


def roof_sun():
    """The clothing store's emblem: a sun that wears sunglasses. It is large enough to be seen from across the road."""
    rays = together(slab([(-.2, 0), (.2, 0), (0, .62)], .16, ("orange", "sign_gold")[i % 2], 0).at(y=1.4).turn(z=22.5 * i) for i in range(16))
    cheek = flat(circle(.17, 8), "coral").at(.78, -.28, .32)
    face = (slab(circle(1.3, 24), .3, "sign_gold", .05, side="gold") + sunglasses("ink", "white", 12).size(1.02, 1.02, 1).at(y=.18, z=.3)
            + line(arc(.5, 205, 335, 8, (0, -.12)), .1, "coral_shade").at(z=.32) + cheek.both_sides())
    swell = lambda high, wide: [(-wide, 0), (wide, 0), *((wide * (1 - i / 16), high + .13 * cos(i * .98)) for i in range(33))]
    sea = slab(swell(.75, 2.6), .14, "teal", 0, side="white").at(z=.34) + slab(swell(.42, 3.0), .14, "aqua", 0, side="white").at(z=.5)
    return ((rays + face).at(y=1.72) + sea).upright().at(0, -1, EAVES + .15)


def flower_box():
    blooms = together(ball(.15, "leaf", 0).at(.26 * i - .52, 0, .26) + blossom(.14, colour, eye).turn(x=-52).at(.26 * i - .52, .11, .37 + .05 * (i % 2))
                      for i, (colour, eye) in enumerate((("pink", "gold"), ("white", "gold"), ("coral", "gold"), ("gold", "white"), ("pink", "gold"))))
    return (box(1.4, .3, .24, "teal", .02) + blooms).at(y=.2)


def street(stars):
    """Everything on the front that changes with the room. Below the rent sign, there is nothing taller than a flower box."""
    sign = name_board() if stars else name_board("#6E7480", "#857C84", "#857C84", "#C9C2B0").turn(y=4)
    shape = sign.at(y=.03, z=3.78)
    if stars > 1:
        shape += awnings() + flower_box().size(.9).at(RENT)
    if stars > 2:
        shape += flower_box().row(3, x=3.1).at(-3.1, 0, 4.55) + roof_sun() + pot_plant(1.15, "teal", 11).at(-4.15, .5)
    return outside(shape)


def house():
    plank = lambda tilt, z: outside(box(2.2, .05, .26, "#A08C7C", 0).turn(y=tilt), DOORWAY, z).at(y=.08)
    m = shop_house(planks=plank(-9, 1.9) + plank(6, .8))
    m.mark("Keeper", (1.4, -12.75, 0))
    return m


MODELS = {"house": house}
