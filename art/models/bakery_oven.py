"""The bakery's oven: as bought, and with one, two and three stars. The origin is the centre of its dome, and its mouth is at +y."""

from functools import partial

from bakery import *

FOLDER = "bakery"
HEARTH, RADIUS, MOUTH, TOP = 1.0, 2.0, .7, 2.9
MORTAR = "#A7543F"


def brickwork(width, height, tones, mortar=MORTAR):
    """A flat wall of bricks."""
    chance, rows = Random(2), round(height / .2)
    high, shape = height / rows, Shape()
    brick = lambda a, b: flat(rect(b - a - .024, high - .024), chance.choice(tones)).at((a + b) / 2)
    for k in range(rows):
        cuts = [-width / 2, *(x for x in (.4 * i + .2 * (k % 2) - 4 for i in range(20)) if abs(x) < width / 2 - .05), width / 2]
        shape += together(brick(a, b) for a, b in zip(cuts, cuts[1:])).at(y=high * (k + .5))
    return layered(flat(rect(width, height), mortar).at(y=height / 2), shape).upright()


def dome(tones, bands={}):
    """A dome of tiles, with a hole for the mouth. bands: colours of whole rings, which are counted from the bottom."""
    profile = [(RADIUS * cos(radians(a)), RADIUS * sin(radians(a))) for a in range(0, 79, 13)] + [(0, RADIUS)]
    skin, chance = baked(profile, "white", 24), Random(4)
    tiles = [(*divmod(i, 24), corners) for i, (corners, _) in enumerate(skin.faces)]
    return Shape(skin.points, [(corners, bands.get(ring) or chance.choice(tones)) for ring, side, corners in tiles
                               if ring > 1 or not 4 <= side < 8])


def flames():
    """Returns (shape, place) for the fire's light on the wall behind it, and for each flame. In the game, all flicker around their lower end."""
    tongue = [(-.11, 0), (.11, 0), (.2, .2), (.17, .42), (.07, .68), (.05, 1), (-.08, .66), (-.18, .42), (-.2, .2)]
    one = layered(*(flat([(x * share, y * share) for x, y in tongue], colour)
                    for share, colour in ((1, "ember"), (.74, "flame"), (.45, "lamp_white")))).upright()
    places = (-.42, 0, .66), (-.14, .06, .88), (.15, 0, .7), (.42, .05, .58)         # x, y, height
    light = layered(flat(arch(1.2, .74), "#C24D2A"), flat(arch(.98, .6), "#EE7433")).upright()
    return [(light, Vector((0, 1.16, .01)))] + [(one.size((-1) ** i, 1, high), Vector((x, y + 1.3, .04)))
                                               for i, (x, y, high) in enumerate(places)]


def firewood():
    wood = together(rod((-.5, .12, .07), (.42, .2, .07), .075, "#6B3A2A", 6).turn(z=a) for a in (-8, 12))
    return wood + ball(.035, "ember", 0).row(6, x=.17).at(-.43, .27, .02)


def mouth(stone, keystones, burning):
    """The porch in front of the dome. burning: whether there is a fire inside."""
    outline = [(-MOUTH, 0), *((x, y + .14) for x, y in arc(MOUTH, 180, 0, 10)), (MOUTH, 0), (1.15, 0),
               *((x, y + .35) for x, y in arc(1.15, 0, 180, 10)), (-1.15, 0)]
    inner = lambda centre, normal: Vector((centre.x, 0, centre.z - .14)).length < MOUTH + .02 and abs(normal.y) < .5
    porch = slab(outline, 1.25, stone, 0).upright().tint("#B5522F" if burning else "#5B4A52", inner).at(y=1.1)
    wedge = [*arc(MOUTH, 0, 180 / 11, 1)[::-1], *arc(MOUTH + .27, 1, 180 / 11 - 1, 1)]
    ring = together(slab(wedge, .07, keystones[i % len(keystones)], 0).turn(z=180 * i / 11) for i in range(11))
    shape = porch + ring.at(y=.14).upright().at(y=2.35)
    shape += flat(arch(1.4, .84), "#7A2F22" if burning else "#3E3440").upright().at(y=1.14)
    return shape + firewood().at(y=1.32) if burning else shape


def logs(columns, rows):
    """A stack of firewood, of which only the front is visible."""
    end = lambda i: layered(flat(circle(.1, 7), "wood_shade"), flat(circle(.076, 7), ("wood", "wood_light", "wood")[i % 3])).turn(z=20 * i)
    return together(end(i + 2 * k).at(.2 * (i - (columns - 1 - k % 2) / 2), .1 + .175 * k)
                    for k in range(rows) for i in range(columns - k % 2)).upright()


def finished(stars):
    base, mortar, stone, top, skin, bands = (
        (("#D8CDBD", "#CBBFB0", "#E3D8C8"), "#B9AC9E", "cream", "#C9BDAE", ("cream", "#F4E2C4"), {}),
        (BRICKS, MORTAR, "#D97A55", "white", BRICKS, {}),
        (BRICKS, MORTAR, "white", "white", ("#E9674B", "#F27F55", "#DC563F", "#F6975F"), {2: "gold", 5: "gold"}))[stars - 1]
    arches = (BRICKS[:2], ("cream", "#E08D63"), (BLUE, "gold"))[stars - 1]
    shape = patchwork(lathe([(2.1, .2 * i) for i in range(5)], base[0], 24), base)
    shape += lathe([(2.16, .8), (2.16, HEARTH), (1.9, HEARTH)], top, 24)
    shape += box(2.5, 1.5, .9, base[0], 0).at(y=1.65) + brickwork(2.5, .9, base, mortar).at(y=2.405)
    shape += flat(arch(1.5, .72), "#4A2C2A").upright().at(y=2.42, z=.04) + logs(7, 3).at(y=2.43, z=.05)
    shape += box(2.7, 1.62, .1, top, .02).at(y=1.72, z=HEARTH - .1)
    shape += (dome(skin, bands) + mouth(stone, arches, True)).at(z=HEARTH)
    return shape


def chimney(stars, height=1.4):
    metal, ring = (("slate", "slate"), ("steel", "silver"), (COPPER, "gold"))[stars - 1]
    pipe = [(.5, 0), (.34, .16), (.34, .3), (.38, .3), (.38, .4), (.34, .4), (.34, .9), (.38, .9), (.38, 1.0), (.34, 1.0), (.34, height)]
    return lathe(pipe, [metal, metal, ring, ring, ring, metal, ring, ring, ring, metal], 12)


def peel():
    """The baker's long wooden shovel."""
    return rod((0, 0, 0), (0, 0, 1.9), .025, "wood_light", 5) + slab(rect(.42, .5, .12, 2), .03, "wood", 0).upright().at(z=2.1)


def trolley():
    """Trays on which bread cools down."""
    post = rod((.45, .3, .1), (.45, .3, 2.0), .025, "silver").both_sides()
    wheels = ball(.07, "rubber", 0).row(2, x=.9).row(2, y=-.6).at(-.45, .3, .07)
    tray = lambda make: box(.9, .62, .04, "steel", 0) + make().row(3, x=.28).row(2, y=.28).at(-.28, -.14, .04)
    return post + post.at(y=-.6) + wheels + together(tray((loaf, bun)[i % 2]).at(z=.3 + .42 * i) for i in range(4))


def sack(colour="cream"):
    return lathe([(.22, 0), (.28, .14), (.26, .42), (.12, .56), (.17, .66)], colour, 8)


def mixer():
    """A large machine that kneads dough."""
    bowl = lathe([(.16, 0), (.3, .12), (.34, .4), (.31, .4), (0, .3)], ["silver", "silver", "steel", CRUMB], 12)
    body = box(.5, .9, .12, ROSE, .04) + box(.4, .3, 1.2, ROSE, .08).at(y=-.28) + box(.42, .9, .36, ROSE, .14, segments=2).at(y=.02, z=1.05)
    return (body + rod((0, .2, .5), (0, .2, 1.08), .04, "silver", 6) + bowl.at(y=.2, z=.2) + ball(.05, "gold", 0).at(.2, -.1, 1.25))


def in_front_of_wall(shape):
    """Flattens the back of the oven, because the game lights things in another way if they reach out of the room."""
    return shape.bend(lambda p: Vector((p.x, max(p.y, BACK + .02), p.z)))


def with_solids(m):
    x, y = OVEN
    m.solid(4.3, 3.6, 3, (x, y + .2, 0))
    m.solid(2.6, 1, 3, (x, y + 2, 0))
    return m


def oven(stars):
    (size, high), (x, y) = ((.8, .94), (.9, .94), (1, 1))[stars - 1], OVEN
    behind = y - (1 - size) * 1.5
    pieces = dict(oven=in_front_of_wall(finished(stars).size(size, size, high).at(x, behind)),
                  chimney=chimney(stars, HIGH - TOP * high).size(size, size, 1).at(x, behind, TOP * high),
                  sacks=sack().at(-1.95, -11.6) + sack("#F4E2C4").at(-2.3, -12.1), peel=peel().turn(x=8, z=-90).at(HALF - .35, -11.3))
    if stars > 1:
        pieces |= dict(trolley=trolley().turn(z=20).at(3.75, -10.4), firewood=logs(7, 7).size(1.28).at(-3.2, BACK + .07))
    if stars > 2:
        pieces |= dict(mixer=mixer().turn(z=-50).at(3.5, -12.2), bread=loaf().size(1.15).row(2, x=.52).at(x - .26, y + 2.1, HEARTH))
    m = look(f"oven_{stars}", **pieces)
    oven_, scale = m.named("Oven"), Vector((size, size, high))
    for i, (flame, place) in enumerate(flames()):
        at = Vector((x, behind, 0)) + (place + Vector((0, 0, HEARTH))) * scale
        oven_.node(f"Flame {i}", flame.size(*scale), at - oven_.place.translation)
    return with_solids(m)


def oven_as_bought():
    old, chance = ("#A0807A", "#8F7472", "#B09089"), Random(2)
    skin = dome(old)
    middle = lambda corners: sum((skin.points[c] for c in corners), Vector()) / len(corners)
    skin.faces = [(c, tone) for c, tone in skin.faces if (middle(c) - Vector((1.1, 1.1, 1.2))).length > .62]       # a hole
    rubble = lathe([(1.85, 0), (1.7, .9), (0, 1.5)], "#4D4252", 12)
    shape = patchwork(lathe([(2.1, .25 * i) for i in range(5)], old[0], 24), old) + (rubble + skin + mouth("#A9A0A4", old, False)).at(z=HEARTH)
    shape += box(2.5, 1.5, .98, old[1], 0).at(y=1.65) + brickwork(2.5, .95, old, "#80707A").at(y=2.405)
    shape += together(box(.36, .18, .15, chance.choice(old), 0).turn(y=chance.uniform(-20, 20), z=70 * i)
                      .at(1.6 + chance.gauss(0, .5), 2.4 + chance.gauss(0, .25), .02) for i in range(12))
    board = lambda colour, tilt, y: box(2.0, .05, .22, colour, 0).turn(y=tilt).at(y=y, z=1.38)
    boards, pipe = board("wood_light", 12, 2.46) + board("card_shade", -14, 2.52), lathe([(.34, 0), (.34, 1.4)], "#857C84", 10)
    x, y = OVEN
    return with_solids(look("oven_0", oven=in_front_of_wall(shape.at(x, y)), boards=boards.at(x, y), pipe=pipe.turn(y=24).at(x - .3, y, 2.9)))


def burning(stars):
    """For the picture on the upgrade card."""
    return Model("oven", finished(stars) + chimney(stars).at(z=TOP) + together(flame.at(*place).at(z=HEARTH) for flame, place in flames()))


MODELS = {"oven_0": oven_as_bought} | {f"oven_{stars}": partial(oven, stars) for stars in (1, 2, 3)}
PICTURED = {f"Oven{stars}": partial(burning, stars) for stars in (1, 2, 3)}
