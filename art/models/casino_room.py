"""The casino's hall, salon and porch, with everything that never moves. room.json says what stands where."""

from math import atan2, degrees, hypot, sqrt
from random import Random

import lounge
from bar import bar
from deco import *
from lettering import text
from model import standing

WALL, RISE = 4.6, 2.4       # height of the walls up to the cornice, and of the vault above it
RIBS = -9, -4.4, .2, 4.8, 9.4, 14
MEDALLION, RUG = ((0, 5.85), 2.3), ((0, 1.05), 2.4)
# additional light besides chandeliers, sconces and machines: (place, reach, strength)
POOLS = (((0, -7.2, 3.4), 6, 3.2), ((0, -5.2, 1.4), 4, 2), ((0, 5.6, 1.8), 5, 2.4), ((0, 16, 2.4), 4, 2.5), ((5.6, 12, 2), 4, 2.5), ((-5.6, 12, 2), 4, 2.5),
         ((-10, 7, 2), 4.4, 3), ((-11.6, 2.9, 2), 4.4, 3.4), ((-19.4, 6.4, 1.8), 4.2, 3), ((-19.4, 3, 1.8), 4.2, 3))


# walls: as seen from the room, which is at +y

def panel(width, low, high, colour, step=.8):
    return sheet(width, high - low, colour, step).upright().at(z=(low + high) / 2)


def moulding(width, profile, colours):
    cuts = max(1, round(width / 2.3))
    return loft([[(width * (.5 - i / cuts), y, z) for i in range(cuts + 1)] for y, z in profile], colours, (False, False), closed=False)


def cornice(width):
    return moulding(width, [(0, 4.12), (.06, 4.14), (.06, 4.2), (.06, 4.46), (.22, 4.52), (.22, 4.6), (0, 4.72)], ["gold", "gold", "night", "gold", "gold", "amber"])


def plain(width):
    dado = moulding(width, [(.05, 0), (.05, .16), (.03, .16), (.03, .98), (.08, 1), (.08, 1.08), (0, 1.1)], ["gold", "gold", "night", "gold", "gold", "gold"])
    count = max(1, round(width / .92))
    tile = layers(flat(rect(.66, .56), "teal_shade"), flat([(0, -.2), (.13, 0), (0, .2), (-.13, 0)], "gold")).upright().at(y=.04, z=.57)
    return panel(width, 1.05, 4.15, "velvet") + dado + cornice(width) + tile.row(count, x=width / count).at(x=width / count / 2 - width / 2)


def window(view):
    """An arched window between curtains, with a view of the bay. view: 0 the moon, 1 a sailing boat, 2 the lighthouse."""
    edge = [(1, 1.3), *arc(1, 0, 180, 8, (0, 2.85)), (-1, 1.3)]
    sights = (flat(circle(.26, 16), "lamp_white").at(.45, 2.72) + together(flat(rect(.6 - .12 * i, .05), "moonlit").at(.45 + .08 * (-1) ** i, 1.9 - .14 * i) for i in range(4)),
              flat([(0, 2.05), (.5, 2.05), (0, 2.9)], "reel") + flat([(-.4, 2.05), (-.06, 2.05), (-.06, 2.7)], "sign_coral") + flat([(-.45, 2), (-.3, 1.84), (.4, 1.84), (.55, 2)], "lit_ink"),
              layers(flat([(-.35, 2.74), (.95, 2.55), (.95, 3)], "sign_lilac") + flat([(-.95, 1.95), (.2, 1.95), (-.1, 2.12), (-.65, 2.15)], "lit_ink"),
                     flat([(-.5, 2.1), (-.24, 2.1), (-.3, 2.68), (-.44, 2.68)], "reel") + bulb(.08).at(-.37, 2.75),
                     flat(rect(.21, .13), "lit_red").at(-.37, 2.36) + flat([(-.5, 2.81), (-.24, 2.81), (-.37, 2.95)], "lit_red")))
    stars = together(sparkle(.075, "lamp").at(x, y) for x, y in ((-.55, 3.2), (-.1, 3.55), (.6, 3.25)))
    stars += together(flat(rect(.3, .035), "moonlit").at(x, y) for x, y in ((-.6, 1.7), (-.25, 1.48)))
    sky = flat([(1, 2), *edge[1:-1], (-1, 2)], "night_sky") + flat(rect(2, .7), "night_sea").at(y=1.65)
    frame = tube([(x, .04, z) for x, z in edge], .085, "gold", 4, caps=False) + box(2.3, .16, .1, "gold", 0).at(y=.06, z=1.22)
    curtain = loft([[(1.65 - wide * i / 6, .1 + .11 * (i % 2), z) for i in range(7)] for z, wide in ((.1, .5), (1.5, .32), (1.64, .32), (2.9, .62), (4.12, 1.1))],
                   ["berry", "gold", "berry", "berry"], (False, False), closed=False)
    return layers(sky, sights[view] + stars).upright().at(y=.02) + frame + curtain.both_sides()


def sunburst():
    """A scallop shell in a niche, for walls without a window."""
    edge = [(1.3, 1.1), *arc(1.3, 0, 180, 8, (0, 2.3)), (-1.3, 1.1)]
    fan = layers(flat(edge, "night"), shell(1.32, ("lit_gold",), 9, 160).at(y=1.6), shell(1.24, ("nacre_rose", "lit_teal"), 9, 160, 2).at(y=1.62), flat(circle(.2, 10), "lamp_white").at(y=1.68))
    return fan.upright().at(y=.02) + tube([(x, .04, z) for x, z in edge], .07, "gold", 4, caps=False)


def pilaster():
    shaft = loft([[(x, y * (.75 if i % 2 else .6), z) for i, (x, y) in enumerate(arc(radius, 0, 180, 4))]
                  for radius, z in ((.42, 0), (.42, 1.08), (.33, 1.12), (.33, 3), (.33, 3.75), (.36, 3.8), (.55, 4.5))],
                 ["night", "gold", "pearl", "pearl", "gold", "gold"], (False, False), closed=False)
    return shaft + layers(shell(.42, ("gold",), 5, 140), shell(.37, ("lamp", "amber"), 5, 140, 3).at(y=.02)).upright().turn(x=-14).at(y=.27, z=2.95)


def doorway(width, opening, height, words):
    side = (width - opening) / 2
    jambs = (plain(side).at(x=(width - side) / 2) if side > .01 else Shape()) + box(.3, .5, height, "gold", .05).at(opening / 2 + .1, -.14)
    sign = layers(flat(rect(2.2, .5, .15, 1), "night_deep"), text(words, .3, "sign_teal", fine=1)).upright().at(y=.13, z=height + .32)
    return jambs.both_sides() + panel(opening, height, 4.15, "velvet") + cornice(opening) + box(opening + .5, .5, .2, "gold", .05).at(y=-.14, z=height - .1) + sign


def walls(m):
    def run(start, end, *bays):
        """Adds a wall from one corner to the next, divided into equal bays. The room is on its left."""
        (x, y), (dx, dy) = start, (end[0] - start[0], end[1] - start[1])
        width = hypot(dx, dy) / len(bays)
        for i, bay in enumerate(bays):
            place = standing((x + dx * (i + .5) / len(bays), y + dy * (i + .5) / len(bays), 0), degrees(atan2(dy, dx)))
            shape = bay if isinstance(bay, Shape) else plain(width) + {"w": window(1 + i % 2), "s": sunburst(), "-": Shape()}[bay]
            if i:
                shape += pilaster().at(x=-width / 2)
                m.lamp(place @ Vector((-width / 2, .8, 3.1)), 3.2, 3.2)
            if bay == "s":
                m.lamp(place @ Vector((0, .8, 1.7)), 2.6, 2.2)
            m.named("CasinoCardSalon" if x < -8.1 else "CasinoWalls").add(shape.moved(place))

    run((-8, -9), (8, -9), plain(16) + window(0).at(x=5.9) + window(1).at(x=-5.9))
    run((8, -9), (8, 14), *"wwsww")
    run((8, 14), (-8, 14), doorway(16, 4.6, 3.4, "EXIT") + sunburst().at(x=5.4).both_sides())
    run((-8, 14), (-8, -9), "w", doorway(4.6, 3.2, 3.4, "BLACKJACK"), *"sww")
    run((-8.4, .2), (-8.4, 9.4), "-", doorway(4.6, 3.2, 3.4, "HALL"))
    run((-8.4, 9.4), (-21, 9.4), *"-sw")
    run((-21, 9.4), (-21, .2), plain(9.2) + together(window(view).at(x=3.3 * i - 3.3) for i, view in enumerate((1, 0, 2))))
    run((-21, .2), (-8.4, .2), *"wsw")
    for start, end in ((2.3, 14), (2.3, 18)), ((2.3, 18), (-2.3, 18)), ((-2.3, 18), (-2.3, 14)):
        run(start, end, "-")
    for wall in ROOM["walls"]:
        (x, y), (u, v) = wall["from"], wall["to"]
        turn = degrees(atan2(v - y, u - x))
        m.solid(hypot(u - x, v - y), .2, WALL, standing(((x + u) / 2, (y + v) / 2, 0), turn) @ Vector((0, -.1, 0)), turn)


def exit_door():
    leaf = layers(flat(rect(1.12, 2.3), "teal"), flat(circle(.32, 12), "gold").at(y=.4), flat(circle(.25, 12), "lamp").at(y=.4), flat(rect(.08, .5), "gold").at(-.42, -.2))
    return (slab(rect(2.6, 2.5), .12, "gold", 0) + leaf.at(.58, -.03, .13).both_sides() + shell(.9, ("sign_teal", "lamp"), 7, 170, 3).at(0, 1.3, .1)).upright()


# ceiling and floor

def vault(m):
    curve = lambda y, less=0: [(x * (8 - less), y, WALL + z * (RISE - less)) for x, z in arc(1, 0, 180, 18)]
    shape = loft([curve(y) for y in RIBS], "vault", (False, False), closed=False)
    for y, way in ((-9, 1), (14, -1)):
        ends = [[(x * size, y, WALL + (z - WALL) * size) for x, _, z in curve(y)][::way] for size in (1, .75, .5, .25, .1, 0)]
        shape += loft([ring[::-1] for ring in ends], "vault", (False, False), closed=False)
    for y in RIBS:
        shape += loft([curve(y - .2), curve(y - .14, .2), curve(y + .14, .2), curve(y + .2)], "gold", (False, False), closed=False)
        shape += together(bead(.085, "lamp").at(*point) for point in curve(y + .1, .27)[1:-1])
    chance = Random(4)
    for _ in range(54):
        x, y = chance.uniform(-6.6, 6.6), chance.uniform(-8.6, 9)
        star = sparkle(chance.uniform(.1, .22), chance.choice(("lamp", "lamp", "moonlit"))).turn(x=180 + 28)
        shape += star.at(x, y, WALL + RISE * sqrt(1 - (x / 8) ** 2) - .17)
    m.named("CasinoWalls").add(shape, sheet(4.6, 4, "night", 2).turn(x=180).at(0, 16, WALL))
    m.named("CasinoCardSalon").add(sheet(12.6, 9.2, "night", 1.4).turn(x=180).at(-14.7, 4.8, WALL), band(1.3, 1.5, "gold").turn(x=180).at(-16.7, 4.8, WALL - .02))


def carpet(west, east, south, north, size=.7):
    """Rows of scallop shells, each row shifted by half a shell."""
    petal = lambda far: [(0, .1), (.125 * far, .86 * far), (0, far), (-.125 * far, .86 * far)]
    fan = together(flat(petal(size * (1.42 - .085 * i * i)), "carpet_light").turn(z=21 * i) for i in range(-2, 3))
    scale = (fan + flat(circle(.085, 4), "gold_shade").at(y=-.04)).at(y=-.7 * size).turn(z=180)
    bare = lambda x, y: any(hypot(x - u, y - v) < radius - .6 for (u, v), radius in (MEDALLION, RUG)) or abs(x) < .8 and y > 6 or abs(x) < 3 and y < -6.6
    inside = lambda p: Vector((min(east, max(west, p.x)), min(north, max(south, p.y)), -.008))
    middle, count = (west + east) / 2, int((east - west) / size / 2) + 1
    rows = (together(scale.at(x, y) for i in range(-count, count + 1) if (i + j) % 2 for x in [middle + i * size] if not bare(x, y))
            for j in range(int((north - south) / size) + 1) for y in [south + size * (j + .5)])
    return sheet(east - west, north - south, "carpet", 1.15).at(middle, (south + north) / 2, -.012) + together(rows).bend(inside)


def inlays():
    """A compass of marble, the round rug under the roulette table, and the runner to the exit."""
    (x, y), radius = MEDALLION
    point = lambda far, light, dark: flat([(0, 0), (.3, .42), (0, far)], light) + flat([(0, 0), (0, far), (-.3, .42)], dark)
    disc = lambda steps: together(band(a, b, tone, steps=32) for a, b, tone in steps)
    compass = layers(disc([(0, 1, "pearl"), (1, 1.82, "pearl"), (1.82, 1.88, "gold"), (1.88, 2.2, "night"), (2.2, radius, "gold")]),
                     point(1.35, "rose", "coral").ring(4).turn(z=45) + bulb(.06, "gold").at(y=2.04).ring(24), point(1.8, "felt_light", "teal_shade").ring(4),
                     flat(circle(.26, 16), "gold"), lift=.002)
    rug = disc([(0, 1.2, "night"), (1.2, 2.05, "night"), (2.05, 2.1, "gold"), (2.1, 2.32, "teal"), (2.32, RUG[1], "gold")])
    rug += (flat([(0, .5), (.11, 1.75), (0, 1.95), (-.11, 1.75)], "blue_shade") + flat(circle(.05, 4), "gold").at(y=1.88).turn(z=9)).ring(20).at(z=.003)
    runner = sheet(2.4, 10.8, "berry", 1.2) + sheet(.12, 10.8, "gold", 1.2).at(x=1.26).both_sides()
    return compass.at(x, y, -.001) + rug.at(*RUG[0], -.004) + runner.at(0, 12.6, -.004) + sheet(4.6, 4, "night", 2).at(0, 16, -.012)


def furnish(m, group, model, at, turn=0, size=1):
    """Like take(), but adds the shape to a node that the game finds by name."""
    m.take(model, at, turn, size)
    m.named(group).add(m.root.shape)
    m.root.shape = Shape()


def casino_room():
    m = Lit("casino_room", stands=False, reach=.9)
    walls(m)
    vault(m)
    m.node("Hall floor", carpet(-8.4, 8, -9, 14) + inlays()).shades = False
    m.node("Salon floor", carpet(-21, -8.4, .2, 9.4)).shades = False
    m.node("Exit door", exit_door(), at=(0, 17.95, 1.2), turn=180)
    m.mark("Arrival", *spot(ROOM["arrival"]))
    m.floor(30, 28, .2, at=(-6.5, 4.5, -.2))
    for thing in ROOM["furniture"]:
        furnish(m, thing["group"], (lounge.PICTURED | {"bar": bar})[thing["model"]](), *spot(thing))
    for seat in ROOM["seats"]:
        furnish(m, "CasinoSalonSeating" if seat["at"][0] < -8 else "CasinoGamingFurniture", lounge.stool(), *spot(seat), seat.get("size", 1))
    for each in ROOM["chandeliers"]:
        (x, up, y), size = each["at"], each["size"]
        group = "CasinoCardSalon" if x < -8 else "CasinoGalleryLamps"
        furnish(m, group, lounge.chandelier(), (x, y, up), 0, size)
        m.named(group).add(tube([(x, y, up + size), (x, y, each["ceiling"])], .04, "gold", 4, caps=False),
                           open_lathe([(0, -.3), (.3, -.16), (.4, .1)], "gold", 8).at(x, y, each["ceiling"]))
        m.lamp((x, y, 2), 4.8 * size, 4.2)
        m.lamp((x, y, up + 1.6 * size), 3.4 * size, 2)
    for machine in ROOM["machines"]:
        m.lamp(standing(*spot(machine)) @ Vector((0, 1, 1.1)), 2.4, 2.4)
    for pool in POOLS:
        m.lamp(*pool)
    return m


FOLDER = "casino"
MODELS = {"casino_room": casino_room}
