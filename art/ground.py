"""Streets, lawns, pavements and quays at the heights of the site plan."""

from itertools import pairwise
from math import cos, radians, sin

import plan
from shapes import Shape, arc, circle, line, rect
from terrain import Layer, grown, skin

FAR = 124           # streets continue beyond the player's bounds and end in tunnels
CUTS_X, CUTS_Y = (-78, -40, 0, 40, 78), (-58, -36, -8, 24, 29)
PAVEMENT, STEP, KERB = .2725, .14, .22
DECK = plan.ITEMS["delivery-bay"]["y"]
SLAB, TILE = "#DEC7A0", "#FBDDB4"       # every second paving stone; the station's tiles, which still look warm in the canopy's shade
STREET_TREES = (-62, -46, -31, -17.5, -3, 7, 30, 45, 60, 74)


def ground(lamps=()):
    """The whole ground as {name: shape}, cut into the squares of a grid. Their names are like those on a map, for example "b3".
    lamps: (x, y) of the street lamps."""
    layers, pieces = _layers(), {}
    cuts = [((x, -90), (x, 62)) for x in CUTS_X] + [((-140, y), (140, y)) for y in CUTS_Y] + _net(lamps)
    for column, (west, east) in zip("abcdef", pairwise((-200, *CUTS_X, 200))):
        for row, (south, north) in enumerate(pairwise((-200, *CUTS_Y, 200)), 1):
            square = _square(layers, cuts, west, south, east, north)
            if square.faces:
                pieces[f"{column}{row}"] = square
    return pieces


def _square(layers, cuts, west, south, east, north):
    """One square of the grid. It only uses layers that touch it and sorts its faces, so that changes elsewhere in the town
    don't change its file."""
    def touches(points):
        xs, ys = zip(*points)
        return min(xs) <= east and max(xs) >= west and min(ys) <= north and max(ys) >= south

    whole = skin([layer for layer in layers if touches(layer.outline)], [cut for cut in cuts if touches(cut)])
    faces = []
    for corners, colour in whole.faces:
        ring = [tuple(round(value, 4) for value in whole.points[c]) for c in corners]
        x, y = (round(sum(point[axis] for point in ring) / len(ring), 6) for axis in (0, 1))
        if west < x <= east and south < y <= north and len(set(ring)) == len(ring):
            first = ring.index(min(ring))
            faces.append((ring[first:] + ring[:first], colour))
    points = sorted({point for ring, _ in faces for point in ring})
    number = {point: i for i, point in enumerate(points)}
    return Shape(points, [([number[point] for point in ring], colour) for ring, colour in sorted(faces)])


def _net(lamps):
    """Lines that cut the ground into smaller triangles. The game calculates light and haze only at their corners, so these must
    not be too far apart: 9 m everywhere, 3 m under the canopy's lamps, and less around each street lamp."""
    lines = [((x, -80), (x, 45)) for x in range(-135, 136, 9)] + [((-138, y), (138, y)) for y in range(-72, 45, 9)]
    lines += [((x, -35), (x, -9)) for x in range(-25, 24, 3)] + [((-25, y), (24, y)) for y in range(-34, -10, 3)]
    for x, y in lamps:
        lines += [((x - 4, y + far), (x + 4, y + far)) for far in (-2, 2)] + [((x + far, y - 4), (x + far, y + 4)) for far in (-2, 2)]
    return lines


def area(west, south, east, north):
    return [(west, south), (east, south), (east, north), (west, north)]


def of_plan(name):
    item = plan.ITEMS[name]
    return area(item["x"][0], item["z"][0], item["x"][1], item["z"][1])


def rounded(west, south, east, north, round, steps=4):
    return [(x + (west + east) / 2, y + (south + north) / 2) for x, y in rect(east - west, north - south, round, steps)]


def checkers(west, south, east, north, width, depth):
    """Every second field of a paved floor."""
    return [area(west + i * width, south + k * depth, west + (i + 1) * width, south + (k + 1) * depth)
            for i in range(round((east - west) / width)) for k in range(round((north - south) / depth)) if (i + k) % 2]


def inner_corner(x, y, right, up, radius=3, kerb=0):
    """Rounds the corner of the grass where two roads meet at (x, y). right, up: on which side of this point the grass is
    (1 or -1)."""
    bow = arc(radius - kerb, 270, 180, 6, (radius, radius))
    outline = [(-.3, -.3), (radius, -.3), *bow, (-.3, radius)]
    points = [(x + right * a, y + up * b) for a, b in outline]
    return points if right * up > 0 else points[::-1]


def _layers():
    layers = []

    def lay(colour, *outlines, height=0):
        layers.extend(Layer(outline, colour, height) for outline in outlines)

    lay("grass", area(-138, -80, 138, 28.9))
    for i, (x, y) in enumerate(((-8, -39), (12, -7), (31, -33), (38, -24), (29, -8), (41, -4), (37, 17), (-25, 2), (-24, 14), (-28, -36),
                                (52, -35), (52.4, -18), (-50, 21.6), (62, 1), (36, -41), (25, 2.4))):
        lay("#93C65C", [(x + a * (1.3 + i % 3 * .25), y + b) for a, b in circle(1.9 + .5 * (i % 4), 10)])     # lighter patches
    _squares(lay)
    _roads(lay)
    _paint(lay)
    _raised(lay)
    _shore(lay)
    return layers


def _squares(lay):
    """The fuel yard's pad, the harbour square, and the path from the market's door to the casino."""
    pad = rounded(-4.6, -38.2, 7.9, -35.2, .5, 2)
    lay("kerb", grown(pad, KERB))
    lay("concrete", pad)
    way = [(8, -12.2), (15, -11.6), (22, -8), (28, -1), (34, 6), (40, 9.5), (47, 9.5)]
    ribbon = lambda width: [tuple(p.xy) for p in _outline(line(_bow(way), width, "kerb"))]
    square = rounded(-19, 4.4, 29, 24.4, 4)
    plaza = [(47 + x, 9.5 + y) for x, y in arc(9.5, 90, 270, 14)]
    beside = area(6.2, -10, 12.6, 5), area(-22.4, -14, -18.5, 6.4)      # along both sides of the market, down to the harbour
    lay("kerb", ribbon(4.1), *(grown(outline, KERB) for outline in (square, plaza, *beside)))
    lay("pavement", ribbon(3.6), square, plaza, *beside)
    lay(SLAB, *checkers(-16, 5.4, 26, 23.4, 3, 3), *checkers(6.4, -8.6, 12.4, 5.4, 2, 2), *checkers(-22.2, -13.6, -18.6, 4.4, 1.8, 2))
    lay("teal", [(2 + x, 8.4 + y) for x, y in circle(2.7, 16)])
    lay("cream", [(2 + x, 8.4 + y) for x, y in circle(2.45, 16)])
    lay("gold", [(2 + x * (1, .56)[i % 2], 8.4 + y * (1, .56)[i % 2]) for i, (x, y) in enumerate(circle(2.25, 24))])
    lay("coral", [(2 + x, 8.4 + y) for x, y in circle(.9, 12)])
    lay("plum", [(47 + x, 9.5 + y) for x, y in arc(6.2, 90, 270, 12)])
    lay("gold", [(47 + x, 9.5 + y) for x, y in arc(4.6, 90, 270, 12)])
    lay("coral", [(47 + x, 9.5 + y) for x, y in arc(4.3, 90, 270, 12)])
    for bed in (rounded(-16, 13, -11.4, 20.5, 2), rounded(-5.6, 11.5, -1, 21, 2), rounded(5, 11, 11, 20.5, 2),
                rounded(17, 13, 24.5, 20.5, 2)):
        lay("kerb", grown(bed, KERB))
        lay("grass", bed)


def _bow(points):
    from shapes import smooth
    return [(p.x, p.y) for p in smooth([(x, y, 0) for x, y in points], 3)]


def _outline(stripe):
    """The outline of a line(): forwards on its right side, back on its left."""
    return stripe.points[0::2] + stripe.points[1::2][::-1]


def _roads(lay):
    main = area(-FAR, -58, FAR, -44.4)
    west = [(-41.9, -44.6), (-33.9, -44.6), *arc(8, 0, 90, 6, (-41.9, 12)), (-FAR, 20), (-FAR, 12), (-41.9, 12)]
    drives = [of_plan(name) for name in ("entry-driveway", "exit-driveway")]
    drives = [[(x, y - .3 if y < -44 else y + .3 if y > -30 else y) for x, y in drive] for drive in drives]
    wash = [(46.5, -44.6), (50.5, -44.6), *arc(4, 0, 90, 5, (46.5, -14.5)), *arc(2, 90, 270, 5, (34.6, -12.5)), (46.5, -14.5)]
    forecourt = rounded(-25.6, -34.9, 24, -13.9, 2.4)
    joints = ((18.3, -44.4, -1, 1), (22.7, -44.4, 1, 1), (-23.8, -44.4, -1, 1), (-19.4, -44.4, 1, 1),
              (18.3, -34.9, -1, -1), (-19.4, -34.9, 1, -1),
              (46.5, -44.4, -1, 1), (50.5, -44.4, 1, 1), (-33.9, -44.4, 1, 1))
    drives.append([(-13, -44.6), (14.8, -44.6), (10.6, -41.2), (-9.4, -41.2)])         # the tanker's lay-by
    for outline in (main, west, *drives, wash, forecourt):
        lay("kerb", grown(outline, KERB))
    lay("kerb", *(inner_corner(*joint, kerb=KERB) for joint in joints))
    lay("asphalt", main, west, *drives, wash, *(inner_corner(*joint) for joint in joints))
    lay("asphalt_light", forecourt)


def _paint(lay):
    stripe = lambda x, y, width, depth: area(x - width / 2, y - depth / 2, x + width / 2, y + depth / 2)
    white = lambda *outlines: lay("road_paint", *outlines)
    white(*(stripe(x, -48.4, 2.6, .16) for x in range(-96, 100, 7) if not 8 < x < 16))
    white(*(stripe(x, -52.3, 15.8, .14) for x in range(-88, 96, 16)))                   # edge of the parking strip
    for x in STREET_TREES:                                                              # their beds divide it into bays
        bed = rounded(x - 1.5, -58.5, x + 1.5, -54.8, 1.2, 3)
        lay("kerb", grown(bed, KERB))
        lay("grass", bed)
    white(*(stripe(11.9, -51.8 + 1.13 * i, 3.2, .62) for i in range(7)))                # the zebra crossing
    white(*(stripe(-37.9, y, .16, 2) for y in range(-38, 12, 7)))
    arrow = [(-1.3, -.14), (.3, -.14), (.3, -.5), (1.3, 0), (.3, .5), (.3, .14), (-1.3, .14)]
    for x, y, turn in ((20.5, -38.5, 90), (13.6, -24.2, 180), (-21.6, -38.5, -90)):
        c, s = cos(radians(turn)), sin(radians(turn))
        white([(x + c * a - s * b, y + s * a + c * b) for a, b in arrow])
    for x in (5.48, -7.28):         # the places for cars at the pumps
        for y in (-21.5, -30.4):
            lay("gold", rounded(x - 2.9, y - 1.3, x + 2.9, y + 1.3, .5, 2))
            lay("asphalt_light", rounded(x - 2.76, y - 1.16, x + 2.76, y + 1.16, .4, 2))
    # the crossing between the door and the pumps
    white(*(stripe(-2.3 + 1.2 * i, -16.1, .6, 2.1) for i in range(6)))


def _raised(lay):
    def pavement(outline, height=PAVEMENT, colour="pavement"):
        lay("kerb", outline, height=height)
        lay(colour, grown(outline, -KERB), height=height)

    pavement(area(-FAR, -76, FAR, -58))
    lay(SLAB, *checkers(-81, -69, 81, -60, 3, 3), height=PAVEMENT)
    pavement(area(-FAR, -44.4, -46, -42))
    pavement(area(54.5, -44.4, FAR, -42))
    pavement(of_plan("far-west-pavement"))
    pavement(of_plan("west-pavement-south"), .3)
    pavement(of_plan("west-pavement-north"), .3)
    pavement([(-18.6, -13.9), (9.5, -13.9), (9.5, -8.9), (-9.2, -8.9), (-9.2, -7.2), (-18.6, -7.2)], colour=TILE)
    joint = lambda *box: lay("kerb", area(*box), height=PAVEMENT)
    for x in (-16.2, -13.8, 5.1, 7.3):          # joints between slabs
        joint(x - .05, -13.7, x + .05, -9)
    joint(-18.4, -10.45, 9.3, -10.35)
    # a carpet of tiles from the door to the crossing
    lay("coral", area(-2.75, -13.7, .95, -9), height=PAVEMENT)
    lay("cream", area(-2.5, -13.7, .7, -9), height=PAVEMENT)
    for i in range(4):
        for k in range(6):
            if (i + k) % 2:
                lay("gold", area(-2.5 + .8 * i, -13.7 + .783 * k, -1.7 + .8 * i, -13.7 + .783 * (k + 1)), height=PAVEMENT)
    lay("cream_shade", area(-9.2, -8.95, 6.2, 2), height=PAVEMENT)       # the market's floor, which is visible through its windows
    bay = of_plan("delivery-bay")
    lay("gold", grown(bay, .3), height=PAVEMENT)
    (west, south), _, (east, north), _ = bay
    # The delivery bay has painted planks and a striped rim.
    lay("white", *checkers(west, south - .3, east, south, .6, .3), *checkers(west, north, east, north + .3, .6, .3),
        *checkers(west - .3, south, west, north, .3, .64), *checkers(east, south, east + .3, north, .3, .64), height=PAVEMENT)
    lay("aqua", bay, height=DECK)
    lay("#7BCFCA", *checkers(west, south, east, north, east - west, .4), height=DECK)
    _ramp(lay)


def _ramp(lay):
    """The dropped kerb: rises over one metre from the forecourt to the market's pavement, and also slopes down at both ends."""
    (west, foot), _, (east, top), _ = outline = of_plan("dropped-kerb")
    slope = lambda point: round((point.y - foot - max(0, west - point.x, point.x - east)) * PAVEMENT, 4)
    lay("kerb", outline, [(west - 1, top), (west, foot), (west, top)], [(east, foot), (east + 1, top), (east, top)], height=slope)
    lay(TILE, area(west + .12, foot + .12, east - .12, top - .08), height=slope)
    lay("gold", *checkers(west + .12, foot + .12, east - .12, top - .08, (east - west - .24) / 17, .4), height=slope)


def _shore(lay):
    lay("kerb", area(-FAR - 14, 24, FAR + 14, 28.9), of_plan("quay"), of_plan("fuel-dock"), height=STEP)
    lay("pavement", area(-FAR - 14, 24.3, FAR + 14, 28.4), height=STEP)
    lay(SLAB, *checkers(-78, 24.3, 78, 28.4, 2, 2.05), height=STEP)
    lay("concrete", grown(of_plan("quay"), -.5), height=STEP)
    for x in range(-9, 20, 6):
        lay("kerb", area(x - .06, 29.4, x + .06, 44.5), height=STEP)
    for y in (33.1, 37, 40.9):
        lay("kerb", area(-14.7, y - .06, 20.3, y + .06), height=STEP)
    lay("concrete", grown(of_plan("fuel-dock"), -.5), height=STEP)
    for pier in map(of_plan, ("west-pier", "east-pier", "dock-pier")):
        (west, south), _, (east, north), _ = pier
        lay("wood_light", pier, height=STEP)
        lay("#D9A770", *checkers(west, south, east, north, east - west, (north - south) / round((north - south) / .6)), height=STEP)
