"""The boat market: a house of blue boards with a gold roof and a whale on top. It has a door to the town and one to the water.

The origin is the centre of its floor, a wooden platform on the quay. The water is at +y.
"""

from boarding import board, boarded, gable, porthole, roof
from building import awning, bunting, window
from emblems import anchor
from lettering import text
from model import Model
from props import *

WIDE, DEEP, HIGH, WALL = 9.49, 4.99, 4.6, .2
QUAY = -.34
DOOR = 1.44                     # half the width of a doorway, which is also the width of one leaf
BLUES = "#62B6FA", "#82C8FF"
GOLDS = "#FFBE3D", "#FFD676"
PANE = 2.1, 4.1, 1.14, 2.66
SEAT = .55


def whale():
    """The market's mascot, which swims towards +x."""
    spine = [(1.75, 0, .8), (1.6, 0, .82), (1.1, 0, .9), (.2, 0, .88), (-.7, 0, .72), (-1.4, 0, .8), (-1.85, 0, 1.25), (-1.95, 0, 1.65)]
    body = tube(spine, [0, .5, .85, .9, .66, .4, .23, .13], "blue", 16).tint("white", lambda centre,
            normal: normal.z < -.45 and centre.x > -1)
    side = (ball(.12, "eye").size(1, .5, 1.3).at(1.1, .82, 1.05) + ball(.04, "white", 0).at(1.14, .89, 1.11)
            + ball(.14, "pink").size(1.2, .3, .7).at(.85, .86, .82))
    side += ball(.4, "blue_shade").size(1, .25, .5).turn(y=-35).at(.1, .9, .5)
    fluke = ball(.5, "blue").size(1, .3, .45).at(x=.38).turn(y=-28).both_sides().at(-1.95, 0, 1.68)
    jet = (tube(smooth([(0, 0, 0), (.06, 0, .55), (.3, 0, .82), (.52, 0, .7)], 2), [.04, .05, .06, .08, .1, .11, .05], "cold_light", 5)
           + ball(.09, "cold_light", 0).at(.68, 0, .45))
    spout = jet.ring(4).turn(z=20).at(.8, 0, 1.7)
    return body + side + side.size(1, -1, 1) + fluke + spout


def buoys():
    buoy = lambda colour: lathe([(0, -.62), (.13, -.5), (.16, -.36), (.13, -.22), (.02, -.1), (.015, .1)],
                                [colour, "white", colour, colour, "sand"], 6)
    return together(buoy(colour).at(.36 * i - .36, .16, -.22 * (i % 2)) for i, colour in enumerate(("red", "gold", "teal")))


def panelled(shape):
    """Paints the lower part of the inside blue."""
    return shape.tint("sky", lambda centre, normal: normal.y < -.5 and centre.z < 1.14)


def front(windows):
    """windows: on which sides of the door there are windows (-1 and 1)."""
    holes = [(-DOOR, DOOR, 0, 3.04), *((*sorted((x * PANE[0], x * PANE[1])), *PANE[2:]) for x in windows)]
    shape = panelled(boarded(WIDE, HIGH, BLUES, holes)) + together(window(2, 1.52).at(x * 3.1, .06, 1.14) for x in windows)
    shape += box(.2, .24, 3.1, "white", .03).at(1.5, -.06).both_sides() + box(3.3, .26, .22, "white", .03).at(y=-.06, z=3)
    shape += box(6, .16, .16, "gold", .02).at(y=-.28, z=3.02)      # the rail of the sliding door
    shape += awning(2.7, 1.1, .5, ("red", "white"), .36).at(3.2, .02, 3.3).both_sides() + board("BOAT MARKET", .56, "ink").at(y=.55, z=3.95)
    lantern = lathe([(0, -.2), (.14, -.12), (.16, .1), (.24, .1), (0, .3)], ["lamp", "lamp", "ink", "ink"], 6)
    return shape + lantern.at(1.75, .25, 2.5).both_sides()


def end():
    shape = panelled(boarded(DEEP, HIGH, BLUES)) + gable(DEEP, 1.9, "white").at(z=HIGH) + porthole(.45).at(y=.03, z=HIGH + .6)
    return shape + life_ring(.5).upright().at(1, .16, 2.5) + buoys().size(1.3).at(-1, 0, 3) + anchor("ink").upright().at(y=.02, z=3.8)


def fish(colour):
    body = flat([(x, y * .5) for x, y in circle(.3, 10)], colour) + flat([(-.22, 0), (-.48, .17), (-.48, -.17)], colour).at(z=LIFT)
    return body + flat(circle(.035, 6), "ink").at(.17, .04, LIFT)


def wheel():
    spokes = (rod((0, 0, 0), (.56, 0, 0), .025, "wood") + ball(.05, "wood_shade", 0).at(x=.58)).ring(8)
    return (hoop(.4, .045, ("wood_shade",), 16, 4) + spokes + ball(.09, "gold")).upright()


def inside():
    """Decorates the walls above the shelves (west) and the self-checkouts (east)."""
    west, east = (lambda shape, x=x: shape.turn(z=90 * x).at(x=x * (WIDE / 2 - WALL - .01)) for x in (-1, 1))
    shape = west(board("SNACKS", .26, "coral").at(x=-.905, z=3.54) + board("DRINKS", .26, "blue").at(x=1.54, z=3.54))
    school = together(fish(colour).size(.8, .8, 1).upright().at(.85 * i - 1.7, .01, 2.75 + .14 * (i % 2))
                      for i, colour in enumerate(("gold", "teal", "coral", "blue", "orange")))
    shape += west(school) + east(board("SELF CHECKOUT", .26, "ink").at(z=2.75) + wheel().at(y=.07, z=3.85))
    shape += east(life_ring(.3).upright().at(1.4, .1, 3.8).both_sides())
    shape += bunting(WIDE - .5, 18, 9).at(y=DEEP / 2 - .5, z=4.3).ring(2)
    lamp = rod((0, 0, 4.1), (0, 0, 4.55), .015, "ink") + lathe([(0, 3.8), (.16, 3.88), (.4, 3.88), (.08, 4.14)], ["lamp", "lamp", "teal"], 10)
    rug = layered(flat(circle(1.25, 20), "ink_soft"), flat(circle(1.13, 20), "white"), flat(circle(1.05, 20), "blue"),
                  anchor("white").size(1.4, 1.4, 1))
    return shape + lamp.row(3, x=2.6).at(x=-2.6) + rug.at(z=2 * LIFT)


def platform(m):
    planks = together(sheet(10.8, .55, ("wood_light", "#D9A770")[i % 2], .9).at(y=.55 * i - 3.69) for i in range(16))
    m.add(planks, box(10.8, 8.8, -QUAY - .01, "wood_shade", 0).at(y=.435, z=QUAY))
    m.floor(10.8, 8.8, -QUAY, at=(0, .435, QUAY))
    for width, depth, height, y in ((7.2, .45, .165, -5.04), (7.2, .9, .33, -4.405), (6, .45, .17, 5.06)):
        m.add(box(width, depth, height, "wood", .02).at(y=y, z=QUAY))
        m.floor(width, depth, height, at=(0, y, QUAY))


def yard(m):
    """In front of the steps: the stocker's bench, and a frame on the ground for deliveries."""
    legs = box(.09, .45, SEAT - .06, "ink", 0).at(x=.56) + box(.09, .07, 1.1, "ink", 0).at(.56, .25)
    bench = legs.both_sides() + box(1.4, .5, .07, "blue", .02).at(z=SEAT - .07) + box(1.4, .06, .17, "white", .02).row(2, z=.23).at(0, .2, .72)
    m.add(bench.at(-4.9, -4.38, QUAY))
    m.solid(1.4, .35, 1.1, at=(-4.9, -4.24, QUAY))
    paint = line(rect(4.9, 2.1, .2), .1, "blue", closed=True) + text("DELIVERIES", .3, "blue").at(y=-.1)
    m.node("Drop frame", paint.at(y=-6.56, z=QUAY + .012)).shades = False


def wares(m):
    stall = together(crate(goods=goods).turn(x=-14).at(x, 0, .45) + box(.8, .5, .45, "wood_shade", 0).at(x)
                     for x, goods in ((0, "orange"), (1, "lime")))
    m.add(stall.at(2.6, 3), barrel("wood", "ink").at(4.3, -3), crate("blue").at(3.1, -2.95),
          crate("red", "silver").turn(z=12).at(3.1, -2.95, .45), gull().turn(z=150).at(4.3, -3, 1), pot_plant(.9, "blue").at(-3.1, -3))
    m.solid(1.9, .7, 1, at=(3.1, 3, 0))
    m.solid(2.1, .8, 1, at=(3.65, -2.95, 0))
    m.solid(.6, .6, 1, at=(-3.1, -3, 0))
    flags = bunting(5.4, 10, 10).turn(z=90).at(y=2.7, z=4.5) + (rod((0, 0, 0), (0, 0, 4.6), .07, "white", 6) + ball(.13, "gold").at(z=4.65)).at(y=5.4)
    m.add(flags.at(-4.7, 2.49, QUAY), flags.turn(z=-90).at(4.7, 2.39, QUAY))
    for mast in ((-4.7, 7.89, QUAY), (10.1, 2.39, QUAY)):
        m.solid(.16, .16, 4.6, at=mast)


def boat_store():
    """"Street door" and "Water door" each have two leaves that slide apart along x. The freezer is where the fourth window would be."""
    m = Model("boat_store", stands=False, reach=1.1)
    m.add(front((1,)).at(y=DEEP / 2), front((-1, 1)).at(y=DEEP / 2).turn(z=180), end().turn(z=90).at(x=-WIDE / 2).ring(2),
          box(.3, .3, HIGH, "white", .03).at(WIDE / 2 - .1, DEEP / 2 - .1).both_sides().ring(2),
          roof(WIDE, DEEP, 1.9, GOLDS, .4).at(z=HIGH), sheet(WIDE - .3, DEEP - .3, "white", 1.5).turn(x=180).at(z=4.55))
    m.node("Whale", whale().size(1.15), at=(0, 0, HIGH + 2)).shades = False
    m.node("Inside", inside()).shades = False
    leaf = window(DOOR, 3, 1, "gold", False, thick=.1).at(y=.12)
    for name, y in (("Street door", -1), ("Water door", 1)):
        door = m.node(name, at=(0, y * (DEEP / 2 - WALL - .06), 0))
        for side, x in (("Left", -1), ("Right", 1)):
            door.node(f"{side} door", leaf.turn(z=90 - 90 * y), at=(x * DOOR / 2, 0, 0)).shades = False
            m.solid(WIDE / 2 - DOOR, WALL, HIGH, at=(x * (WIDE / 2 + DOOR) / 2, y * (DEEP - WALL) / 2, 0))
            m.mark("Window light", at=(x * 2.2, y * (DEEP / 2 + 1.5), 2))
        m.solid(WALL, DEEP, HIGH, at=(y * (WIDE - WALL) / 2, 0, 0))
    for part in platform, yard, wares:
        part(m)
    return m


def basket_stand():
    """A stand for baskets next to a self-checkout. Only its middle is solid, so that people can get past it."""
    m = Model("basket_stand", reach=.4)
    m.add(box(.6, .86, .03, "white", .01).at(z=.42), box(.61, .87, .04, "ink", .01).at(z=.385), box(.52, .78, .02, "ink", 0).at(z=.11),
          box(.035, .035, .39, "steel", 0).at(.26, .39).both_sides().ring(2))
    m.mark("Basket point", at=(0, 0, .45))
    m.solid(.2, .7, .45)
    return m


MODELS = {"boat_store": boat_store, "basket_stand": basket_stand}
