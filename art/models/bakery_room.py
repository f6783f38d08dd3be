"""The bakery's room and street front: as bought, and with one, two and three stars."""

from bakery import *
from bakery_house import CART, MIDDLES, STREET_MENU, front, name_board, outdoors, upstairs
from bakery_oven import sack
from carton import carton
from coffee_furniture import bench, bricks, chair, clock, cobweb, dust_sheet, ivy, ladder, pendant, posy, table
from coffee_room import around, beams, mark_seats, panelling, shell

FOLDER = "bakery"
# (least number of stars, x, y, angles of the chairs around the table, angle at which the baker serves)
TABLES = (1, -3.15, -2.3, (42, 255), 130), (1, -3.05, -11.4, (60, 180), 345), (3, 2.5, -1.95, (80, 270), 180)
BOOTHS, BENCH = (-5.9, -8.4), -7.15
TERRACE = 3.1, 1.6        # in front of the shop
BOARDS = "wood", "#D39B62", "#DCA86F", "#CE945C"
LAMPS = "white", "gold", COPPER


def seating(stars):
    """Returns (x, y, the baker's place, seats) for each table. A seat is (x, y, turn, whether it is a chair)."""
    booths = [(-3.05, y, (-2, y + .2), [(-3.95, y, -90, stars == 1), (-2.5, y - .75, 40, True)]) for y in BOOTHS[:stars]]
    return booths + [(x, y, around(x, y, served, 1.05), [(*around(x, y, a, .92), 180 - a, True) for a in angles])
                     for least, x, y, angles, served in TABLES if stars >= least]


def laid(stars):
    return (table("wood_light", "wood", "wood_shade"), table(foot=DEEP_BLUE), table(foot=DEEP_BLUE) + posy().at(z=TABLE))[stars - 1]


def chair_of(stars, number):
    return chair("cream", "wood") if stars == 1 else chair((BLUE, ROSE)[number % (stars - 1)])


def mural():
    """A drawing of the sun rising over a field of wheat."""
    rays = together(flat([(0, 0), *arc(1.5, a, a + 12, 1)], "#FFD089") for a in range(0, 180, 24))
    ears = together(wheat(("gold", "#F4A93A")[i % 2]).size(1.25).turn(z=9 * (-1) ** i).at(.26 * i - 1.3, .22 + .08 * (i % 3))
                    for i in range(11))
    field = flat([(-1.48, 0), (1.48, 0), *((x / 2, .36 + .08 * cos(1.1 * x)) for x in range(2, -3, -1))], "#E59A3E")
    drawing = layered(flat(arc(1.5, 0, 180, 15), "#FFBE78"), rays, flat(arc(.62, 0, 180, 12), "gold").at(y=.3), field, ears)
    return drawing.upright() + tube([(x, .02, z) for x, z in arc(1.52, 0, 180, 15)], .06, "gold", 4)


def pictures():
    plate = lambda width, height, colour, y: flat(rect(width, height), colour).at(y=y)
    cake = (plate(.6, .2, "pink", -.2) + plate(.42, .18, "white", -.01) + plate(.26, .16, "pink", .16)
            + flat(circle(.05, 7), "red").at(y=.29))
    cuts = flat(rect(.045, .14), CRUMB).turn(z=-20).row(3, x=.17).at(-.17, -.03, LIFT)
    drawings = ((pretzel(thick=.06, sides=4).size(.72, .72, .2), "#BFD8F0"), (cake, BUTTER), (wheat().size(1.5), BLUE),
                (flat([(x * 1.5, y) for x, y in arc(.24, 0, 180, 8)], GOLDEN).at(y=-.14) + cuts, ROSE))
    framed = lambda drawing, colour: slab(rect(1.09, 1.29), .05, "gold", 0) + plate(.95, 1.15, colour, 0).at(z=.055) + drawing.at(z=.07)
    return together(west(framed(*each).upright(), y, 2.55) for each, y in zip(drawings, (-2.3, -4.6, -6.5, -8.4)))


def shop_window(stars):
    """A shelf with bread behind the window."""
    hung = rod((0, 0, 0), (0, 0, .2), .02, "gold", 5) + pretzel().size(.42).upright().at(z=.36)
    goods = loaf().row(3, x=.72).at(-.72) + (hung.row(2, x=.72).at(-.36) if stars > 1 else Shape())
    return box(1.96, .5, .06, "wood_light" if stars == 1 else "white", 0) + goods.at(z=.06)


def walls(stars):
    sides, panels, rail = ((("#A9C9EA", BUTTER, "cream"), ("white", "cream_shade"), "wood_light") if stars == 1 else
                           ((DEEP_BLUE, "#FFD2B4", "#FFE9C6"), (BLUE, "#4A83C8"), "white"))
    shape = shell(BOARDS, "white", *sides) + beams("wood_light") + front(stars, sides[2])
    shape += west(panelling(DEEP - .25, panels, rail), MIDDLE - .125) + back(panelling(2 * HALF, panels, rail), 0)
    if stars > 1:       # tiles from the door to the counter, and along it
        tones = "#FFF3DC", ("#9CC0E4", ROSE)[stars - 2]
        shape += together(flat(rect(.5, .5), tones[(i + k) % 2]).at(-1.75 + .5 * i, -.65 - .5 * k, .006)
                          for i in range(13) for k in range(14) if i < 5 or k > 10)
    return shape


def room(stars):
    pieces = dict(shell=walls(stars), outdoors=outdoors(stars), upstairs=upstairs(stars))
    for i, (x, y, _, places) in enumerate(seating(stars)):
        pieces[f"table_{i}"] = laid(stars).at(x, y) + together(chair_of(stars, i).turn(z=turn).at(a, b)
                                                               for a, b, turn, is_chair in places if is_chair)
    pieces |= dict(lamps=together(pendant(LAMPS[stars - 1], 1.0).at(x, BAR) for x in (-1, 1, 3)),
                   sign=back(name_board(letters="gold", small="white").size(.62).at(y=.02), 2.95, 3.3),
                   windows=shop_window(stars).at(MIDDLES[1], -.95, .78).both_sides(),
                   plant=pot_plant(1.04, "white", 12).at(-3.9, -1.35))
    if stars > 1:
        pieces |= dict(bench=west(bench(5.2).tint(ROSE, lambda centre, normal: centre.z > SEAT - .21), BENCH),
                       clock=west(clock(), -10.4, 2.75), mural=back(mural(), -2.95, 2.05))
        pieces["lamps"] += together(pendant(BLUE, .95).at(-3.1, y) for y in BOOTHS)
    if stars > 2:
        rug = layered(line(circle(1.3, 24), .2, BLUE, True), line(circle(1.12, 24), .16, "cream", True),
                      loft([[(x, y, 0) for x, y in circle(r, 24)] for r in (1.05, .8, .5, .3, 0)], "#8FB6E2", (False, False))).at(z=.01)
        pieces["outdoors"] += (laid(3) + chair(ROSE).turn(z=-80).at(-.95) + chair(ROSE).turn(z=100).at(.95)).at(*TERRACE)
        pieces |= dict(rugs=together(rug.at(x, y) for _, x, y, *_ in TABLES[:2]), pictures=pictures(),
                       lights=together(string_of_lights((-HALF, y, 3.9), (.6, y + way, 3.92), 11, .3, fine=False)
                                       for y, way in ((-6.3, -2.45), (-11.2, 2.45), (-6.3, 2.45), (-1.4, -2.45))),
                       ivy=together(ivy(i, drop).at(x, y) for i, (x, y, drop) in enumerate(
                           ((-3.9, -9.6, .9), (-1.6, -7.9, .75), (3.9, -7.6, .75)))))
    m = look(f"room_{stars}", False, **pieces)
    x, y = TERRACE
    mark_seats(m, seating(stars) + [(x, y, (x, y - 1), [(x - .95, y, -80, True), (x + .95, y, 100, True)])] * (stars > 2))
    for x in (-2.75, 2.75):
        m.mark("Window light", (x, 1.3, 2.6))
    if stars > 2:
        m.mark("Window light", (0, 1.6, EAVES + 1.2))       # for the pretzel on the roof
    for least, width, depth, x, y in ((1, .8, .8, -3.9, -1.35), (2, .88, 5.2, -4.06, BENCH), (2, .5, .5, -PANEL, .13),
                                      (2, .5, .5, PANEL, .13), (2, .8, .6, *STREET_MENU), (3, 2.2, 1, *CART)):
        if stars >= least:
            m.solid(width, depth, 1.2, (x, y, 0))
    return m


def table_for_two(stars):
    """For the picture on the upgrade card."""
    shape = laid(stars) + chair_of(stars, 0).turn(z=90).at(x=.85) + chair_of(stars, 1).turn(z=-90).at(x=-.85)
    return Model("table", shape + pendant(LAMPS[stars - 1]).at(z=2.6 - HIGH))


def room_as_bought():
    chance, old, faded = Random(5), ("#857C84", "#746A74"), ("#8392AC", "#7A88A2", "#8C9AB2")
    walls = shell(("#9C9294", "#908688", "#A89E9C"), "#C2C5D0", "#8598B4", PLASTER, PLASTER, gaps=.05) + beams(old[0]) + front(0, PLASTER)
    walls += (west(panelling(DEEP, faded, old[0], (6, 7, 17, 18, 24, 29, 30)), MIDDLE)
              + back(panelling(2 * HALF, faded, old[0], (3, 9, 10, 19)), 0))
    marks = back(bricks(.6, 1).at(y=.08), -3.2, 2.7) + back(bricks(.5, 4).at(y=.08), 3.4, 3.1)
    marks += west(bricks(.85, 2), -9, 2.5) + west(bricks(.6, 5), -3, 2.6) + east(bricks(.8, 3), -6.6, 3) + east(bricks(.5, 6), -1.6, 2.6)
    laths = layered(flat(blob(1.05, 2), DUST), flat(blob(.95, 2), "#4D4252"), flat(rect(1.5, .09), "#A08C7C").row(5, y=.25).at(y=-.5))
    puddle = layered(flat(blob(.85, 1, 20, .1), "#77707C"), flat(blob(.72, 1, 20, .1), "#9DC4DC")).size(1.2, .85, 1)
    marks += laths.turn(x=180).at(-.4, -5.2, HIGH - .01) + puddle.at(-.3, -5.2, .006)
    rubble = together(ball(chance.uniform(.06, .17), chance.choice((DUST, DUST, BRICK)), 0).size(1.3, 1, .55).turn(z=70 * i)
                      .at(x + chance.gauss(0, .4), y + chance.gauss(0, .4), .04) for x, y in ((-3.7, -8.6), (-2.4, -12), (1.9, -6.4))
                      for i in range(9))
    papers = together(flat(rect(.36, .48), ("cream", DUST)[i % 2]).turn(z=50 * i).at(chance.uniform(-3, 1.5), -2.6 - i * .7, .03)
                      for i in range(7))
    worn, x, y = chair("#9A8F9E", old[1]), -2.6, -4.2
    bulb = lambda drop, colour: (rod((0, 0, 0), (0, 0, drop), .014, "ink", 3) + disc(.05, .1, "ink", 6)
                                 + ball(.1, colour).at(z=-.07)).at(z=HIGH - drop)
    box_ = carton().root.shape
    m = look("room_0", False, shell=walls, marks=marks, outdoors=outdoors(0), upstairs=upstairs(0), litter=rubble + papers,
             bucket=bucket("steel", "#9DBCC8").at(-.4, -5.2) + ball(.035, "sky", 0).size(1, 1, 1.8).row(3, z=.95).at(-.4, -5.2, 1.1),
             table=table("#C5C3CA", old[0], "slate").at(x, y) + worn.turn(x=180, z=110).at(x - .3, y, TABLE + SEAT)
             + worn.turn(y=86, z=75).at(-1.9, -7.2, .3),
             sheets=dust_sheet(1.2, 1.2, TABLE, .95).at(-3.4, -7.6) + dust_sheet(1.6, 1.2, 1.3, 1.2).at(-3.3, -10.6),
             ladder=ladder().turn(z=55).at(-2.1, -10) + bucket("white", ROSE).at(-1.6, -8.9),
             boxes=box_.at(-3.6, -13.4) + box_.turn(z=20).at(-3.55, -13.4, .42),
             flour=sack(DUST).at(2.9, -6.6) + sack(DUST).turn(x=-82, z=-25).at(2.2, -5.9, .24)
             + flat(blob(.55, 3), "white").at(2.35, -4.95, .012),
             bulbs=bulb(1.1, "lamp").at(1, BAR) + bulb(.9, "lamp").at(-3.1, -6) + pendant("#8C9A9A", 1.2).tint("#8C9A9A").at(3, BAR),
             cobwebs=cobweb(1.25).at(HALF, -12.5, 3.94) + cobweb(1.2).mirrored().at(-HALF, -11.1, 3.94))
    for width, depth, x, y in ((1.1, 1.1, x, y), (1.3, 1.3, -3.4, -7.6), (1.7, 1.3, -3.3, -10.6), (1, 1, -2.1, -10)):
        m.solid(width, depth, 1.2, (x, y, 0))
    return m


MODELS = {"room_0": room_as_bought} | {f"room_{stars}": lambda stars=stars: room(stars) for stars in (1, 2, 3)}
PICTURED = {f"Room{stars}": lambda stars=stars: table_for_two(stars) for stars in (1, 2, 3)}
