"""The charging lot, with sunflowers whose hearts are solar panels. Its positions are relative to the world."""

import plan
from boarding import board
from emblems import bolt
from model import Model
from props import *

FOLDER = "charging"

CHARGERS = [plan.ITEMS[f"ev-charger-{number}"]["at"] for number in range(1, 5)]


def sunflower(height, leafy=True):
    """A sunflower that faces up and towards +y, with a lantern behind its head."""
    petal = slab([(.8, -.2), (1.25, -.27), (1.62, 0), (1.25, .27), (.8, .2)], .05, "gold", 0)
    cells = together(flat(rect(.3, .3), "blue").at(.35 * i, .35 * k, .19) for i in range(-2, 3) for k in range(-2, 3) if i * i + k * k < 5)
    head = petal.ring(10).at(z=.04) + petal.tint("gold_shade").ring(10).turn(z=18).at(z=-.02)
    head = head.tint("#FFCC3E", lambda centre, normal: normal.z < -.5) + cells      # a brighter back, because it is always in the shade
    head += lathe([(.12, -.45), (.9, -.05), (1.02, .05), (1.02, .15), (.94, .18), (0, .18)], ["leaf", "leaf", "white", "white", "ink"], 16)
    stem = tube(smooth([(0, 0, 0), (0, -.1, height * .5), (0, 0, height * .85), (0, .35, height)], 2), .11, "leaf", 6)
    if leafy:
        stem += (frond(1.2, .35, "leaf_light").turn(y=-35).at(y=-.1, z=height * .55)
                 + frond(1.1, .35, "leaf").turn(y=-35, z=180).at(y=-.1, z=height * .68))
    lantern = rod((0, 0, .3), (0, -.45, .36), .025, "leaf") + lathe([(.08, 0), (.17, .1), (.13, .26), (.03, .36)],
                                                                   ["lamp", "lamp", "leaf"], 6).at(y=-.45)
    return (stem + head.size(.9).turn(x=-58).at(y=.62, z=height + .15) + lantern.at(z=3.35)
            + lathe([(.3, 0), (.36, .5), (.3, .5), (0, .45)], ["white", "white", "brown"], 10))


def charging_lot():
    width, depth, (x, y) = plan.area("ev-floor")
    m = Model("charging_lot", sheet(width, depth, "asphalt_light", 1).at(x, y, .012), stands=False, reach=.9)
    # The lot replaces the pavement north of the bays, because cars need this space to turn.
    gap, whole, (gap_x, middle) = plan.area("west-pavement-lot")
    m.add(sheet(gap, whole - depth, "asphalt_light", 1).at(gap_x, middle + depth / 2, .012))
    m.floor(width, whole, .1, at=(x, middle, -.1))
    paint = layered(flat(rect(5.3, 3.1, .5, 3), "road_paint"), flat(rect(5.06, 2.86, .4, 3), "#5DBB7C"),
                    line(circle(.85, 16), .13, "road_paint", True) + bolt("road_paint").size(1.2, 1.2, 1).turn(z=-90))
    m.node("Paint", together(paint.at(-30.8, y, .02) for _, y in CHARGERS)).shades = False
    m.add(together(box(.22, 1.6, .14, "gold", .04).at(-28.35, y) + box(.9, 1.1, .04, "kerb", 0).at(x, y) for x, y in CHARGERS))
    # Each sunflower is close to the south side of a charger, so that people can get past the plug. They face the forecourt and the sun.
    # The one with the sign has no leaves, which would cover the letters.
    for i, y in enumerate([y - 1.1 for _, y in CHARGERS] + [-4.9]):
        m.add(sunflower(4.2 + .7 * (i % 2), leafy=i != 2).turn(z=-126 + 8 * (i - 2)).at(-27.3, y))
        m.solid(.6, .6, 3, at=(-27.3, y, 0))
        if i % 2 == 0:
            m.mark("Lamp", at=(-28.4, y, 4.6))
    m.node("Sign", board("CHARGE", .36, "leaf_shade").at(y=.2).ring(2).turn(z=90).at(-27.25, CHARGERS[2][1] - 1.1, 2.75))
    return m


MODELS = {"charging_lot": charging_lot}
