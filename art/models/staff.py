"""The staff room's furniture, and the things that sleeping workers need.

The furniture's origin is the middle of the doorway's inner edge. The room is towards +y.
"""

import plan
from brand import emblem
from building import bunting
from emblems import bolt, dot, drop, star
from figure import Figure
from lettering import text
from market import surf
from model import Model
from plants import frond
from shapes import *
from work_motion import WORK_CLIPS

WIDTH, DEPTH = 9, 8.84
MATTRESS = .55          # height of its upper side


def furniture():
    m = Model("staff_furniture", reach=.7)
    for name, colour, sign in (("cashier", "sky", text("$", .95, "blue", fine=1)), ("stocker", "lilac", parcel()),
                               ("fueler", "gold", drop("coral")), ("fueler-1", "mint", drop("teal")),
                               ("ev-attendant", "leaf_light", bolt("leaf_shade"))):
        (x, y), (door_x, door_y) = plan.ITEMS[f"rest-{name}"]["at"], plan.ITEMS["staff-door"]["at"]
        m.take(bed(colour, sign), (x - door_x, y - door_y, 0), -plan.ITEMS[f"rest-{name}"]["yaw"])
    for x in (-1, 1):
        m.take(night_table(), (x * (WIDTH / 2 - .36), 6.1, 0), x * 90)
        m.solid(.1, 1.3, 2.2, at=(x * 1.47, .53, 0), turn=-x * 15)        # leaf of the open door
    m.take(kitchen(), (WIDTH / 2 - .4, 1.75, 0), 90)
    m.take(lockers(), (0, DEPTH - .32, 0), 180)
    m.take(pot(), (-WIDTH / 2 + .55, 2.75, 0))
    m.add(
        surf(WIDTH, 1.1, "aqua").turn(z=180).at(y=DEPTH - 2 * LIFT),
        surf(DEPTH, 1.1, "aqua").turn(z=90).at(WIDTH / 2 - 3 * LIFT, DEPTH / 2).both_sides(),
        sheet(WIDTH, DEPTH, "white", 3).turn(x=180).at(y=DEPTH / 2, z=3.48),
        # Covers the east wall. It belongs to the market, so it has outdoor light.
        sheet(DEPTH, 3.5, "cream", 1.5).upright().turn(z=90).at(WIDTH / 2 - LIFT, DEPTH / 2, 1.75),
        box(.3, .3, 3.5, "wood", .03).at(WIDTH / 2 - .1, DEPTH - .1).both_sides(),
        rug().at(y=4.7, z=.012),
        clock().turn(z=180).at(0, DEPTH, 3),
        notices().turn(z=90).at(WIDTH / 2, 1.75, 2.5),
        curtains().turn(z=180).at(2.95, DEPTH, 1.65).both_sides(),
        bunting(WIDTH, 20, 10).row(2, y=3.4).at(y=3.2, z=3.45),
        lathe([(0, 0), (.3, .05), (.42, .17)], "lamp_white", 10).row(2, y=3.6).at(y=2.6, z=3.31),
    )
    return m


def parcel():
    return flat(rect(.86, .68, .06, 1), "card_shade") + flat(rect(.18, .34), "tape").at(y=.17, z=LIFT)


def bed(colour, sign):
    """The head of the bed is at -y, with the sign of the worker's job above it."""
    m = Model("bed", stands=False)
    board = lambda height: slab(rect(1.2, height, .16), .09, "wood", .015).upright().at(z=height / 2 + .12)
    m.add(
        box(.1, .1, .2, "wood_shade", 0).at(.48, -1.24).row(2, y=2.48).both_sides(),
        box(1.16, 2.5, .18, "wood", 0).at(z=.16),
        board(1).at(y=-1.3), board(.5).at(y=1.21),
        box(1.08, 2.38, MATTRESS - .36, "white", .05).at(y=-.02, z=.34),
        box(1.18, 1.66, .27, colour, .06).at(y=.37, z=MATTRESS - .27),
        box(1.2, .24, .28, "cream", .05).at(y=-.42, z=MATTRESS - .27),
        box(.8, .44, .11, "white", .05, top=.9).at(y=-.92, z=MATTRESS - .03),
        (slab(circle(.36, 14), .04, "white", 0, side=colour) + line(circle(.34, 14), .06, colour, closed=True).at(z=.04 + LIFT)
         + sign.size(.44, .44, 1).at(z=.04 + LIFT)).upright().at(y=-1.35, z=1.85),
    )
    m.solid(1.2, 2.6, MATTRESS)
    return m


def night_table():
    m = Model("night table", stands=False)
    m.add(
        box(.56, .56, .62, "wood_light", .03),
        (flat(rect(.42, .2, .03, 1), "wood") + dot(.03, "gold", layer=1)).upright().at(y=.28 + LIFT, z=.42),
        lathe([(.11, 0), (.03, .05), (.03, .26)], "teal", 6).at(z=.62),
        lathe([(.21, 0), (.12, .26)], "lamp", 8).at(z=.86),
    )
    m.solid(.56, .56, .62)
    return m


def mug(colour):
    return lathe([(.06, 0), (.07, .14)], colour, 7) + dot(.055, "brown").at(z=.14 + LIFT)


def kitchen():
    """A fridge, and a counter with a coffee machine."""
    m = Model("kitchen", stands=False)
    door = flat(rect(.64, .74, .04, 1), "teal_shade") + dot(.035, "gold", .22, .22, 1)
    machine = (box(.44, .2, .56, "coral", .04).at(y=-.12) + box(.44, .42, .18, "coral", .04).at(z=.42) + box(.44, .42, .05, "charcoal", .01)
               + mug("white").at(y=.08, z=.05) + dot(.035, "lamp").upright().at(.12, .21 + LIFT, .51))
    doughnut = lambda colour: lathe([(.03, .03), (.06, 0), (.1, .03), (.065, .065), (.03, .03)], ["wood", "wood", colour, colour], 7)
    m.add(
        box(2.2, .7, 1.05, "teal", .02).at(x=.5),
        box(2.26, .78, .07, "wood_light", .02).at(x=.5, z=1.05),
        door.row(3, x=.7).at(x=-.7).upright().at(.5, .35 + LIFT, .56),
        machine.at(1.2, -.05, 1.12),
        mug("gold").at(.72, .1, 1.12), mug("sky").at(.54, -.08, 1.12),
        (lathe([(.14, 0), (.26, .03)], "white", 9) + doughnut("pink").at(-.1, 0, .03) + doughnut("brown").at(.11, .03, .03)).at(0, .05, 1.12),
        box(.92, .74, 2.05, "white", .07, segments=2).at(x=-1.12),
        (flat(rect(.86, .02), "steel").at(y=.3) + star("gold").size(.2).at(-.15, .62) + flat(rect(.2, .24), "pink").turn(z=8).at(.1, -.1))
        .upright().at(-1.12, .37 + LIFT, 1.05),
        box(.04, .05, .3, "steel", 0).row(2, z=.5).at(-.8, .39, .95),
    )
    m.solid(3.2, .76, 1.12)
    return m


def lockers():
    m = Model("lockers", stands=False)
    vents = flat(rect(.3, .025), "ink").row(3, y=.07).at(y=.55)
    for i, colour in enumerate(("sky", "lilac", "gold", "mint")):
        front = flat(rect(.52, 1.9, .04, 1), colour) + (vents + dot(.035, "ink", -.17) + flat(rect(.24, .1), "white").at(y=.34)).at(z=LIFT)
        m.add(front.upright().at(.58 * i - .87, .28 + LIFT, 1.12))
    m.add(box(2.42, .56, 2.16, "ink_soft", .03), box(.7, .44, .3, "card", 0).turn(z=8).at(x=.6, z=2.16))
    m.solid(2.42, .56, 2.16)
    return m


def pot():
    m = Model("pot", stands=False)
    m.add(lathe([(.22, 0), (.32, .5), (.35, .5), (.35, .6), (.28, .6)], "coral", 8), dot(.28, "brown", sides=8).at(z=.6 + LIFT))
    for turn, length, rise, colour in ((0, .8, 55, "leaf"), (36, .95, 76, "leaf_light")):
        m.add(frond(length, .35, colour).turn(y=-rise).ring(5).turn(z=turn).at(z=.58))
    m.solid(.6, .6, .9)
    return m


def rug():
    rings = sum(dot(radius, colour, layer=i, sides=24) for i, (radius, colour) in enumerate(((1.55, "teal"), (1.4, "cream"), (1.3, "ink_soft"))))
    return rings + emblem(1.7).at(y=-.1, z=3 * LIFT)


def clock():
    hands = line([(0, .2), (0, 0), (.14, -.06)], .035, "ink").at(z=.05 + 2 * LIFT)
    return (slab(circle(.34, 14), .05, "coral", 0) + dot(.28, "white", sides=14).at(z=.05 + LIFT) + hands).upright()


def notices():
    """A cork board with notes."""
    note = lambda colour, x, y, turn: (flat(rect(.3, .34), colour) + dot(.025, "red", y=.13, layer=1)).turn(z=turn).at(x, y, .04 + LIFT)
    notes = note("white", -.52, .08, 6) + note("gold", -.15, -.1, -8) + note("sky", .2, .1, 3) + note("pink", .55, -.08, -5)
    return (slab(rect(1.6, .86, .04, 1), .04, "card", 0, side="wood_shade") + notes).upright().at(x=.5)


def curtains():
    """Closed curtains, because workers sleep during the day."""
    folds = [(.085 * i - .68, .07 + .04 * (i % 2)) for i in range(17)]
    cloth = loft([[(x, y, z) for x, y in folds[::-1]] for z in (0, .16, 1.2)], ["white", "coral"], caps=(False, False), closed=False)
    return cloth + tube([(-.8, .09, 1.22), (.8, .09, 1.22)], .03, "wood_shade", 5)


def sleep_mask():
    """A sleep mask, relative to the bone of the head."""
    band = lathe([(.222, -.018), (.222, .018)], "ink", 12)
    shut = line(arc(.04, 200, 340, 4, (0, .018)), .012, "white").at(x=.082, z=LIFT).both_sides()
    lens = lambda x: dot(.5, "ink_soft", sides=12).size(.19, .13, 1).at(x=x)
    return Model("sleep_mask", (band + (lens(-.08) + lens(.08).at(z=.001) + shut).upright().around(.232)).at(z=.228), stands=False, reach=0)


def sleep_letter():
    return Model("sleep_letter", (text("Z", .3, "lamp_white", fine=1).at(z=LIFT) + text("Z", .3, "blue_shade", fine=1).at(.018, -.018))
                 .upright(), stands=False, reach=0)


MODELS = {"staff_furniture": furniture, "sleep_mask": sleep_mask, "sleep_letter": sleep_letter,
          "staff_clips": lambda: Figure("staff_clips", clips=WORK_CLIPS)}
PICTURED = {"staff_furniture": furniture}
