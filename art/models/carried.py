"""Things that people carry: bag, basket and brush. The fuel barrel only appears in a picture on the tablet."""

from brand import sun
from model import Model
from shapes import *


def thin_box(width, depth, height, colour, inside, top=1.0):
    """A box without a lid, whose inside is visible."""
    outline = lambda scale: [(x * scale, y * scale) for x, y in rect(width, depth)]
    rings = [[(x, y, z) for x, y in outline(scale)] for z, scale in ((0, 1), (height, top))]
    inner = [[(x * .985, y * .97, z) for x, y, z in ring] for ring in rings]
    wall, lining = loft(rings, colour, caps=(True, False)), loft(inner, inside, caps=(False, False))
    floor = flat(rect(width * .98, depth * .97), inside).at(z=.008)
    return wall + floor + Shape(lining.points, [(face[::-1], tone) for face, tone in lining.faces])


def shopping_bag():
    """A paper bag with the station's sun."""
    m = Model("shopping_bag", thin_box(.34, .2, .4, "wood_light", "card_shade"), stands=False, reach=.2)
    loop = tube(smooth([(-.07, 0, 0), (-.065, 0, .09), (.065, 0, .09), (.07, 0, 0)], 2), .011, "coral", 4, caps=False)
    m.add(loop.at(y=.085, z=.385), loop.at(y=-.085, z=.385))
    for turn in (0, 180):
        m.add(sun(.23, "coral").at(y=.17).upright().at(y=.1 + LIFT).turn(z=turn))
        m.add(flat(rect(.24, .022), "teal").at(y=.145).upright().at(y=.1 + LIFT).turn(z=turn))
    return m


def shopping_basket():
    m = Model("shopping_basket", thin_box(.46, .32, .24, "teal", "teal_shade", top=1.12), stands=False, reach=.25)
    m.add(line(rect(.53, .37, .04, 1), .035, "aqua", closed=True).two_sided().at(z=.242))
    slot = flat(rect(.03, .1, .012, 1), "teal_shade").upright()
    for turn in (0, 180):
        m.add(slot.row(5, x=.075).at(x=-.15).turn(x=6).at(y=.178, z=.13).turn(z=turn))
    m.add(tube([(-.25, 0, .23), (-.2, 0, .42), (.2, 0, .42), (.25, 0, .23)], .02, "gold", 6))
    m.mark("Handle", at=(0, 0, .42))
    return m


def cleaning_brush():
    """Stands on its bristles. The game turns the "Stick", which is one metre long along +y, towards the hand that holds it."""
    bristles = box(.07, .13, .09, "cream", 0, top=.86).row(5, x=.08).at(x=-.16)
    head = box(.44, .17, .06, "teal", .02).at(z=.085)
    m = Model("cleaning_brush", (bristles + head + ball(.05, "teal_shade").at(z=.15)).size(1.3), stands=False, reach=.2)
    stick = lathe([(.03, 0), (.03, .06), (.022, .06), (.022, .72), (.028, .72), (.028, 1)],
                  ["teal_shade", "teal_shade", "wood_light", "coral", "coral"], 8)
    m.node("Stick", stick.turn(x=-90), at=(0, 0, .2)).shades = False
    return m


def fuel_barrel():
    ribs = [(.27, 0), (.29, .03), (.29, .27), (.31, .3), (.29, .33), (.29, .57), (.31, .6), (.29, .63), (.29, .87), (.27, .9), (.26, .88)]
    colours = ["coral_shade", "coral", "coral", "coral_shade", "coral", "coral", "coral_shade", "coral", "silver", "coral_shade"]
    barrel = lathe(ribs, colours, 14) + lathe([(.05, .88), (.05, .92)], "gold", 8).at(y=.14)
    drop = flat([(0, .5), (-.3, -.06), (-.22, -.38), (0, -.5), (.22, -.38), (.3, -.06)], "coral").size(.15, .15, 1)
    plate = flat(circle(.12, 12), "white") + drop.at(z=LIFT)
    return Model("fuel_barrel", barrel + plate.upright().at(y=.295, z=.45), reach=.4)


MODELS = {"shopping_bag": shopping_bag, "shopping_basket": shopping_basket, "cleaning_brush": cleaning_brush}
PICTURED = MODELS | {"fuel_barrel": fuel_barrel}
