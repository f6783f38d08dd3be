"""Decoration for the market. The player's furniture needs the floor and the walls up to 2.4 m. So the decoration is flat,
hangs higher up, or is in the corners of the front wall.

For pieces on a wall, the wall is at y = 0 and the floor at z = 0. They face the room.
"""

from brand import sun, waves
from emblems import anchor, cookie, fish, flower, fruit, star
from lettering import text
from plants import frond
from shapes import *

BRIGHT = "coral", "gold", "teal", "pink", "blue", "lime", "orange", "plum"


def collage(*pieces):
    """Upright flat pieces (outline, colour), each in front of the one before."""
    return together(flat(outline, colour).at(z=.004 * (i + 1)) for i, (outline, colour) in enumerate(pieces)).upright()


def around(outline, x, y):
    return [(x + a, y + b) for a, b in outline]


def plant(size=1.0, pot="coral", leaves=7, droop=.55):
    green = together(frond(.62, droop, ("leaf", "leaf_light", "leaf_shade")[i % 3], 2).turn(y=-62 + 22 * (i % 3), z=i * 137)
                     for i in range(leaves))
    return (lathe([(.11, 0), (.16, .24), (0, .22)], [pot, "brown"], 7) + green.at(z=.22)).size(size)


def hanging_plant(pot):
    """A plant that hangs from the ceiling, z = 0."""
    return tube([(0, 0, -.75), (0, 0, 0)], .01, "wood_shade", 3, caps=False) + plant(.95, pot, 6, 1.35).at(z=-1.02)


def pendant(colour):
    shade = lathe([(.34, 0), (.27, .16), (.06, .3)], colour, 10)
    shade.faces = [face for face in shade.faces if len(face[0]) == 4]
    bulb = lathe([(0, -.07), (.33, .005)], "lamp", 10)
    return (shade + bulb).at(z=-.85) + tube([(0, 0, -.56), (0, 0, 0)], .012, "ink", 3, caps=False)


def ceiling(width, depth):
    """Beams with lamps between them. Plants hang where nobody bumps into them."""
    shape = box(.22, depth, .2, "wood", 0).row(5, x=width / 5).at(x=-width * .4, z=-.2)
    shape += box(width, .16, .26, "wood", 0).row(2, y=depth - .16).at(y=.08 - depth / 2, z=-.26)
    shape += box(.16, depth, .26, "wood", 0).at(x=width / 2 - .08, z=-.26).both_sides()
    for i in range(4):
        for k, y in enumerate((-2.7, 2.3)):
            shape += pendant(("teal", "coral")[(i + k) % 2]).at(width * (i - 1.5) / 5, y)
    for x, y, pot in ((6, 3.9, "white"), (6, -3.2, "gold"), (-6, -3.6, "white"), (-3, 4.2, "teal")):
        shape += hanging_plant(pot).at(x, y)
    return shape


def crate(fruit):
    heap = together(ball(.085, fruit, 0).at(x * .16, 0, .24 + .03 * (x == 0)) for x in (-1, 0, 1))
    return box(.56, .28, .22, "wood_light", 0) + flat(rect(.5, .03), "wood_shade").upright().at(y=.14 + LIFT, z=.11) + heap


def jars(first):
    jar = lambda colour: lathe([(.08, 0), (.08, .2), (.06, .22), (.06, .27), (0, .27)], [colour, colour, "white", "white"], 6)
    return together(jar(BRIGHT[(first + i) % 8]).at(x=.2 * i - .2) for i in range(3))


def toy_boat():
    hull = slab([(-.24, 0), (.24, 0), (.34, .12), (-.34, .12)], .12, "blue", 0).at(z=-.06).upright()
    return hull + collage(([(-.26, .15), (0, .15), (0, .62)], "white"), ([(.03, .15), (.27, .15), (.03, .5)], "coral"))


def toy_lighthouse():
    return lathe([(.13, 0), (.115, .15), (.1, .3), (.085, .45), (.085, .54), (.12, .54), (0, .66)],
                 ["white", "coral", "white", "lamp", "ink", "ink"], 7)


def ledge(length, first=0):
    """A board above the cabinets, with jars, plants, crates and toys."""
    things = (crate("orange"), jars(0), plant(.7, "white", 5), toy_boat(), crate("lime"), jars(3), toy_lighthouse(), crate("red"),
              plant(.7, "teal", 5))
    count = round(length / .95)
    shape = box(length, .36, .06, "wood", 0).at(y=.18, z=-.06)
    for i in range(count):
        shape += things[(first + i) % len(things)].at(length * ((i + .5) / count - .5), .18)
    return shape.at(z=2.56)


def harbour_picture(width=6.4, height=1.9):
    """A large painting of the bay on a summer's day."""
    w = width / 2
    hill = lambda x, wide, high: [(x + a * wide, .72 + b * high) for a, b in arc(1, 0, 180, 8)]
    house = lambda x, high, colour: ((around(rect(.34, high), x, .72 + high / 2), colour),
                                     (around([(-.21, 0), (.21, 0), (0, .16)], x, .72 + high), "coral_shade"))
    boat = lambda x, y: ((around([(-.2, 0), (.2, 0), (.3, .1), (-.3, .1)], x, y), "ink"),
                         (around([(-.24, .13), (0, .13), (0, .66)], x, y), "white"), (around([(.03, .13), (.26, .13), (.03, .52)], x, y), "coral"))
    cloud = lambda x, y: (around(rect(.8, .18, .085, 2), x, y), "white")
    layers = [[(around(rect(width, height), 0, height / 2), "sky")],
              [(hill(-w + 1.3, 1.3, .75), "leaf"), (hill(w - .7, .7, .22), "sand"), cloud(-.9, 1.62), cloud(1.5, 1.5)],
              [(around(rect(width, .72), 0, .36), "sea"), (around([(-.14, 0), (.14, 0), (.09, .72), (-.09, .72)], w - .7, .9), "white"),
               *(piece for i, colour in enumerate(("cream", "pink", "gold", "white", "lilac"))
                 for piece in house(-w + .45 + .44 * i, .3 + .12 * (i % 3), colour))],
              [*boat(-.5, .5), *boat(1.5, .3), (around(rect(.24, .14), w - .7, 1.25), "coral"),
               (around([(-.15, 0), (.15, 0), (0, .17)], w - .7, 1.62), "coral")]]
    picture = together(flat(outline, colour).at(z=.04 + .008 * i) for i, layer in enumerate(layers) for outline, colour in layer)
    picture += sun(1.1).at(.4, .74, .046) + together(waves(.7).at(x, y, .066) for x, y in ((-2.2, .36), (.4, .24), (2.5, .44)))
    return (slab(around(rect(width + .2, height + .2), 0, height / 2), .035, "wood", 0) + picture).upright()


def sea_life():
    """Painted boats and fish. Because the wall is only painted, cabinets can stand in front of any part of it."""
    boat = lambda sail: collage(([(-.3, 0), (.3, 0), (.44, .16), (-.44, .16)], "ink"), ([(-.36, .2), (0, .2), (0, .82)], "white"),
                                ([(.04, .2), (.38, .2), (.04, .66)], sail))
    boats = together(boat(sail).at(x, 0, 1.26) for x, sail in ((6.1, "coral"), (3.9, "gold"), (1.6, "teal"), (-5.9, "coral")))
    shoal = together(fish(BRIGHT[i % 2]).size(.42 + .1 * (i % 3)).upright().at(6.6 - 1.42 * i, 0, .5 + .17 * (i * 2 % 3)) for i in range(10))
    return (boats + shoal).at(y=4 * LIFT)


def surfboard():
    half = [(0, 2.3), (-.17, 2), (-.27, 1.4), (-.26, .7), (-.14, 0)]
    board = slab(half + [(-x, y) for x, y in half[:0:-1]], .05, "gold", .015)
    return (board + flat(around(rect(.07, 2.1), 0, 1.1), "coral").at(z=.05 + LIFT)).upright()


def magazines():
    """A wall shelf with three rows of magazines."""
    shape = slab(rect(1.9, 1.5), .03, "wood_light", 0).upright().at(z=.75)
    covers = (("SAIL", "blue", anchor("white")), ("BLOOM", "leaf", flower("pink", "gold")), ("STARS", "plum", star("gold")),
              ("FISH", "teal", fish("gold")), ("BAKE", "pink", cookie()), ("COOK", "orange", fruit("lime")))
    for row in range(3):
        shape += box(1.9, .1, .1, "wood", 0).at(y=.07, z=.04 + .48 * row)
        for i in range(5):
            title, paper, picture = covers[(2 * row + i) % len(covers)]
            printed = text(title, .055, "white").at(y=.135) + picture.size(.2).at(y=-.035)
            cover = collage((rect(.3, .38), paper)) + printed.at(z=.01).upright()
            shape += cover.at(.36 * i - .72, .04, .29 + .48 * row)
    return shape


def notices():
    shape = slab(rect(1.5, 1), .03, "wood_shade", 0).upright() + collage((rect(1.38, .88), "card")).at(y=.03)
    for i, (x, z) in enumerate(((-.45, .18), (-.02, .2), (.44, .14), (-.36, -.2), (.14, -.19))):
        note = collage((rect(.3, .32), ("white", "pink", "mint", "gold", "sky")[i]), (around(rect(.2, .025), 0, .03), "slate"),
                       (around(rect(.14, .025), 0, -.05), "slate"), (around(circle(.022, 5), 0, .13), "red"))
        shape += note.turn(y=(i * 7 % 5 - 2) * 4).at(x, .036, z)
    return shape


def chalkboard():
    words = text("FRESH", .17, "white", fine=1).at(y=.4) + text("EVERY DAY", .11, "gold", fine=1).at(y=-.42) + fish("aqua").size(.6)
    return (slab(rect(1.06, 1.36), .04, "wood", 0) + flat(rect(.92, 1.22), "ink").at(z=.044) + words.at(z=.052)).upright()


def plaque():
    return (slab(circle(.4, 14), .04, "ink", 0, side="gold") + anchor("white").size(.56).at(z=.048)).upright()


def compass_rose(radius=1.7):
    """A compass on the floor. Its pieces don't overlap, so nothing flickers, and stains are visible on top of it."""
    rim, tips, dents = circle(radius, 16), circle(radius * .88, 16), circle(radius * .36, 16)
    shape = Shape()
    for i in range(16):
        j = (i + 1) % 16
        a, b = (tips[i], dents[j]) if i % 2 == 0 else (dents[i], tips[j])
        shape += flat([(0, 0), a, b], ("coral", "gold")[i % 2])
        shape += flat([a, tips[j], b] if i % 2 == 0 else [a, tips[i], b], "white") + flat([tips[i], rim[i], rim[j], tips[j]], "teal")
    return shape.at(z=.003)


MODELS = {}         # market.py builds it into the market
