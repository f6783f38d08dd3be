"""Measures, colours and baked goods for all models of the bakery. The room is as large as the coffee shop's, and shares its functions.

The street is towards +y, the door is in the middle, the bread is on the +x side, and the oven is behind the counter.
"""

from math import cos, radians, sin
from random import Random

from coffee import *
from palette import COLOURS, GLOW
from props import *

WIDE, DOOR = 9.6, (-.85, .85)
WINDOWS = (-4.3, -2.32, .8, 2.95), (2.32, 4.3, .8, 2.95)
PANEL = 1.65                                      # x of the wall between the door and a window. The rent sign hangs there
BAR, WEST_END, EAST_END = -8.1, -1.45, 3.9        # the counter: y of its middle, x of its two ends
OVEN = .35, -13.1                                 # centre of the oven's dome
BREAD = -4.55                                     # y of the middle of the bread wall

BLUE, DEEP_BLUE, BUTTER, ROSE, COPPER = "#3F78BE", "#2B5592", "#FFE2AE", "#F9A799", "#DB7C48"
CRUST, GOLDEN, BAKED, CRUMB = "#C67F3D", "#E2A04B", "#A9642F", "#F8DFA8"
BRICKS = "#C9674A", "#D97A55", "#BF5B43", "#E08D63"

COLOURS.update(ember="#FF8A3A", flame="#FFB03A")
GLOW.update(("ember", "flame"))


def patchwork(shape, tones, seed=1):
    """Gives each face one of the colours, for bricks and mosaics."""
    chance = Random(seed)
    return Shape(shape.points, [(corners, chance.choice(tones)) for corners, _ in shape.faces])


# bread and cakes, made to be seen from two metres away

def baked(profile, colour, sides=8):
    """Like lathe(), but without the underside, which nobody sees."""
    shape = lathe(profile, colour, sides)
    return Shape(shape.points, shape.faces[:-1])


def slashes(count, length, step, height):
    """Slanted cuts in a crust along x."""
    cut = flat([(-length / 2, 0), (0, -.02), (length / 2, 0), (0, .02)], CRUMB).turn(z=62)
    return cut.row(count, x=step).at(-step * (count - 1) / 2, 0, height)


def loaf(tone=CRUST):
    """A round country loaf with a cross."""
    cut = flat(rect(.24, .03), CRUMB) + flat(rect(.03, .24), CRUMB).at(z=.001)
    return baked([(.14, 0), (.19, .06), (.155, .14), (0, .165)], [BAKED, tone, GOLDEN]) + cut.turn(z=20).at(z=.163)


def long_loaf():
    crust = tube([(-.24, 0, .07), (-.17, 0, .08), (.17, 0, .08), (.24, 0, .07)], [.03, .09, .09, .03], GOLDEN, 6)
    return crust + slashes(3, .15, .12, .168)


def baguette():
    crust = tube([(-.4, 0, .045), (-.32, 0, .05), (.32, 0, .05), (.4, 0, .045)], [.015, .052, .052, .015], GOLDEN, 5)
    return crust + slashes(4, .1, .16, .098)


def tin_loaf():
    return box(.36, .17, .13, CRUST, 0) + box(.39, .2, .07, GOLDEN, 0, top=.8).at(z=.13)


def bun():
    return baked([(.07, 0), (.095, .035), (.07, .085), (0, .1)], [CRUST, GOLDEN, GOLDEN], 6)


def croissant():
    path = [(x, y * .8 - .05, .05) for x, y in arc(.14, 5, 175, 5)]
    return tube(path, [.015, .05, .07, .07, .05, .015], [CRUST, GOLDEN, CRUST, GOLDEN, CRUST], 5, caps=False)


def pretzel(colour=CRUST, thick=.085, sides=6, steps=1):
    """A pretzel that is one metre wide. It lies flat, with its two arches towards +y."""
    path = smooth([(-.26, -.4, .08), (-.13, -.2, .1), (0, 0, .05), (.17, .24, 0), (.37, .3, 0), (.5, .1, 0), (.42, -.2, 0),
                   (.22, -.39, 0), (0, -.44, 0)], steps)
    return tube(path, thick, colour, sides).both_sides()


def basket(width=.82, depth=.52, cloth=None, tones=("card", "wood")):
    """An oval wicker basket. cloth: colour of its lining."""
    ring = lambda size, z: [(x * width * size / 2, y * depth * size / 2, z) for x, y in circle(1, 10)]
    return loft([ring(.84, 0), ring(.93, .09), ring(1.04, .2), ring(.9, .205), ring(.86, .1)], [*tones, *(cloth or tones[1],) * 2],
                (False, True))


def filled(make, count, cloth=None, width=.82):
    """A basket with a heap of bread."""
    goods = Shape()
    for i in range(count):
        far, turn = ((i + .3) / count) ** .5, 2.4 * i
        goods += make().turn(z=50 * i).at(far * cos(turn) * width * .36, far * sin(turn) * .18, .12 + .1 * (1 - far))
    return basket(width, .52, cloth) + goods


def wheat(colour="gold"):
    """A flat ear of wheat, which is .7 m long."""
    grain = flat([(0, 0), (.08, .05), (.09, .15), (.02, .11)], colour).both_sides()
    return flat(rect(.025, .5), colour) + grain.row(3, y=.12).at(y=-.1) + flat([(0, .25), (.05, .32), (0, .42), (-.05, .32)], colour)
