"""The coffee shop's room and street front: as bought, and with one, two and three stars."""

from math import cos, radians, sin
from random import Random

from carton import carton
from coffee_furniture import *
from coffee_house import awnings, flower_boxes, front, roof_cup, street_sign, upstairs

FOLDER = "coffeeshop"
# (least number of stars, x, y, angles of the chairs around the table, angle at which the barista serves)
TABLES = ((1, -2.6, -5.2, (140, 230, 320), 50), (1, -.15, -12, (125, 212, 300), 345), (1, 0, -2.4, (30, 120, 300), 210),
          (3, 2.9, -2.4, (20, 110, 290), 200))
BOOTHS = -8.3, -11.2
BOARDS = "wood", "#D39B62", "#DCA86F", "#CE945C"


def shell(boards, ceiling, *walls, gaps=0.0):
    """Floor, ceiling, and the east, west and back walls. gaps: share of the floor boards that are missing."""
    chance, floor = Random(3), Shape()
    for i in range(24):
        for k in range(-(i % 3), 30, 3):
            start, end = max(0, k), min(30, k + 3)
            tone = "#5B4A52" if chance.random() < gaps else chance.choice(boards)
            floor += sheet(.375, (end - start) * .47, tone, .47).at(-HALF + .375 * (i + .5), BACK + .47 * (start + end) / 2)
    upright = lambda length, colour: sheet(length, HIGH, colour, .5).upright().at(y=-LIFT, z=HIGH / 2)
    return (floor + sheet(2 * HALF, DEEP, ceiling, .6).turn(x=180).at(y=MIDDLE, z=HIGH) + east(upright(DEEP, walls[0]), MIDDLE)
            + west(upright(DEEP, walls[1]), MIDDLE) + back(upright(2 * HALF, walls[2]), 0))


def beams(colour):
    return box(1.5, .24, .26, colour, 0).row(6, x=1.5).row(6, y=-2.45).at(-3.75, -1.4, HIGH - .26)


def panelling(length, colours, rail, missing=()):
    count = round(length / .36)
    boards = together(box(length / count - .02, .05, 1.4, colours[i % len(colours)], 0).at(x=length * ((i + .5) / count - .5))
                      for i in range(count) if i not in missing)
    return boards + box(length, .16, .09, rail, 0).at(z=1.4)


def around(x, y, angle, far):
    return x + far * sin(radians(angle)), y + far * cos(radians(angle))


def seating(stars):
    """Returns (x, y, the barista's place, seats) for each table. A seat is (x, y, turn, whether it is a chair)."""
    tables = [(x, y, around(x, y, served, 1.05), [(*around(x, y, a, .92), 180 - a, True) for a in angles])
              for least, x, y, angles, served in TABLES if stars >= least]
    return tables + [(-3.05, y, (-2, y + .2), [(-3.95, y, -90, False), (-2.85, y - .9, 10, True)]) for y in BOOTHS if stars > 1]


def laid(stars):
    return (table("wood_light", "wood", "wood_shade"), table(), table() + posy().at(z=TABLE))[stars - 1]


def chair_of(stars, number):
    return chair("cream", "wood") if stars == 1 else chair(("teal", "pink")[number % (stars - 1)])


def mark_seats(m, tables):
    """Adds marks for the guests and the person who serves them, and solids that they walk around. tables: see seating()."""
    seats = m.mark("Seats")
    for x, y, stand, places in tables:
        top = seats.mark("Table", (x, y, TABLE))
        top.mark("Stand", (stand[0] - x, stand[1] - y, -TABLE))
        m.solid(.95, .95, TABLE, (x, y, 0))
        for a, b, turn, is_chair in places:
            seat = top.mark("Chair", (a - x, b - y, SEAT - TABLE), turn)
            seat.mark("Approach", (.8, -.1, -SEAT) if is_chair else (-1, .8, -SEAT))
            seat.mark("Cup", (.15, .52, TABLE - SEAT))
            if is_chair:
                m.solid(.55, .55, 1.2, (a, b, 0), turn)


def mark_spots(m, *goods):
    """Adds marks for guests who stand in front of goods. goods: (x, y, height at which people touch them, spots). At height 0, they only
    look. A spot is (x, y, turn)."""
    seats = m.mark("Seats")
    for x, y, height, spots in goods:
        middle = seats.mark("Table", (x, y, height))
        for a, b, turn in spots:
            spot = middle.mark("Spot", (a - x, b - y, -height), turn)
            if height:
                spot.mark("Goods", (.14, .7, height))


def walls(stars):
    sides, panels, rail = ((("aqua", "cream", "cream"), ("white", "cream_shade"), "wood_light") if stars == 1 else
                           ((DEEP_TEAL, PEACH, "#FFE3B8"), (DEEP_TEAL, "teal_shade"), "wood"))
    shape = shell(BOARDS, "white", *sides) + beams("wood_light") + front(stars, sides[2])
    shape += west(panelling(DEEP - .25, panels, rail), MIDDLE - .125) + back(panelling(2 * HALF, panels, rail), 0)
    shape += together(east(niche(*(("cream", "white") if stars == 1 else (PEACH, "gold"))), y) for y in NICHES)
    if stars > 1:
        shape += together(flat(rect(.45, .45), ("cream", "teal")[(i + k) % 2]).at(.225 + .45 * i, -4.2 - .45 * k, .006)
                          for i in range(10) for k in range(15))
    return shape


def room(stars):
    pieces = dict(shell=walls(stars), street_sign=street_sign(stars), upstairs=upstairs(stars))
    for i, (x, y, _, places) in enumerate(seating(stars)):
        pieces[f"table_{i}"] = laid(stars).at(x, y) + together(chair_of(stars, i).turn(z=turn).at(a, b)
                                                               for a, b, turn, is_chair in places if is_chair)
    pieces |= dict(sign=back(name_board().size(.5).at(y=.02), 2.95, 3.1) if stars > 1 else back(name_board().at(y=.02), 0, 2.8),
                   menu=east(menu().at(y=.03), NICHES[1], 2.85), plant=pot_plant(.8 + .24 * stars, CLAY, 12).at(3.6, -13.6),
                   pendants=together(pendant("gold" if stars > 1 else "white").at(BAR, y) for y in (-5.6, -7.7, -9.8)))
    if stars > 1:
        sun = mural("#F79A5B", "#FDB877", "sign_gold", "teal", cup_drawing("white", "brown", "teal"))
        pieces |= dict(mural=back(sun + tube([(x, .02, z) for x, z in arc(2.52, 0, 180, 15)], .07, CLAY, 4), -1.1, 1.45),
                       bench=west(bench(5.6), -9.75), shelves=east(shelves(0), NICHES[0]) + east(shelves(1), NICHES[2]),
                       booth_lamps=together(pendant("teal", .95).at(-3.1, y) for y in BOOTHS), awnings=awnings(),
                       clock=east(clock(), -2.6, 2.7))
    if stars > 2:
        rug = layered(line(circle(1.3, 24), .2, CLAY, True), line(circle(1.12, 24), .16, "cream", True),
                      loft([[(x, y, 0) for x, y in circle(r, 24)] for r in (1.05, .8, .5, .3, 0)], "#EBA67A", (False, False))).at(z=.01)
        views = (-2.4, "lilac", "teal"), (-4.6, "gold", "pink"), (-7.6, "sky", "coral"), (-9.75, "pink", "gold"), (-11.9, "aqua", "coral")
        pieces |= dict(rugs=together(rug.at(x, y) for _, x, y, *_ in TABLES), sofa=back(sofa(), -1.1),
                       pictures=together(west(sea_picture(*tones), y, 2.05) for y, *tones in views),
                       lights=together(string_of_lights((-HALF, y, 3.9), (.6, y + way, 3.92), 11, .3)
                                       for y, way in ((-6.3, -2.45), (-11.2, 2.45), (-6.3, 2.45), (-1.4, -2.45))),
                       ivy=together(ivy(i, drop).at(x, y) for i, (x, y, drop) in enumerate(
                           ((4.05, -7.5, .7), (4.05, -10, .7), (-3.9, -13.2, .9), (4.1, -12.6, .9), (3.9, -1.2, .9)))),
                       palm=pot_plant(1.3, "white", 11).at(-3.6, -13.6), flower_boxes=flower_boxes(), roof_cup=roof_cup())
    m = look(f"room_{stars}", False, **pieces)
    mark_seats(m, seating(stars))
    for x in (-2.3, 2.2):
        m.mark("Window light", (x, 1.3, 2.6))
    for least, width, depth, x, y in ((1, .8, .8, 3.6, -13.6), (2, .88, 5.6, -4.06, -9.75), (3, 3.1, 1, -1.1, -14),
                                      (3, .8, .8, -3.6, -13.6)):
        if stars >= least:
            m.solid(width, depth, 1.2, (x, y, 0))
    return m


def table_for_two(stars):
    """For the picture on the upgrade card."""
    shape = laid(stars) + chair_of(stars, 0).turn(z=90).at(x=.85) + chair_of(stars, 1).turn(z=-90).at(x=-.85)
    return Model("table", shape + pendant("gold" if stars > 1 else "white").at(z=2.6 - HIGH))


def room_as_bought():
    chance, old = Random(5), ("#857C84", "#746A74")
    walls = shell(("#9C9294", "#908688", "#A89E9C"), "#C2C5D0", DAMP, PLASTER, PLASTER, gaps=.05) + beams(old[0])
    faded = ("#7C928F", "#748986", "#869A95")
    walls += (west(panelling(DEEP, faded, old[0], (17, 18, 24, 29, 30, 31)), MIDDLE)
              + back(panelling(2 * HALF, faded, old[0], (3, 9, 10, 19)), 0))
    walls += front(0, PLASTER) + together(east(niche("#A9A79E", old[1]), y) for y in NICHES)
    marks = back(mural("#C4AC9E", "#CBBBAE", "#DCCDA0", "#90A8AC", cup_drawing(DUST, "#9C8C80", "#90A8AC")), -1.1, 1.45)
    marks += back(bricks(.7, 1).at(y=.08), -3.2, 2.7) + back(bricks(.55, 4).at(y=.08), 2.5, 2.7) + west(bricks(.85, 2), -10, 2.4)
    marks += east(bricks(.4, 6).at(y=.02), -6.5, 3)
    laths = layered(flat(blob(1.05, 2), DUST), flat(blob(.95, 2), "#4D4252"), flat(rect(1.5, .09), "#A08C7C").row(5, y=.25).at(y=-.5))
    marks += (laths.turn(x=180).at(-.6, -7.6, HIGH - .01)
              + layered(flat(blob(.85, 1, 20, .1), "#77707C"), flat(blob(.72, 1, 20, .1), "#9DC4DC")).size(1.2, .85, 1).at(-.5, -7.6, .006))
    rubble = together(ball(chance.uniform(.06, .17), chance.choice((DUST, DUST, BRICK)), 0).size(1.3, 1, .55).turn(z=70 * i)
                   .at(x + chance.gauss(0, .4), y + chance.gauss(0, .4), .04) for x, y in ((-3.7, -8.6), (-2.4, -13.6), (.3, -8.8))
                   for i in range(9))
    papers = together(flat(rect(.36, .48), ("cream", DUST)[i % 2]).turn(z=50 * i).at(chance.uniform(-3, .5), -5.4 - i * .9, .03)
                   for i in range(7))
    worn, x, y = chair("#9A8F9E", old[1]), -2.15, -6.3
    bulb = lambda drop, colour: (rod((0, 0, 0), (0, 0, drop), .014, "ink", 3) + disc(.05, .1, "ink", 6)
                              + ball(.1, colour).at(z=-.07)).at(z=HIGH - drop)
    box_ = carton().root.shape
    marks += west(bricks(.6, 5), -3, 2.6) + east(bricks(.8, 3), -2.6, 2.2)
    m = look("room_0", False, shell=walls, marks=marks, street_sign=street_sign(0), upstairs=upstairs(0),
             stack=dust_sheet(1.6, 1.5, 1.3, 1.2).at(3.3, -2.2), litter=rubble + papers,
             bucket=bucket("steel", "#9DBCC8").at(-.6, -7.6) + ball(.035, "sky", 0).size(1, 1, 1.8).row(3, z=.95).at(-.6, -7.6, 1.1),
             table=table("#C5C3CA", old[0], "slate").at(x, y) + worn.turn(x=180, z=110).at(x - .3, y, TABLE + SEAT)
             + worn.turn(y=86, z=75).at(-1.75, -10, .3),
             sheets=dust_sheet(2.8, 1, 1.15, 1.05).at(-1.1, -13.8) + dust_sheet(1.2, 1.2, TABLE, .95).at(-3.3, -11.2),
             ladder=ladder().turn(z=55).at(.6, -12.2) + bucket("white", "teal").at(.35, -10.4)
             + bucket("gold", "gold").size(.8).at(-.2, -10.7),
             boxes=box_.at(2.6, -13.4) + box_.turn(z=20).at(2.55, -13.4, .42) + box_.turn(z=70).at(1.4, -12.8),
             shelf=east(box(1.9, .34, .06, old[0], 0).turn(y=17).at(y=.17, z=2.3), NICHES[0])
             + east(menu().tint("#6E7480").tint_words("#AEB2B4").turn(y=-14).at(y=.04), NICHES[1], 2.8),
             bulbs=bulb(1.1, "lamp").at(BAR, -7.4) + bulb(.7, "steel").at(BAR, -9.4) + bulb(.9, "lamp").at(-3.1, -8.3)
             + pendant("#8C9A9A", 1.2).tint("#8C9A9A").at(BAR, -5.4),
             cobwebs=cobweb(1.25).at(HALF, -13.5, 3.94) + cobweb(1.2).mirrored().at(-HALF, -11.1, 3.94),
             plant=pot_plant(1.0, BRICK, 7, ("earth", "card_shade"), 1.0).at(4.05, -11.3, COUNTER))
    for width, depth, x, y in ((1.1, 1.1, x, y), (2.8, 1, -1.1, -13.8), (1.3, 1.3, -3.3, -11.2), (1, 1, .6, -12.2), (1.7, 1.6, 3.3, -2.2)):
        m.solid(width, depth, 1.2, (x, y, 0))
    return m


MODELS = {"room_0": room_as_bought} | {f"room_{stars}": lambda stars=stars: room(stars) for stars in (1, 2, 3)}
PICTURED = {f"Room{stars}": lambda stars=stars: table_for_two(stars) for stars in (1, 2, 3)}
