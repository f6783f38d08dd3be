"""Things on the counter: money, the bank card and the tip jar."""

from emblems import star
from lettering import text
from model import Model
from shapes import *

NOTES = {50: "coral", 20: "green", 10: "orange", 5: "lilac", 1: "sky"}
COINS = {50: ("gold", .052), 25: ("gold", .046), 10: ("silver", .036), 5: ("silver", .042), 1: ("wood", .038)}


def thing(name, shape):
    return Model(name, shape, stands=False, reach=0)


def note(name, value):
    """A flat banknote, which is readable from -y."""
    colour = NOTES[value]
    face = (line(rect(.2, .085), .006, "white", closed=True) + flat(circle(.036, 12), "white").size(1.8, 1, 1).at(z=.001)
            + text(f"${value}", .044, "ink", fine=1).at(z=.002))
    return thing(name, slab(rect(.24, .12), .006, colour, 0) + face.at(z=.006 + LIFT / 2))


def coin(name, colour, radius, drawing=None):
    rim = slab(circle(radius, 12), .012, colour, .003)
    return thing(name, rim + flat(circle(radius * .76, 10), f"{colour}_shade" if colour == "gold" else "steel" if colour == "silver" else "wood_shade").at(z=.012 + LIFT / 2)
                 + (drawing or Shape()).at(z=.012 + LIFT))


def cent(value):
    colour, radius = COINS[value]
    return coin(f"coin_{value}", colour, radius, text(str(value), radius * .75, "white", fine=1))


def bank_card():
    chip = flat(rect(.032, .026, .004, 1), "gold").at(-.055, .004)
    lines = flat(rect(.08, .008), "white").at(.028, -.022) + flat(rect(.05, .008), "white").at(.013, -.04)
    face = flat(rect(.19, .024), "ink").at(y=.036) + chip + lines
    return thing("bank_card", slab(rect(.19, .12, .014, 2), .006, "blue", 0) + face.at(z=.006 + LIFT / 2))


def tip_jar():
    """The nodes "Coins 1" to "Coins 6" are layers of coins, which show how full the jar is."""
    m = Model("tip_jar", stands=False, reach=.1)
    glass = lathe([(.066, 0), (.078, .015), (.078, .13), (.062, .158), (.07, .184)], "glass", 12)
    m.add(Shape(glass.points, [face for face in glass.faces if glass.normal(face[0]).z < .9]))
    # Glass alone is hard to see in front of the window. So the jar has a coloured foot and collar.
    m.add(lathe([(.07, 0), (.081, .004), (.081, .016), (.07, .018)], "teal", 12),
          tube([(x, y, .18) for x, y in arc(.07, 0, 360, 12)], .009, "coral", 5, caps=False),
          tube([(x, y, .133) for x, y in arc(.078, 0, 360, 12)], .004, "aqua", 4, caps=False),
          tube([(.077, 0, .016), (.077, 0, .133), (.062, 0, .158), (.069, 0, .18)], .004, "aqua", 4).both_sides())
    card = slab(rect(.1, .048, .012, 1), .006, "white", 0) + text("TIPS", .028, "coral", fine=1).at(z=.006 + LIFT / 2)
    m.node("Card", card.upright(), at=(0, .078, .1))
    for i in range(6):
        layer = lathe([(.066, 0), (.068, .006), (.066, .015), (.035, .019)], ["gold_shade", "gold", "gold"], 9).turn(z=17 * i)
        m.node(f"Coins {i + 1}", layer, at=(0, 0, .006 + .0175 * i))
    return m


MODELS = {
    "bank_card": bank_card, "tip_jar": tip_jar,
    "coin": lambda: coin("coin", "gold", .05, star("white").size(.06, .06, 1)),
} | {f"bank_note_{value}": lambda value=value: note(f"bank_note_{value}", value) for value in NOTES} \
  | {f"coin_{value}": lambda value=value: cent(value) for value in COINS}
