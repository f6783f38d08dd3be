"""The café's deck next to the boat market. The origin is the centre of its floor. The sea is at +y and the entrance at -y."""

from math import cos, radians, sin

from model import Model
from props import *

WIDTH, DEPTH, RISE = 11.6, 10, .1
TABLE, SEAT, RAIL, POLE = 1.095, .76, 1.15, 3.7
WAY_IN = .9, 3.5        # x of both sides of the entrance
# (x, y, colour, angles at which chairs are around it)
TABLES = ((-3.5, 2.7, "blue", (180, 300, 60)), (.1, 2.9, "gold", (100, 260)), (3.6, 2.5, "teal", (180, 300, 60)),
          (-3.5, -2.2, "gold", (0, 120, 240)), (-.1, -1.2, "blue", (20, 200)))
BARREL = 4.3, -1.7


def chair(colour):
    frame = (rod((.25, .24, 0), (.25, -.22, SEAT - .05), .03, "white") + rod((.25, -.26, 0), (.25, .22, SEAT - .05), .03, "white")
             + rod((.25, -.24, SEAT - .05), (.25, -.315, SEAT + .58), .03, "white")).both_sides()
    return (frame + box(.58, .54, .08, colour, .03).at(z=SEAT - .08) + box(.61, .08, .28, colour, .02).turn(x=7).at(y=-.28, z=SEAT + .33)
            + box(.52, .05, .05, "white", 0).at(y=.12, z=.17))


def lemonade():
    jug = lathe([(.075, 0), (.09, .08), (.075, .2), (.06, .24), (.075, .28)], ["gold", "gold", "white", "white"], 8)
    return jug + tube([(.07 + x, 0, .15 + z) for x, z in arc(.06, -80, 80, 4)], .012, "white", 3, caps=False)


def table(colour):
    top = lathe([(.34, 0), (.32, .06), (.045, .12), (.045, TABLE - .08), (.6, TABLE - .07), (.63, TABLE - .035), (.6, TABLE), (0, TABLE)],
                ["white"] * 4 + [colour, colour, "wood_light"], 16)
    rim = [(x, y, 3.0) for x, y in circle(1.45, 12)]
    cloth = together(Shape([(0, 0, 3.55), a, b, (*b[:2], 2.84), (*a[:2], 2.84)], [((0, 1, 2), tone), ((2, 1, 4, 3), tone)])
                     for i, (a, b) in enumerate(zip(rim, rim[1:] + rim[:1])) for tone in [(colour, "white")[i % 2]])
    return (top + cloth.two_sided() + rod((0, 0, TABLE), (0, 0, 3.55), .03, "white", 6) + ball(.08, "gold", 0).at(z=3.6)
            + lemonade().at(.17, .06, TABLE))


def rail(m, start, end):
    """White posts with two ropes between them."""
    (ax, ay), (bx, by) = start, end
    count = max(1, round((abs(bx - ax) + abs(by - ay)) / 1.9))
    along = lambda share, z: (ax + (bx - ax) * share, ay + (by - ay) * share, z)
    for i in range(count + 1):
        m.add((box(.15, .15, RAIL, "white", .02) + ball(.1, "blue", 0).at(z=RAIL + .07)).at(*along(i / count, 0)))
    for z in (RAIL - .12, RAIL - .6):
        m.add(tube([along(i / count / 4, z - .12 * sin(radians(45 * (i % 4)))) for i in range(4 * count + 1)], .028, "sand", 4, caps=False))
    m.solid(abs(bx - ax) + .15, abs(by - ay) + .15, RAIL, at=along(.5, 0))


def deck():
    m = Model("deck", stands=False, reach=.7)
    tones, boards = ("wood_light", "#DCA86F", "#E0B079"), 29
    m.add(together(sheet(WIDTH / boards, DEPTH, tones[i * i % 7 % 3], .8).at(x=WIDTH * ((i + .5) / boards - .5)) for i in range(boards)),
          box(WIDTH + .12, DEPTH + .12, RISE - .01, "blue_shade", 0).at(z=-RISE))
    m.floor(WIDTH, DEPTH, RISE, at=(0, 0, -RISE))
    east, north = WIDTH / 2 - .12, DEPTH / 2 - .12
    for start, end in (((-east, -north), (WAY_IN[0], -north)), ((WAY_IN[1], -north), (east, -north)), ((east, -north), (east, north)),
                       ((-east, north), (east, north)), ((-east, -north), (-east, -1)), ((-east, 1.4), (-east, north))):
        rail(m, start, end)

    corners = (-east, -north), (east, -north), (east, north), (-east, north)
    for corner, following in zip(corners, corners[1:] + corners[:1]):
        m.add((disc(.1, POLE, "white", 8) + ball(.14, "gold").at(z=POLE + .1)).at(*corner),
              string_of_lights((*corner, POLE - .1), (*following, POLE - .1), 16, .45))
    for x in WAY_IN[0] - .55, WAY_IN[1] + .55:
        m.add(pot_plant(1.05, "blue").at(x, .6 - north))
        m.solid(.6, .6, 1, at=(x, .6 - north, 0))
    m.add(life_ring().upright().at(-2, -north - .14, .72), gull().size(1.2).turn(z=150).at(east, north, POLE + .22))
    for x, y in (-2.2, 0), (2.6, 0):
        m.mark("Light", (x, y, 2.7))

    seats = m.node("Seats")
    for x, y, colour, angles in TABLES:
        m.add(table(colour).at(x, y))
        m.solid(1, 1, TABLE, at=(x, y, 0))
        group = seats.mark("Table", (x, y, TABLE))
        for angle in angles:
            across, along, turn = .92 * sin(radians(angle)), .92 * cos(radians(angle)), 180 - angle
            m.add(chair(colour).turn(z=turn).at(x + across, y + along))
            m.solid(.58, .6, 1.3, at=(x + across, y + along, 0), turn=turn)
            seat = group.mark("Chair", (across, along, SEAT - TABLE), turn)
            seat.mark("Approach", (.72, -.05, -SEAT))
            seat.mark("Cup", (.15, .52, TABLE - SEAT))
    m.add((barrel("wood", "ink").size(1, 1, 1.25) + disc(.5, .06, "white", 14).at(z=1.25) + lemonade().at(z=1.31)).at(*BARREL))
    m.solid(.85, .85, 1.3, at=(*BARREL, 0))
    group = seats.mark("Table", (*BARREL, 1.31))
    for y, turn in (-.9, 0), (.9, 180):
        group.mark("Spot", (0, y, -1.31), turn).mark("Cup", (.16, .62, 1.31))
    return m


FOLDER = "cafes"
MODELS = {"deck": deck}
