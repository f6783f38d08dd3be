"""Furniture and decoration for the coffee shop's room. They are shapes, not models, so their shade is baked together with the walls."""

from math import cos, sin

from coffee import *
from lettering import text
from plants import blossom
from props import *


def chair(colour="teal", wood="wood_shade"):
    """A high chair for the high tables, with a rung for the feet."""
    legs = (rod((.27, .25, 0), (.19, .17, SEAT - .08), .035, wood) + rod((.27, -.27, 0), (.2, -.2, SEAT - .08), .035, wood)).both_sides()
    bow = tube([(.23, -.2, SEAT - .1), *((x, -.3, SEAT + .42 + z) for x, z in arc(.27, 0, 180, 7)), (-.23, -.2, SEAT - .1)], .035, wood, 5)
    seat = lathe([(.3, -.12), (.33, -.08), (.31, -.02), (0, .01)], [wood, colour, colour], 14).at(z=SEAT)
    return (legs + bow + seat + slab(rect(.48, .26, .1, 1), .06, colour, 0).upright().at(y=-.32, z=SEAT + .44)
            + box(.52, .05, .05, wood, 0).at(y=.23, z=.18))


def table(top="white", rim="gold", foot="ink"):
    profile = [(.36, 0), (.34, .05), (.06, .14), (.05, TABLE - .1), (.6, TABLE - .08), (.63, TABLE - .04), (.6, TABLE), (0, TABLE)]
    return lathe(profile, [foot] * 4 + [rim, rim, top], 20)


def posy():
    blooms = together((rod((0, 0, .15), (.07, 0, .3), .01, "leaf", 3) + blossom(.075, colour, eye).turn(y=24).at(.07, 0, .3)).turn(z=120 * i)
                      for i, (colour, eye) in enumerate((("pink", "gold"), ("gold", "white"), ("coral", "gold"))))
    return lathe([(.05, 0), (.07, .08), (.035, .19)], "aqua", 6) + blooms


def bench(length):
    count = round(length / .55)
    pad = box(length / count - .02, .2, .95, "gold", .07).row(count, x=length / count).at(length * (.5 / count - .5), .17, SEAT)
    return box(length, .8, SEAT - .18, "wood_shade", 0).at(y=.4) + box(length, .88, .2, "gold_shade", .07).at(y=.44, z=SEAT - .2) + pad


def pendant(colour="gold", drop=.85):
    shade = lathe([(.33, 0), (.3, .14), (.18, .28), (.05, .33), (.04, .42)], colour, 14)
    glow = lathe([(0, -.12), (.1, -.08), (.13, -.004), (.31, -.004)], ["lamp_white", "lamp_white", "lamp"], 14)
    return (shade + Shape(glow.points, glow.faces[:-1]) + rod((0, 0, .4), (0, 0, drop), .014, "ink", 3)).at(z=HIGH - drop)


def ivy(seed, drop=.9):
    shape = lathe([(.1, 0), (.24, .1), (.27, .28)], CLAY, 8) + rod((.25, 0, .28), (0, 0, drop), .01, "wood_shade", 3).ring(3)
    for i in range(6):
        for k in range(2 + (i * 2 + seed) % 4):
            lump = ball(.15 - .018 * k, ("leaf", "leaf_light", "leaf_shade")[(i + k) % 3], 0).turn(x=50 * k, y=30 * i)
            shape += lump.at(.16 + .15 * min(k, 1), .04 * (k % 2), .36 - .15 * k).turn(z=60 * i + 20 * seed)
    return shape.at(z=HIGH - drop)


def cup_drawing(colour, coffee, band):
    bowl = flat(arc(.5, 180, 360, 10), colour).size(1, 1.25, 1)
    return layered(line(arc(.17, -110, 100, 6, (.5, -.24)), .09, colour) + flat(rect(1.2, .09, .04, 1), colour).at(y=-.66, z=LIFT), bowl,
                   flat(circle(.5, 14), colour).size(1, .2, 1) + flat(rect(.84, .09), band).at(y=-.27),
                   flat(circle(.43, 14), coffee).size(1, .15, 1))


def mural(sky, ray, sun, sea, cup_):
    """A drawing of the sun rising out of a cup."""
    rays = together(flat([(0, 0), *arc(2.5, a, a + 12, 1)], ray) for a in range(0, 180, 24))
    swell = [(x / 10, .34 + .07 * cos(x * .785)) for x in range(24, -25, -1)]
    beam = together(flat([(-.04, .64), (.04, .64), (.07, .88), (-.07, .88)], sun).turn(z=a) for a in range(-66, 67, 22)).at(y=1.3)
    return layered(flat(arc(2.5, 0, 180, 15), sky), rays, flat(arc(.56, 0, 180, 10), sun).at(y=1.3) + beam,
                   flat([(-2.47, 0), (2.47, 0), *swell], sea),
                   cup_.size(1.45, 1.25, 1).at(y=1.27)).upright()


def sea_picture(sky, sail):
    boat = (flat([(-.24, .1), (-.15, 0), (.17, 0), (.26, .1)], "ink") + flat([(.02, .14), (.26, .14), (.02, .62)], "white")
            + flat([(-.2, .14), (-.02, .14), (-.02, .5)], sail))
    view = layered(flat(arch(1, 1.3), sky), flat(circle(.17, 10), "gold").at(-.2, .86) + flat(rect(1, .36), "sea").at(y=.18),
                   boat.at(.1, .28))
    return (slab(arch(1.18, 1.48), .06, "wood_shade", 0).at(y=-.09) + view.at(z=.07)).upright()


def jar(colour):
    return lathe([(.11, 0), (.12, .1), (.12, .22), (.11, .3), (.08, .3), (.08, .36)], [colour, "white", colour, "gold", "gold"], 6)


def bag(colour):
    return box(.24, .15, .38, colour, 0, top=.8) + flat(circle(.07, 6), "white").upright().turn(x=2.3).at(y=.075, z=.18)


def niche(inside, rim):
    outline = arch(2, 2.45, 10)
    # Two rings of faces keep the shade of the rim out of the middle.
    recess = loft([[(x, y, .01) for x, y in outline], [(x * .7, .35 + y * .72, .01) for x, y in outline]], inside, (False, True))
    return (recess.upright() + tube([(x, .03, z) for x, z in outline[1:] + outline[:1]], .07, rim, 4)).at(z=1.3)


def shelves(seed):
    colours = ("teal", "pink", "gold", "brown", "aqua", "orange")[seed:] * 2
    board = lambda z: box(1.9, .34, .06, "wood", 0).at(y=.17, z=z - .06)
    row = lambda make, count, step, z, first=0: together(make(colours[first + i]).at(step * (i - (count - 1) / 2), .18, z)
                                                         for i in range(count))
    return board(2.15) + board(2.75) + row(lambda c: cup(c, False).size(1.3), 5, .34, 2.15) + row((jar, bag)[seed % 2], 4, .38, 2.75, 1)


def menu():
    lines = together(text(word, .125, "white", fine=1).at(-.17, -.21 * i) + flat(circle(.055, 6), colour).at(.56, -.21 * i)
                     for i, (word, colour) in enumerate((("ESPRESSO", "gold"), ("LATTE", "pink"), ("COCOA", "aqua"))))
    face = flat(rect(1.5, 1.0, .08, 1), "ink") + (text("MENU", .19, "gold").at(y=.31) + lines.at(y=.06)).at(z=2 * LIFT)
    return (slab(rect(1.64, 1.14, .12, 2), .06, "wood", 0) + face.at(z=.07)).upright()


def sofa(colour="teal"):
    return (box(2.7, .95, .5, DEEP_TEAL, .08).at(y=.5, z=.06) + box(2.7, .3, 1.2, colour, .12).at(y=.2)
            + box(.3, 1, .85, colour, .12).at(1.4, .5).both_sides()
            + box(.5, .16, .5, "pink", .07).turn(x=14, y=8).at(.9, .5, .58).both_sides())


def clock():
    hand = lambda length, angle: flat(rect(.05, length), "ink").at(y=length / 2 - .03).turn(z=angle)
    face = layered(flat(circle(.42, 16), "white"), flat(rect(.04, .08), CLAY).at(y=.35).ring(12) + hand(.24, 60) + hand(.33, -60))
    return (flat([(-.11, .48), (.11, .48), (0, .78)], "gold").ring(12).at(z=.02) + slab(circle(.5, 16), .06, "gold_shade", 0)
            + face.at(z=.07)).upright()


def name_board(colour="ink", rim="gold", letters="sign_gold"):
    name = text("RODIDIZU COFFEE", .46, letters)
    return (slab(rect(name.width() + .7, .84, .34, 3), .1, rim, .02) + flat(rect(name.width() + .56, .7, .28, 3), colour).at(z=.11)
            + name.at(z=.125)).upright()


# things in the empty shop before its renovation

def bricks(radius, seed):
    """Bricks where the plaster has fallen off."""
    places = [(.4 * i + .2 * (k % 2), .19 * k, i * 2 + k) for i in range(-5, 6) for k in range(-6, 7)]
    places = [(x, y, n) for x, y, n in places if (x / 1.4) ** 2 + (y / .85) ** 2 < (radius * (1 + .3 * sin(n * 1.9 + seed))) ** 2]
    brick = lambda n: layered(flat(rect(.4, .19), "#80707A"), flat(rect(.36, .15), (BRICK, "#A86E5E", "#C4917A")[n % 3]))
    crack = line([(0, 0), (.3, .22), (.5, .16), (.75, .5), (.98, .55)], .03, "#80707A").at(radius * .7, radius * .3, -.002)
    return (together(brick(n).at(x, y) for x, y, n in places) + crack.ring(2)).at(z=.004).upright()


def cobweb(radius):
    spokes = together(line([(0, 0), point], .022, "white") for point in arc(radius, 270, 360, 3))
    threads = together(line([(x * (1, .86)[i % 2], y * (1, .86)[i % 2]) for i, (x, y) in enumerate(arc(radius * far, 270, 360, 6))], .02,
                            "white") for far in (.35, .62, .9))
    return layered(spokes, threads).upright()


def dust_sheet(width, depth, height, hang, colour=DUST):
    ring = lambda more, z, fold: [(x * (1 + fold * (i % 2)), y * (1 + fold * (i % 2)), z + fold * 1.3 * sin(i * 2.1))
                                  for i, (x, y) in enumerate(rect(width + more, depth + more, min(width, depth) * .3, 4))]
    return loft([ring(.2, height - hang, .07), ring(.1, height - .08, 0), ring(-.1, height + .02, 0)], colour, (False, True))


def ladder():
    side = rod((.36, .55, 0), (.26, 0, 2.5), .045, "gold_shade").both_sides()
    steps = together(box(.66 - .03 * i, .16, .05, "wood_light", 0).at(y=.46 - .1 * i, z=.4 + .45 * i) for i in range(5))
    return side + side.turn(z=180) + steps + box(.66, .3, .07, "gold_shade", .02).at(z=2.48)


MODELS = {}
