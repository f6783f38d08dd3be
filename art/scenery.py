"""Everything at the station that never changes: ground, buildings, trees and lamps.

`./art/art scenery NAME` only builds the models whose names begin like this. Faces that nobody can see are left out.
Trees, lamps and benches are models that the game draws many times. The list in LIST says where.
Things that exist only once are placed by the site plan, where their entry names their "model". So a new area only needs
an entry there and an ordinary script in models/.
"""

import json
from collections import namedtuple
from functools import cache
from math import atan2, cos, degrees, dist, inf, radians, sin
from pathlib import Path

from mathutils import Vector

import plan
from canopy import canopy, column, island
from ground import DECK, PAVEMENT, STEP, STREET_TREES, ground, of_plan
from lamp import lamp
from lettering import text
from market import market, staff_room
from model import Model, standing
from plants import bush, flowers, hedge, palm, tree
from shapes import *
from shore import cloud, lighthouse, pile, post, railing, sailboat
from terrain import grown
from town import casino, hill, house, tunnel
from trim import Eyes
from yard import bench, bin_, fence, price_board, pylon

LIST = Path(__file__).parents[1] / "assets" / "station" / "scenery.json"
WATER = -.55
WEST, EAST = plan.ITEMS["player-bounds"]["x"]

# model: its name; at: x, y, height; turn: degrees, counter-clockwise as in Blender; stretch: scale along its own x
Placed = namedtuple("Placed", "model at turn size stretch", defaults=(0, 1, 1))

# wall, sign, cloth, height, roof
SHOPS = (("cream", "FLOWERS", "leaf", 8.5, "coral_shade"), ("sky", "BOOKS", "coral", 7.4, None),
         ("pink", "SURF", "teal", 5.6, "slate"), ("mint", "TOYS", "plum", 8.2, "coral_shade"),
         ("cream_shade", "MUSIC", "blue", 7.2, None), ("white", "TEA", "gold_shade", 5.9, "coral_shade"),
         ("lilac", "BIKES", "ink_soft", 8.4, "slate"), ("aqua", "SHOES", "coral", 7.0, "coral_shade"))

# x, y, size
PALMS = ((-27.6, -37.6, 1), (-27.8, -29, 1.05), (27.6, -41, 1), (27.4, -30.4, 1.1), (14.4, 2, 1), (26.2, -16.4, .95),
         (31.4, -17, 1.05), (33.4, 14.2, 1), (36.4, 17.4, 1.05), (43.4, -8, 1.1), (-22.4, 21, 1), (-27, 10, 1.1),
         (-60, 22, 1), (-48, 22.3, .95), (34.8, 21.4, 1), (60, 27.8, 1.05), (71, 27.8, .95), (-17.4, 9.6, .9))
TREES = ((-13.7, 15, 1), (-13.7, 18.8, .9), (-3.3, 13.5, 1.05), (-3.3, 18.6, .95), (8, 13.4, 1), (8, 18.2, 1.1), (20.8, 15.6, 1),
         (22.3, 19, .9), (-28.4, -1.4, 1), (-25, 1, .9), (52.4, -8, 1), (52.6, -27, 1),
         *((x, -56.6, .85) for x in STREET_TREES))
BUSHES = ((13.4, -37.2), (11.9, -38.4), (18, -36.8), (-7.4, -37), (-9.2, -36.5), (-11.2, -37.2), (-17.2, -37),
          (25.4, -38), (26, -28), (-27, -23), (14.4, -6.4), (14.2, -.8), (25.6, -13.6), (-27.6, -34),
          (12.2, -40), (-13.6, -38.6), (23, -12.6), (30, -4.4), (34.4, 12.6), (-23.8, -5), (-23.8, -2))
FLOWERS = ((16, -8.2), (17.4, -3), (20.6, -.4), (24.6, -9.6), (32, -2.4), (38, 2), (41, -2.6), (33, 19), (-13.7, 17), (-3.3, 16), (8, 15.8),
           (19, 17.6), (22.6, 14.6), (-25, -9), (-24.6, 8), (-22, 17), (-15.4, -40.4), (-6.6, -39.4), (9.6, -39), (15.4, -40.6), (25.6, -33))
# from, to: where the player's bounds end, and in front of back yards
HEDGES = (((-66.6, 20.4), (-66.6, 28.5)), ((72.4, 23.9), (72.4, 28.5)), ((55.4, -10), (55.4, -5)),
          ((-66.6, -69.6), (-66.6, -53.2)), ((76.5, -69.6), (76.5, -53.2)), ((-66.6, -43.6), (-66.6, -42.4)), ((76.5, -43.6), (76.5, -42.4)))
LAMPS = ((-27.2, -42.4, 180), (25, -42.2, 180), (-18, 3.6, 0), (13.4, 4.9, 0), (27.4, 4.8, 0), (22.6, -13.2, 0), (31.8, .2, 48),
         (34.2, 9.4, 228), (-14.6, 23.6, 180), (2, 23.6, 180), (14, 23.6, 180), (-45.6, 23.6, 180), (60, 24, 180),
         (8.5, -40.8, 90), (-5.2, -40.8, 270),      # for unloading the tanker after dark
         (-14.4, 36, 270), (20, 36, 90), (-2.3, 44.2, 180), (-9.2, 54.4, 225), (4.6, 54.4, 135), (19, 52.8, 315), (34.4, 52.8, 45),
         *((x, -58.7, 0) for x in range(-60, 76, 22)))
BENCHES = ((-14, 10.6, 0), (-3, 9.4, 0), (8, 8.8, 0), (21, 10.6, 0), (-20, 27.4, 0), (10, 26.2, 0), (30, 27.4, 0), (52, 27.4, 0),
           (34, 2.6, 48))
BOATS = ((26, 122, 70), (-34, 120, 110), (70, 138, 60), (-75, 150, 95), (150, 126, 120))     # further out than the ferry
PARKED = (("car_sedan", -38.4, 90), ("car_city", 37.4, 90), ("car_estate", 52.2, 90), ("car_convertible", -54.2, 90))     # never drive away
CLOUDS = ((-170, 420, 120, 3.4), (60, 460, 150, 4), (230, 380, 105, 3), (-330, 300, 130, 3), (420, 200, 130, 3.4),
          (300, -60, 140, 3), (-60, -420, 130, 3.6))
HILLS = ((-370, 1, "grass"), (-260, .8, "leaf"), (-150, .5, "grass"), (95, .45, "leaf"), (200, .75, "grass"), (320, .9, "leaf"))


def repeated():
    """Models that the game draws many times: {name: function that makes it}."""
    return {"palm": palm, "tree": tree, "bush": bush, "hedge": hedge, "flowers": flowers, "lamp": lamp, "bench": bench,
            "railing": railing, "railing_post": post, "bin": bin_, "fence": fence, "cloud": cloud, "sailboat": sailboat}


def single():
    """Things that exist once and hide other things: {name in the site plan: function that makes it}."""
    return {"canopy": canopy, "market": market, "staff-room": staff_room, "casino": casino, "price-pylon": pylon,
            "price-board": price_board, "lighthouse": lighthouse, "west-pavement-lot": west_pavement}


def many():
    """Returns where all repeated models are."""
    placed = []

    def put(model, x, y, up=0, turn=0, size=1, stretch=1):
        placed.append(Placed(model, (x, y, up), turn, size, stretch))

    def row(model, start, end, up):
        """Fills a line with pieces of 4 m, which are stretched to fit."""
        way = Vector(end) - Vector(start)
        count = max(1, round(way.length / 4))
        for i in range(count):
            middle = Vector(start) + way * (i + .5) / count
            put(model, round(middle.x, 3), round(middle.y, 3), up, round(degrees(atan2(way.y, way.x)), 1),
                stretch=round(way.length / count / 4, 4))

    for start, end in HEDGES:
        row("hedge", start, end, 0)
    for i, (x, y) in enumerate(FLOWERS):
        put("flowers", x, y, 0, 83 * i % 360)
    for i, (x, y, size) in enumerate(PALMS):
        put("palm", x, y, STEP if y > 24 else 0, 47 * i % 360, size)
    for i, (x, y, size) in enumerate(TREES):
        put("tree", x, y, 0, 71 * i % 360, size)
    for i, (x, y) in enumerate(BUSHES):
        put("bush", x, y, 0, 63 * i % 360)
    for x, y, turn in LAMPS:
        put("lamp", x, y, PAVEMENT if y < -58 else STEP if y > 29 else 0, turn)
    for x, y, turn in BENCHES:
        put("bench", x, y, STEP if y > 24 else 0, turn)
    put("bench", 6.9, -9.6, PAVEMENT, 180)
    put("bin", 4.6, -9.5, PAVEMENT)
    put("bin", 12, 26.6, STEP)
    for i, (x, y, turn) in enumerate(BOATS):
        put("sailboat", x, y, WATER, turn, 1.5)
    for model, x, turn in PARKED:
        put(model, x, -56.7, 0, turn)
    for x, y, up, size in CLOUDS:       # with the long side towards the town
        put("cloud", x, y, up, round(degrees(atan2(y, x))) + 90, size)
    for x in (-3.24, 6.54):         # behind the outer tanks. The path from the pumps to the tanker is between them
        put("fence", x, -35.08)
    for x in (-4.74, 8.04):
        put("fence", x, -36.6, turn=90)
    starts = {start for start, _ in rails()}
    for start, end in rails():
        if end not in starts:
            put("railing_post", *end, STEP)
        row("railing", start, end, STEP)
    return placed


def rails():
    """The railings along the water, with gaps where people board boats."""
    quay, dock = (-15, 20.6, 44.8), (18.4, 35, 52.2, 59.8)
    west, east, pier = (-9.5, -7.3), (2.7, 4.9), (24.5, 27.5)
    lines = [((-66.8, 28.7), (quay[0], 28.7)), ((quay[1], 28.7), (pier[0], 28.7)), ((pier[1], 28.7), (76.8, 28.7)),
             ((quay[0], 28.7), (quay[0], quay[2])), ((quay[1], quay[2]), (quay[1], 28.7))]
    near, far = plan.ITEMS["rail-gap-1"]["z"]
    edges = [quay[0], *west, *east, quay[1]]
    lines += [((a, quay[2]), (b, quay[2])) for a, b in zip(edges[::2], edges[1::2])]
    for a, b in (west, east):
        lines += [((a, quay[2]), (a, near)), ((a, far), (a, 54.8)), ((a, 54.8), (b, 54.8)), ((b, 54.8), (b, far)), ((b, near), (b, quay[2]))]
    lines += [((pier[0], 28.7), (pier[0], dock[2])), ((pier[1], dock[2]), (pier[1], 28.7)),
              ((dock[0], dock[2]), (pier[0], dock[2])), ((pier[1], dock[2]), (dock[1], dock[2])),
              ((dock[0], dock[3]), (dock[0], dock[2])), ((dock[1], dock[2]), (dock[1], dock[3]))]
    return lines


@cache
def pieces():
    """Merged models, whose positions are relative to the world. They are small enough for the game to skip those behind the player."""
    made = {f"ground_{square}": Model("ground", shape, stands=False, reach=0)
            for square, shape in ground([(x, y) for x, y, _ in LAMPS]).items()}
    return made | {"sea": sea(), "piles": piles(), "islands": islands(), "floors": floors()} | streets() | ends()


def islands():
    m = Model("islands", reach=1.4)
    for y in (-18.634, -27.52):
        m.take(island(), (-.9, y, 0))
    for name in ("a-west", "a-east", "b-west", "b-east"):
        m.take(column(), *plan.spot(f"column-{name}"))
    m.add(text("DELIVERIES", .6, "teal_shade", fine=2).at(*plan.area("delivery-bay")[2], DECK + 2 * LIFT))
    return m


def west_pavement():
    """The pavement where the charging lot will be."""
    width, depth, (x, y) = plan.area("west-pavement-lot")
    m = Model("west_pavement", stands=False, reach=0)
    m.add(box(width, depth, .3, "kerb", 0).at(x, y), flat(rect(width - .44, depth), "pavement").at(x, y, .302))
    m.floor(width, depth, .3, at=(x, y, 0))
    return m


def streets():
    """Rows of houses, with three or four houses per model."""
    rows, placed = {}, []

    def put(piece, number, at, turn, width, look=None, gable_end=0):
        colour, sign, cloth, height, roof = look or SHOPS[number % len(SHOPS)]
        rows.setdefault(piece, Model("houses", reach=1.5))
        placed.append((piece, at, turn, width, house(width=width, height=height, colour=colour, shop=sign, cloth=cloth, roof=roof,
                       near=at[0] + width / 2 > WEST and at[0] - width / 2 < EAST, gable_end=gable_end)))

    def has_neighbour(at, turn, way):
        x, y = at[0] + way * cos(radians(turn)), at[1] + way * sin(radians(turn))
        return any(dist((x, y), there[:2]) < 1 for _, there, *_ in placed)  # not all houses have the same width

    number = 0
    for west, east in ((-104, -66.85), (-66.85, -30.9), (-20.1, -16.9), (-6.1, 15.95), (26.4, 76.75), (76.75, 108)):
        count = max(1, round((east - west) / 8))
        width = (east - west) / count
        for i in range(count):
            x = west + width * (i + .5)
            put(f"houses_south_{int((x + 110) // 31)}", number, (x, -69.6, PAVEMENT), 0, width)
            number += 1
    for x in (-30.7, -20.3, -16.7, -6.3, 16.15, 26.2):      # closes the gaps next to the shops for sale
        rows[f"houses_south_{int((x + 110) // 31)}"].add(box(.9, .4, 5, "cream_shade", 0).at(x, -74, PAVEMENT))
    for i in range(5):
        put(f"houses_west_{i // 3}", i * 3 + 1, (-46.6, -29.88 + i * 9.04, 0), -90, 9.04, gable_end=-(i == 4))
        put("houses_west_bend", i * 3 + 2, (-59.1 - i * 9, 10.8, 0), 0, 9)
    for i in range(6):
        put("houses_west_corner", i * 3, (-51.1 - i * 9, -42.4, 0), 180, 9, gable_end=-(i == 0))
    for i in range(3):
        put("houses_east", i * 3 + 2, (54.5, -30.33 + i * 8.13, 0), 90, 8.13, gable_end=i == 2)
    for i in range(6):
        put("houses_east_corner", i * 3 + 1, (59 + i * 9, -42.4, 0), 180, 9, gable_end=i == 0)
    for piece, at, turn, width, one in placed:
        left, right = (has_neighbour(at, turn, way) for way in (-width, width))
        rows[piece].take(one, at, turn, ends=(-width / 2 if left else -inf, width / 2 if right else inf))
    return rows


def ends():
    """The hills around the town, and the tunnels in which the streets end."""
    west, east, south = (Model("hills", stands=False, reach=0) for _ in range(3))
    south.take(hill(330, (), 2, 30, 130, villas=22), (0, -88, 0))      # behind the bakery
    west.take(hill(150, (15.6, -48.8), 1, villas=3), (-112, -32.8, 0), -90)
    west.take(tunnel(), (-112, -48.4, 0), -90)
    west.take(tunnel(), (-112, 16, 0), -90)
    east.take(hill(150, (-15.6,), 4, villas=5), (112, -32.8, 0), 90)
    east.take(tunnel(), (112, -48.4, 0), 90)
    return {"hills_west": west, "hills_east": east, "hills_south": south}


def sea():
    """A flat surface with hills on the horizon. The game adds depth and waves."""
    shape = sheet(2000, 1000, "water", 250).at(y=528.9, z=WATER)
    shape += together(ball(40, colour, 1).size(2.6, 1, height).at(x, 350, -4) for x, height, colour in HILLS)
    return Model("sea", shape, stands=False, reach=0)


def piles():
    """The piles under the quay and the piers."""
    decks = [of_plan(name) for name in ("quay", "west-pier", "east-pier", "dock-pier", "fuel-dock")]
    on_deck = lambda p: any(west < p.x < east and south < p.y < north for (west, south), _, (east, north), _ in decks)
    m = Model("piles", stands=False, reach=0)
    for deck in decks:
        rim = [Vector(corner) for corner in grown(deck, .12)]
        for start, end in zip(rim, rim[1:] + rim[:1]):
            count = max(1, round((end - start).length / 4))
            for place in (start.lerp(end, i / count) for i in range(count)):
                if place.y > 29.5 and not on_deck(place):
                    m.add(pile().at(place.x, place.y, WATER))
    return m


def floors():
    """Invisible boxes on which people walk, at the heights of the site plan."""
    m = Model("floors", stands=False, reach=0)
    for name in plan.floors():
        width, depth, (x, y) = plan.area(name)
        m.floor(width, depth, 1, at=(x, y, plan.ITEMS[name]["y"] - 1))
    for i in range(4):      # the dropped kerb has steps that are too small to notice
        m.floor(7, .25, 1, at=(.6, -14.775 + i * .25, round(PAVEMENT * (i + .5) / 4, 4) - 1))
    return m


def eyes(shapes):
    """The points from which players can see the town, and the sun's directions during the day."""
    points = [(x, y, up) for x in range(-66, 77, 3) for y in range(-69, 29, 3) for up in (1.5, 2.3)
              if not (-19 < x < 7 and -9.5 < y < 3) and not (x > 46 and -5 < y < 24) and not (x < -46 and -42.5 < y < 11)
              and not (x > 54 and -42.5 < y < -5)]
    points += [(x, y, up) for x in (-8, -5, -2, 1, 4) for y in (-7.5, -5, -2, .5) for up in (1.6, 2.5)]
    points += [(x, y, up) for x in (-17, -14, -11) for y in (-5.5, -2.5, .5) for up in (1.6, 2.5)]
    points += [(x, y, 2.2) for x in (-14, -4, 4, 14, 20) for y in (31, 37, 43)] + [(26, 40, 2.2), (20, 56, 2.2), (34, 56, 2.2)]
    points += [(x, y, 9) for x in (-40, -15, 15, 40) for y in (-50, -35, -12, 20)]
    suns = []
    for heading, height in ((215, 43), (240, 26), (262, 9), (140, 50)):
        flat_ = cos(radians(height))
        suns.append((flat_ * sin(radians(heading)), flat_ * cos(radians(heading)), sin(radians(height))))
    return Eyes(points, suns, shapes)


def round_about(shape, floats):
    """For models that players see from all sides. Only leaves out faces that are hidden inside, and the far side of clouds."""
    size = max(p.length for p in shape.points)
    rings = ((1, -1.5), (3, -1), (3, -.3)) if floats else ((1.2, .2), (1.5, .6), (2, 1.5), (1, 2.5), (5, .1))
    points = [(cos(a) * far * size, sin(a) * far * size, up * size) for far, up in rings for a in (i * .4 for i in range(16))]
    ground = Shape([(-9, -9, 0), (9, -9, 0), (9, 9, 0), (-9, 9, 0)], [] if floats else [((0, 1, 2, 3), "grass")])
    return Eyes(points, [], [shape, ground])


def models(names):
    """Returns (name, model, function that says which faces can be seen) for all models whose names begin like one of these.
    Without names, returns all models."""
    once = [(make(), standing(*plan.spot(id))) for id, make in single().items()]
    known = [*repeated(), *(model.name for model, _ in once), *pieces()]
    for name in names:
        if not any(each.startswith(name) for each in known):
            raise SystemExit(f"No scenery is called {name}. There is: {' '.join(known)}")
    wanted = lambda name: not names or name.startswith(tuple(names))

    for name, make in repeated().items():
        if wanted(name):
            model = make()
            # Trees keep all faces. Their crowns are made of several lumps, and a missing face between them would be a hole.
            yield name, model, None if name == "tree" else round_about(model.root.shape.flat(), name == "cloud").see
    look = eyes([model.root.shape.flat().moved(place) for model, place in once] + [m.root.shape.flat() for m in pieces().values()])
    for model, place in once:
        if wanted(model.name):
            yield model.name, model, lambda corners, normal, at=place: look.see([at @ c for c in corners], at.to_3x3() @ normal)
    for name, model in pieces().items():
        if wanted(name):
            yield name, model, look.see


def save_list():
    placed = [Placed(name, (0, 0, 0)) for name in pieces()] + many()
    LIST.write_text("[\n" + ",\n".join(json.dumps(_entry(spot)) for spot in placed) + "\n]\n")


def _entry(spot):
    """Converts to the game's axes: x east, y up, z north, and yaw clockwise."""
    x, y, up = (round(value, 4) for value in spot.at)
    entry = {"model": spot.model, "at": [x, up, y], "yaw": round(-spot.turn % 360, 1)}
    if spot.size != 1:
        entry["scale"] = spot.size
    if spot.stretch != 1:
        entry["stretch"] = spot.stretch
    return entry
