"""The clothing store's room and street front: as bought, and with one, two and three stars."""

from math import cos, sin
from random import Random

from building import bunting
from clothes_house import DOORWAY, RENT, front, street, upstairs
from clothes_wear import *
from coffee_furniture import bricks, cobweb, ivy, ladder
from coffee_room import beams, panelling, shell
from emblems import fish

FOLDER = "clothes"
BOARDS = "#E2B47C", "#E8BF8A", "#DDAB70", "#EBC594"     # bleached, like driftwood
SUN = 1.75, 2.0                                         # the middle of the painted sun on the back wall
LAMPS = (-2.2, -6.6), (1.9, -3.9), (-2.0, -10.6), (3.2, -9.6), (-.9, -2.4)
FISH = (-2.3, -5.1), (-1.85, -6.1), (-1.3, -8.4), (-1.9, -3.2)


def sunrise(ray, sun, sea):
    """A sun whose rays fill the whole back wall. sea: colours from the horizon down."""
    low, high = (SUN[0] - HALF, -SUN[1]), (SUN[0] + HALF, HIGH - SUN[1])      # upright() swaps left and right

    def edge(angle, share):
        way = arc(1, angle, angle, 1)[0]
        far = min((high if w > 0 else low)[axis] / w for axis, w in enumerate(way) if abs(w) > 1e-6)
        return way[0] * far * share, way[1] * far * share, 0

    def swell(top, shift):
        crest = ((low[0] + 2 * HALF * i / 36, top + .11 * cos(i * 1.05 + shift)) for i in range(36, -1, -1))
        return [low, (high[0], low[1]), *crest]

    # Several rings of faces keep the shade of the corners out of the middle.
    rays = together(loft([[edge(a - i * 5, share) for i in range(4)] for share in (0, .6, .88, 1)], ray, (False, False), closed=False)
                    for a in range(0, 360, 30))
    beam = flat([(-.07, 1.36), (.07, 1.36), (.11, 1.78), (-.11, 1.78)], sun).ring(20)
    waves = (flat(swell(-.5 - .24 * i, 1.5 * i), colour) for i, colour in enumerate(sea))
    return back(layered(rays, flat(circle(1.18, 24), sun) + beam, *waves).upright(), *SUN)


def lamp(colour="#E9B96E", drop=1.0):
    """A lamp of woven rattan."""
    shade = lathe([(.36, 0), (.42, .18), (.34, .36), (.12, .5)], [colour, "#D9A253", colour], 12)
    shade = Shape(shade.points, [face for face in shade.faces if len(face[0]) < 12]).two_sided()
    bulb = lathe([(0, 0), (.11, .03), (.15, .12), (.08, .25)], "lamp_white", 10)
    return (shade + Shape(bulb.points, bulb.faces[:-1]) + rod((0, 0, .48), (0, 0, drop), .014, "ink", 3)).at(z=HIGH - drop)


def tide():
    """The sea, painted on the floor from the door to the fitting rooms, with foam on both sides."""
    def strip(wide, colour):
        middle = lambda y, x: DOORWAY + .55 * (1 - cos((FRONT - y) * .3)) + .12 * sin(y * 1.9 + x)
        rows = [[(middle(y, x) + x * wide, y, 0) for x in (1, -1)] for y in (FRONT - DEEP * i / 40 for i in range(41))]
        return loft(rows, colour, (False, False), closed=False)

    shoal = together(fish("white").turn(z=75 - 30 * (i % 2)).size(.42, .42, 1).at(*spot) for i, spot in enumerate(FISH))
    return layered(strip(1.0, FOAM), strip(.84, "aqua"), strip(.6, LAGOON), shoal).at(z=.006)


def walls(stars):
    sides, panels, rail_ = ((("aqua", "cream", "cream"), ("white", "cream_shade"), "wood_light") if stars == 1 else
                            ((CORAL, "#FFD3A3", "#A6E0EC"), ("white", "aqua"), "white"))
    shape = shell(BOARDS, "white", *sides) + beams("wood_light") + front(stars, sides[2])
    return shape + west(panelling(DEEP - .25, panels, rail_), MIDDLE - .125)


def room(stars):
    ceiling = together(lamp("#E9B96E" if stars > 1 else "white", 1 + .15 * (i % 2)).at(*spot) for i, spot in enumerate(LAMPS[:2 + stars]))
    plants = pot_plant(.9 + .2 * stars, "white", 12).at(3.85, -13.7)
    pieces = dict(shell=walls(stars), street=street(stars), upstairs=upstairs(stars))
    if stars > 1:
        pieces["mural"] = sunrise("#8CD3E6", "sign_gold", ("#5CC6C9", "teal", "teal_shade"))
    if stars > 2:
        ceiling += west(bunting(9.6, 20, 10).at(y=.12), -6.4, 3.75)
        ceiling += together(string_of_lights((-HALF, y, 3.9), (HALF, y - way, 3.9), 13, .3, False) for y, way in ((-5.5, 2), (-7.6, -2.1), (-13, .9)))
        plants += pot_plant(1.1, CORAL, 10).at(-3.95, -11.7)
        plants += together(ivy(i, .9).at(x, y) for i, (x, y) in enumerate(((4.05, -7.4), (4.05, -10), (-4, -11.9))))
        pieces["rugs"] = tide()
    m = look(f"room_{stars}", False, **pieces, ceiling=ceiling, plants=plants)
    for x in (-2.3, 2.2):
        m.mark("Window light", (x, 1.3, 2.6))
    m.solid(.8, .8, 1.2, (3.85, -13.7, 0))
    if stars > 1:
        m.solid(1.1, .35, .5, (RENT, STREET + .17, 0))
    if stars > 2:
        m.solid(.8, .8, 1.2, (-3.95, -11.7, 0))
        m.solid(.6, .6, 1.2, (-4.15, STREET + .5, 0))
    return m


def corner(stars):
    """For the picture on the upgrade card."""
    shape = box(2.2, 1.7, .1, BOARDS[1], 0) + box(2.2, .1, 2.4, ("aqua", "sky", "sky")[stars - 1], 0).at(y=-.85)
    shape += lamp("#E9B96E" if stars > 1 else "white").at(-.8, .1, 2.7 - HIGH) + pot_plant(.5 + .1 * stars, "white", 12).at(.7, -.35, .1)
    if stars > 1:
        beam = flat([(-.05, .62), (.05, .62), (.08, .85), (-.08, .85)], "gold").ring(14)
        shape += (flat(circle(.5, 20), "gold") + beam).upright().at(.2, -.79, 1.35)
    if stars > 2:
        waves = [(.05 + .08 * cos(i * 1.1), .74 - .18 * i) for i in range(9)]
        shape += layered(line(waves, .95, FOAM), line(waves, .7, LAGOON)).at(-.4, z=.11)
    return Model("corner", shape)


def room_as_bought():
    chance, old = Random(5), ("#857C84", "#746A74")
    walls_ = shell(("#9C9294", "#908688", "#A89E9C"), "#C2C5D0", "#A8908E", PLASTER, PLASTER, gaps=.05) + beams(old[0]) + front(0, PLASTER)
    walls_ += west(panelling(DEEP - .25, ("#A9B6BC", "#8FA3A6"), old[0], (10, 17, 18, 24, 29, 30, 31)), MIDDLE - .125)
    marks = sunrise("#A9B5BE", "#DCCDA0", ("#93A9AC", "#869EA2", "#7A9397"))
    marks += back(bricks(.6, 1).at(y=.08), 3.3, 3.2) + back(bricks(.5, 4).at(y=.08), .1, 2.6)
    marks += west(bricks(.85, 2), -9, 2.6) + west(bricks(.6, 5), -6.4, 2.2)
    laths = layered(flat(blob(1.05, 2), DUST), flat(blob(.95, 2), "#4D4252"), flat(rect(1.5, .09), "#A08C7C").row(5, y=.25).at(y=-.5))
    puddle = layered(flat(blob(.95, 1, 20, .1), "#77707C"), flat(blob(.82, 1, 20, .1), "#9DC4DC")).size(1.2, .85, 1)
    marks += laths.turn(x=180).at(-1.2, -7.2, HIGH - .01) + puddle.at(-1.5, -7.2, .006)
    drift = lambda size, turn: lathe([(1, 0), (.8, .12), (.5, .32), (.2, .44), (0, .46)], "#CDBFA2", 14).size(size, size * .7, size).turn(z=turn)
    rubble = together(ball(chance.uniform(.06, .16), chance.choice((DUST, DUST, BRICK)), 0).size(1.3, 1, .55).turn(z=70 * i)
                      .at(x + chance.gauss(0, .4), y + chance.gauss(0, .4), .04) for x, y in ((-3.6, -7.6), (-.6, -9.6), (-3.2, -11))
                      for i in range(8))
    papers = together(flat(rect(.36, .48), ("cream", DUST)[i % 2]).turn(z=50 * i).at(chance.uniform(-3.4, -.8), -4 - i * 1.1, .03)
                      for i in range(7))
    bulb = lambda drop, colour: (rod((0, 0, 0), (0, 0, drop), .014, "ink", 3) + disc(.05, .1, "ink", 6)
                                 + ball(.1, colour).at(z=-.07)).at(z=HIGH - drop)
    litter = rubble + papers + drift(1.3, 70).at(-3.9, -4.2) + drift(1, 80).at(-3.9, -8.3) + drift(.6, 0).at(-3.1, -8.9)
    litter += crab().turn(z=-30).at(-3, -7.9) + bucket("white", "teal").at(-2.4, -10.2)
    litter += bucket("steel", "#9DBCC8").at(-1.5, -7.2) + ball(.035, "sky", 0).size(1, 1, 1.8).row(3, z=.95).at(-1.5, -7.2, 1.1)
    m = look("room_0", False, shell=walls_, marks=marks, street=street(0), upstairs=upstairs(0), litter=litter,
             ladder=ladder().turn(z=65).at(-3.2, -10.4) + pot_plant(1.2, BRICK, 8, ("earth", "card_shade"), 1.0).at(3.9, -13.0),
             ceiling=bulb(1.1, "lamp").at(-2.2, -6.6) + bulb(.7, "steel").at(1.9, -3.9) + bulb(.9, "lamp").at(-.4, -10.6),
             cobwebs=cobweb(1.3).at(HALF, -13.9, 3.94) + cobweb(1.2).mirrored().at(-HALF, -11.1, 3.94))
    m.solid(1, 1, 1.2, (-3.2, -10.4, 0))
    m.solid(.8, .8, 1.2, (3.9, -13, 0))
    return m


MODELS = {"room_0": room_as_bought} | {f"room_{stars}": lambda stars=stars: room(stars) for stars in (1, 2, 3)}
PICTURED = {f"Room{stars}": lambda stars=stars: corner(stars) for stars in (1, 2, 3)}
