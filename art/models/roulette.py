"""The roulette table. The player is at +y, with the wheel on their left. The game adds the layout and the numbers of the wheel."""

from deco import *
from lettering import text

FOLDER = "casino"
FELT, WHEEL = 1.082, (.72, .055, 1.1)
ORDER = 0, 32, 15, 19, 4, 21, 2, 25, 17, 34, 6, 27, 13, 36, 11, 30, 8, 23, 10, 5, 24, 16, 33, 1, 20, 14, 31, 9, 22, 18, 29, 7, 28, 12, 35, 3, 26
RED = 1, 3, 5, 7, 9, 12, 14, 16, 18, 19, 21, 23, 25, 27, 30, 32, 34, 36
STEP = 360 / 37


def colour_of(number):
    return "green" if number == 0 else "red" if number in RED else "night_deep"


def outline(less):
    """The outline of the table. It is round at the wheel and nearly square at the layout."""
    big, small = .6 - less, .13 - less
    return (arc(big, -90, 0, 8, (.85, -.09)) + arc(big, 0, 90, 8, (.85, .09))
            + arc(small, 90, 180, 3, (-1.32, .56)) + arc(small, 180, 270, 3, (-1.32, -.56)))


def wheel(m):
    bowl = open_lathe([(.53, -.03), (.55, .03), (.525, .06), (.495, .062), (.485, .046), (.37, .038)], ["walnut", "walnut", "gold", "walnut", "wood"], 48)
    m.add((bowl + bead(.016, "gold").size(1, 1.8, .7).at(.435, 0, .048).ring(8)).at(*WHEEL))
    wedge = lambda inner, outer, colour: band(inner, outer, colour, 90 - STEP / 2, 90 + STEP / 2, 1)
    fret = Shape([(-.003, .23, .036), (0, .23, .042), (.003, .23, .036), (-.003, .31, .036), (0, .31, .042), (.003, .31, .036)],
                 [((0, 1, 4, 3), "gold"), ((1, 2, 5, 4), "gold")]).turn(z=STEP / 2)
    pockets = together((wedge(.31, .395, colour_of(n)).at(z=.046) + wedge(.22, .31, colour_of(n)).at(z=.036) + fret).turn(z=-STEP * i) for i, n in enumerate(ORDER))
    cone = open_lathe([(.225, .036), (.22, .05), (.2, .055), (.06, .095)], ["gold", "gold", "walnut"], 24)
    turret = open_lathe([(.065, .09), (.025, .115), (.02, .145), (.036, .16), (0, .18)], "gold", 8)
    turret += (tube([(0, 0, .145), (.12, 0, .145)], .01, "gold", 4, caps=False) + pearl(.019, "gold", 8).at(.13, 0, .145)).ring(4)
    rotor = m.node("Rotor", pockets + cone + turret + open_lathe([(.316, .05), (.306, .05), (.306, .036)], "gold", 37), at=WHEEL)
    for i, n in enumerate(ORDER):
        rotor.mark(f"Pocket {n}", at=(*polar(.27, 90 - STEP * i), .054))
    m.node("Ball orbit", at=WHEEL).node("Ball", pearl(.019, "lamp_white", 10), at=(.27, .375, .063))


def stack(value, count, radius=.04):
    rings = together(chip(value, radius).turn(z=30 * i).at(z=.012 * i) for i in range(count))
    return rings + band(radius * .52, radius * .68, "white", steps=8).at(z=.012 * count + .001)


def roulette():
    m = Lit("roulette", dusk=(.66, .66, .78), reach=.4)
    ring = lambda less, z: [(x, y, z) for x, y in outline(less)]
    leg = open_lathe([(.4, 0), (.4, .08), (.3, .12), (.17, .2), (.27, .78), (.4, .86)], ["gold", "gold", "berry", "berry", "gold"], 10)
    m.add(loft([ring(.1, .84), ring(.03, .87), ring(.03, .9), ring(.03, 1.02), ring(0, 1.04), ring(0, 1.1), ring(.025, 1.125), ring(.06, 1.12), ring(.078, 1.07)],
               ["gold", "gold", "velvet", "gold", "berry", "berry", "berry", "berry"], (True, False)),
          loft([ring(.07, FELT - .005), [(-.2, 0, FELT - .005)] * len(outline(0))], "felt", (False, False)), leg.at(x=.78).both_sides(),
          shell(.1, ("gold",), 5, 160, 5).upright().row(5, x=.46).at(-1.12, .66 + LIFT, .91))
    m.node("Print", text("GRAND CASINO", .05, "gold", spacing=1.3).turn(z=180) + sparkle(.035, "gold").at(x=.36).both_sides(),
           at=(-.72, -.46, FELT - .002)).shades = False
    m.add(*(stack(value, count).at(x, y, FELT - .005) for value, count, x, y in
            ((10000, 4, .16, -.47), (5000, 6, .07, -.52), (1000, 5, -.02, -.47), (500, 3, -.11, -.52))))
    wheel(m)
    m.solid(2.9, 1.38, 1.28)
    m.lamp((-.2, .4, 2.1), 2.8, 2.4)
    m.lamp((0, 1.6, .9), 2.4, .9)
    return m


MODELS = {"roulette": roulette} | {f"chip_{value}": (lambda value=value: Model(f"chip_{value}", chip(value, .043), stands=False, reach=0)) for value in CHIPS}
