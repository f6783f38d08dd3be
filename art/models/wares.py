"""Goods in the windows of the town's shops. They are flat, about half a metre high, and stand on y = 0."""

from shapes import *

COLOURS = "coral", "gold", "aqua", "pink", "lime", "lilac", "orange"


def cut(*pieces):
    """Pieces (outline, colour), each in front of the one before."""
    return together(flat(outline, colour).at(z=.006 * i) for i, (outline, colour) in enumerate(pieces))


def block(x, y, width, height):
    return [(x, y), (x + width, y), (x + width, y + height), (x, y + height)]


def disc(x, y, radius, sides=7):
    return arc(radius, 0, 360, sides, (x, y))[:-1]


def bouquet(a, b):
    return cut(([(0, .2), (.24, .52), (-.24, .52)], "leaf"), ([(-.1, 0), (.1, 0), (.15, .26), (-.15, .26)], "wood"),
               (disc(-.15, .54, .1, 5), a), (disc(.15, .55, .1, 5), b), (disc(0, .66, .1, 5), "white"))


def books(a, b):
    return cut((block(-.32, 0, .13, .52), a), (block(-.18, 0, .11, .42), "white"), (block(-.06, 0, .15, .56), b),
               ([(.2, 0), (.33, .04), (.2, .5), (.09, .46)], "blue"), (block(-.3, .36, .36, .04), "gold"))


def board(a, b):
    return cut(([(-.1, 0), (.1, 0), (.22, .7), (.17, 1.4), (0, 1.8), (-.17, 1.4), (-.22, .7)], a), (block(-.035, .05, .07, 1.55), "white"))


def teddy(a, b):
    return cut((disc(0, .19, .2), "wood"), (disc(-.13, .6, .06, 5), "wood"), (disc(.13, .6, .06, 5), "wood"), (disc(0, .48, .15), "wood_light"),
               ([(-.1, .28), (.1, .28), (0, .36)], a))


def bricks(a, b):
    return cut((block(-.26, 0, .24, .24), a), (block(.02, 0, .24, .24), b), ([(-.16, .25), (.16, .25), (0, .52)], "white"))


def guitar(a, b):
    return cut((block(-.04, .8, .08, .75), "wood_shade"), (disc(0, .3, .3, 8), a), (disc(0, .68, .22, 8), a), (disc(0, .58, .08, 6), "ink"))


def teapot(a, b):
    return cut(([(.1, .08), (.36, .36), (.14, .26)], a), (disc(-.22, .22, .1, 5), b), (disc(0, .19, .2, 8), a), (block(-.07, .37, .14, .06), "white"))


def cup(a, b):
    return cut((disc(.18, .2, .08, 5), a), ([(-.1, .04), (.1, .04), (.17, .32), (-.17, .32)], a), (block(-.24, 0, .48, .04), "white"))


def bicycle(a, b):
    wheel = lambda x: line(disc(x, .33, .3, 9), .05, "ink", closed=True)
    frame = line([(-.45, .33), (-.18, .78), (.33, .78), (0, .33), (-.45, .33)], .05, a) + line([(.45, .33), (.28, .98), (.12, .98)], .05, a)
    return wheel(-.45) + wheel(.45) + frame.at(z=.006) + cut((block(-.32, .82, .26, .06), "ink"))


def shoe(a, b):
    return cut(([(-.26, .04), (.28, .04), (.26, .14), (0, .22), (-.06, .38), (-.26, .36)], a), (block(-.27, 0, .56, .05), "white"))


def loaf(a, b):
    return cut(([(x * 1.4, y) for x, y in arc(.22, 0, 180, 5)], "wood"), (block(-.14, .08, .04, .1), "cream"), (block(.08, .08, .04, .1), "cream"))


def cake(a, b):
    return cut((block(-.25, 0, .5, .2), "cream"), (block(-.25, .16, .5, .07), a), (block(-.15, .23, .3, .16), a), (disc(0, .44, .05, 5), "red"))


def shirt(a, b):
    return cut(([(-.17, .05), (.17, .05), (.17, .42), (.29, .35), (.36, .5), (.14, .64), (-.14, .64), (-.36, .5), (-.29, .35), (-.17, .42)], a),
               (block(-.17, .26, .34, .07), "white"))


def dress(a, b):
    return cut(([(-.28, 0), (.28, 0), (.09, .44), (.15, .7), (-.15, .7), (-.09, .44)], a), (block(-.1, .41, .2, .06), "white"))


# shop: (goods that take turns, width for each, number of rows)
SHOWN = {"FLOWERS": ((bouquet,), .75, 2), "BOOKS": ((books,), .75, 2), "SURF": ((board,), .62, 1), "TOYS": ((teddy, bricks), .75, 2),
         "MUSIC": ((guitar,), .95, 1), "TEA": ((teapot, cup), .85, 2), "BIKES": ((bicycle,), 1.8, 1), "SHOES": ((shoe,), .8, 2),
         "BAKERY": ((loaf, cake), .85, 2), "CLOTHES": ((shirt, dress), .9, 2), "COFFEE": ((cup, cake), .85, 2)}


def wares(shop, width):
    kinds, room, rows = SHOWN[shop]
    count = max(1, int(width / room))
    shape = flat(rect(width, .07), "wood_light").at(y=1.03) if rows > 1 else Shape()
    for i in range(rows * count):
        row, place = divmod(i, count)
        thing = kinds[(place + row) % len(kinds)](COLOURS[(i * 2 + len(shop)) % 7], COLOURS[(i * 3 + 1) % 7])
        shape += thing.at(width * ((place + .5) / count - .5), .04 + 1.03 * row)
    return shape.upright()


MODELS = {}         # town.py builds them into the houses
