"""The casino's furniture: stools, sofas, palms and chandeliers."""

from deco import *
from plants import frond


def stool():
    """The seat is at 0.62 m."""
    m = Model("stool", open_lathe([(.21, 0), (.04, .07), (.035, .48), (.21, .5), (.23, .53), (.235, .58), (.18, .62), (0, .63)],
                                  ["gold", "gold", "gold", "gold", "berry", "berry", "berry"], 10), reach=.35)
    m.solid(.4, .4, .62)
    return m


def sofa():
    """A sofa whose back is a scallop shell. The seat is at 0.44 m."""
    rib = lambda i: open_lathe([(.15, 0), (.23, .72 - .05 * abs(i) ** 1.4), (.16, .86 - .05 * abs(i) ** 1.4), (0, .9 - .05 * abs(i) ** 1.4)], "teal", 6)
    back = together(rib(i).size(1, .6, 1).turn(y=6 * i).at(.27 * i, -.3 + .02 * i * i, .28) for i in range(-3, 4))
    m = Model("sofa", back + box(2, .7, .14, "gold", 0) + box(2.1, .8, .3, "teal", .08).at(y=.03, z=.14), reach=.5)
    m.solid(2.3, .9, 1.1)
    return m


def crown_of_leaves(length, colours):
    return together(frond(length, .8, colours[i % 2], 4).size(1, .8, 1).turn(y=-38 + 26 * (i % 2), z=i * 360 / 7) for i in range(7))


def potted_palm():
    pot = open_lathe([(.24, 0), (.42, .5), (.36, .66), (.42, .72), (0, .68)], ["coral", "gold", "gold", "walnut"], 8)
    trunk = open_lathe([(radius, .65 + .55 * i + up) for i in range(4) for radius, up in ((.06, 0), (.105, .53))], "gold", 5)
    m = Model("potted_palm", pot + trunk + crown_of_leaves(1.35, ("palm", "felt_light")).at(z=2.8), reach=.5)
    m.solid(.7, .7, 2)
    return m


def round_sofa():
    """A ring of seats around a lamp that looks like a pearl."""
    seat = open_lathe([(1, 0), (1, .13), (1.1, .17), (1.1, .38), (1, .45), (.52, .44), (.46, .95), (.34, 1.04), (.1, 1.1), (.05, 1.6), (.2, 1.76)],
                      ["gold", "teal", "teal", "teal", "teal", "teal_shade", "gold", "gold", "gold", "gold"], 14)
    m = Model("round_sofa", seat + pearl(.27, "lamp", 12).at(z=1.96), reach=.5)
    m.solid(1.9, 1.9, 1.1)
    return m


def chandelier():
    """Rings of glowing glass and pearls. The lowest point is at z = 0."""
    def tier(radius, z, count):
        half = radius * 3.14 / count
        drop = [(half, radius, z + .34), (half, radius, z + .08), (0, radius, z - .02), (-half, radius, z + .08), (-half, radius, z + .34)]
        glass = together(Shape(drop, [(range(5), ("lamp", "amber")[i % 2])]).turn(z=360 * i / count) for i in range(count))
        return glass + open_lathe([(0, z + .3), (radius + .03, z + .3), (radius + .05, z + .39), (0, z + .5)], ["peach", "gold", "gold"], count)
    pearls = (pearl(.1, "lamp_white", 7).at(1, 0, 1.18) + tube([(.8, 0, .95), (1, 0, .98), (1, 0, 1.1)], .025, "gold", 3, caps=False)).ring(8)
    return Model("chandelier", bead(.13, "lamp_white").at(z=.1) + tier(.28, .16, 8) + tier(.55, .4, 12) + tier(.82, .64, 16) + pearls, stands=False, reach=0)


MODELS = {}     # casino_room.py builds them into the room
PICTURED = {make.__name__: make for make in (stool, sofa, round_sofa, potted_palm, chandelier)}
