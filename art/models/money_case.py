"""The case of money that hovers somewhere around the station. It is two metres wide here, and the game makes it smaller."""

from lettering import text
from model import Model
from shapes import *

WIDTH, DEPTH, HEIGHT = 2.0, 1.5, .72


def dollar(height, colour):
    return text("$", height, colour).flat()


def note():
    """A flat banknote with its long side along x."""
    face = flat(rect(.5, .24, .03, 1), "mint").at(z=LIFT) + flat(circle(.1, 10), "green").at(z=2 * LIFT)
    return flat(rect(.58, .32), "green") + face + dollar(.12, "white").turn(z=180).at(z=3 * LIFT)


def bundle():
    leaves = box(.58, .32, .05, "green", 0) + box(.565, .31, .05, "mint", 0).at(z=.05) + box(.58, .32, .05, "green", 0).at(z=.1)
    band = box(.07, .335, .165, "cream", 0).at(x=.17, z=-.002)
    return leaves + note().at(z=.15 + LIFT) + band.both_sides()


def coin(radius):
    """A flat coin with the origin in its centre."""
    half = lathe([(radius, 0), (radius, .03), (radius * .82, .03), (radius * .78, .018)], ["gold_shade", "sign_gold", "gold_shade"], 14)
    half += flat(circle(radius * .79, 14), "sign_gold").at(z=.018 + LIFT) + dollar(radius * .9, "gold_shade").at(z=.018 + 2 * LIFT)
    return half + half.turn(y=180)


def shell(height):
    """Half of a leather case, with two straps and golden corners."""
    straps = box(.16, DEPTH + .03, height + .01, "ink", .04).at(x=.6, z=-.015).both_sides()
    corners = box(.24, .24, height * .45, "gold", .06).at(x=WIDTH / 2 - .1, y=DEPTH / 2 - .1, z=-.02).both_sides()
    return box(WIDTH, DEPTH, height, "teal", .09, segments=2) + straps + corners + corners.turn(z=180)


def rim(lining):
    outline = [(x, y, 0) for x, y in rect(WIDTH - .06, DEPTH - .06, .12, 2)]
    edge = tube(outline + outline[:1], .06, "gold", 6)
    return edge + flat(rect(WIDTH - .1, DEPTH - .1, .1), lining).at(z=.02)


def money_case():
    """The "Lid" is open by 104 degrees and turns around its hinge."""
    front = DEPTH / 2
    plate = lathe([(.25, 0), (.25, .04), (.21, .06)], "gold", 16) + dollar(.28, "ink").at(z=.06 + LIFT)
    clasp = box(.22, .07, .24, "gold", .025) + box(.07, .02, .1, "gold_shade", 0).at(y=.04, z=.06)
    grip = tube(smooth([(0, -.3, 0), (.13, -.24, -.06), (.13, .24, -.06), (0, .3, 0)], 2), .045, "gold", 6).at(x=WIDTH / 2, z=.45)
    body = shell(HEIGHT) + rim("coral_shade").at(z=HEIGHT) + plate.upright().at(y=front, z=.36)
    body += clasp.at(x=.6, y=front + .03, z=.42).both_sides() + grip.both_sides()

    money = sum(bundle().at(x=x, y=y, z=HEIGHT) for x in (-.6, 0, .6) for y in (-.48, -.15, .18, .5))
    for x, y, z, turn, tilt in ((-.48, -.3, .16, 8, 0), (.2, -.36, .16, -6, 0), (-.3, .14, .19, -14, -16), (.42, .08, .19, 16, -18),
                                (-.1, -.3, .36, 4, -24)):
        money += bundle().turn(x=tilt, z=turn).at(x, y, HEIGHT + z)
    for x, y, z, tilt in ((.72, -.36, .19, 0), (.73, -.37, .25, 0), (.71, -.35, .31, 0), (-.72, .42, .24, -35), (.1, .5, .24, -30)):
        money += coin(.16).turn(x=tilt, z=180).at(x, y, HEIGHT + z)

    m = Model("money_case", body + money, stands=False, reach=.25)
    inside = rim("coral") + flat(circle(.42, 20), "gold").at(z=.03) + dollar(.5, "coral_shade").turn(z=180).at(z=.04)
    lid = shell(.24) + inside.at(z=.24)
    m.node("Lid", lid.turn(y=180).at(y=front, z=.29).turn(x=104), at=(0, -front, HEIGHT))
    return m


MODELS = {
    "money_case": money_case,
    "money_case_coin": lambda: Model("money_case_coin", coin(.22).upright(), stands=False, reach=0),
    "money_case_note": lambda: Model("money_case_note", note().turn(z=180).size(1.5).upright(), stands=False, reach=0),
}
