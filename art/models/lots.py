"""The lots for sale. Their positions are relative to the world. The game adds the tape between the numbered "Posts", and the picture
on the billboard's "Face", a mark with the size of the picture."""

from math import atan2, ceil, degrees

import plan
from model import Model
from props import *

STEEL, DIRT = "#3C434B", "#8E6D4C"
DIRT_DEPTH, POST_SPACING, WALL = .06, 2.9, .1


def post():
    return (lathe([(.2, 0), (.15, .07)], "#222326", 6)
            + lathe([(.045, z) for z in (.07, .42, .56, .86, 1, 1.2)] + [(.055, 1.25)], ["#F1F1EE", "#D8322B"] * 3, 5))


def pallet():
    return box(.12, 1, .1, "#A87B4D", 0).row(3, x=.54).at(x=-.54) + box(1.2, 1, .04, "#C49461", 0).at(z=.1)


def bags():
    return pallet() + box(.36, .85, .15, "#E3D7BD", .05).row(3, x=.38).row(2, z=.16).at(-.38, 0, .14)


def spools():
    spool = lathe([(.17, 0), (.17, .04), (.13, .04), (.13, .46), (.17, .46), (.17, .5)], ["wood", "wood", "#FF8A1F", "wood", "wood"], 8)
    return pallet() + spool.row(3, x=.35).at(-.35, 0, .14)


def beams():
    return together(box(.2, 4.5, .2, "#C9542E", 0).turn(z=-2 * i).at(0, .05 * i, .2 * i) for i in range(4))


def dome(width, height, depth, colour):
    return lathe(list(arc(1, 0, 90, 4)), colour, 12).size(width, depth, height)


def sand(width=1.5, height=.75, depth=1.3):
    return dome(width, height, depth, "#D8B57A").at(z=-DIRT_DEPTH)


def rut():
    return dome(3, .03, .65, "#74573C")


def lawn():
    """A lawn with a kerb. It covers the lane behind the car wash, which leads nowhere before the player owns it."""
    return (sheet(14.2, 4.5, "grass", 1.5) + flat(rect(.22, 4.5), "kerb").at(x=7.01, z=LIFT)).at(z=.02 - DIRT_DEPTH)


# business: (whether the ground is dug up, height of the picture's lower edge, [(thing, x, y, yaw)])
SITES = {
    "car_wash": (True, 1.55, [(cone(), 31.6, -26), (cone(), 31.6, -29), (cone(), 31.6, -32), (cone(), 40.5, -20),
                              (bags(), 40, -31.5, 12), (sand(), 37.2, -34.2), (beams(), 41.8, -27.5), (rut(), 36, -27),
                              (lawn(), 39.38, -12.5)]),
    "ev_charging": (True, 1.55, [(cone(), -27.4, -6), (cone(), -27.4, -19.5), (spools(), -29.4, -18.2),
                                 (sand(.9, .45, .9), -29.2, -7.3)]),
    "boat_market": (True, 1.55, [(cone(), -13.2, 38.4), (cone(), -3.6, 38.4), (cone(), -3.6, 30), (bags(), -5.3, 35.8, 15),
                                 (spools(), -5.6, 32.4), (sand(), -11, 35.6), (beams(), -11.3, 32.2, 90), (rut(), -7.6, 34.4)]),
    "boat_fuel": (False, 1.55, [(cone(), 23.6, 53.1), (cone(), 28.4, 53.1), (cone(), 33.6, 58.8), (spools(), 31, 57.6, 20),
                                (beams(), 21.8, 57.2, 90), (bags(), 32.4, 54.4, -10)]),
    "coffee_shop": (False, 1.2, [(cone(), 17.75, -67.8), (cone(), 24.6, -67.8), (bags(), 18.55, -68.45), (spools(), 24.25, -68.5, 90),
                                 (beams(), 21.45, -68.75, 90)]),
    "bakery": (False, 1.2, [(cone(), -28.9, -72), (cone(), -22.05, -72), (bags(), -28.1, -72.65), (spools(), -22.4, -72.7, 90),
                            (beams(), -25.2, -72.95, 90)]),
    "clothing_store": (False, 1.2, [(cone(), -14.9, -67.8), (cone(), -8.05, -67.8), (bags(), -14.1, -68.45),
                                    (spools(), -8.4, -68.5, 90), (beams(), -11.2, -68.75, 90)]),
}


def billboard(m, sign, bottom, ground):
    wide = sign["width"]
    high, (x, y), (to_x, to_y) = wide * 666 / 1024, sign["at"], sign["faces"]
    top = bottom + high
    leg = (box(.16, .16, top - .1, STEEL, 0) + box(.5, .5, .12, "#BDBAB2", .02)).at(.36 * wide, -.13)
    lamp = (box(.06, .62, .06, STEEL, 0).at(y=.275, z=.05) + box(.34, .24, .08, STEEL, .02).at(y=.55, z=.1)
            + box(.28, .18, .02, "lamp", 0).at(y=.55, z=.08)).at(.3 * wide, 0, top + .02)
    bulb = flat(circle(.035, 5), "lamp").upright().at(y=.05 + LIFT)
    across, up = round(wide / .4), round(high / .4)
    bulbs = (bulb.row(across + 1, x=(wide + .09) / across).row(2, z=high + .09).at(-wide / 2 - .045, 0, bottom - .045)
             + bulb.row(up - 1, z=high / up).row(2, x=wide + .09).at(-wide / 2 - .045, 0, bottom + high / up))
    frame = box(wide + .18, .1, high + .18, STEEL, 0).at(z=bottom - .09)
    board = m.node("Billboard", (leg + lamp).both_sides() + frame + bulbs + gull().size(1.3).turn(z=70).at(-.08 * wide, 0, top + .09),
                   at=(x, y, ground), turn=-degrees(atan2(to_x - x, to_y - y)))
    board.node("Face", at=(0, .06, bottom + high / 2), size=(wide, 1, high))
    board.mark("Light", at=(0, 1.6, top))
    board.solid(wide + .16, .3, top + .08, at=(0, -.04, 0))


def lot(name):
    item, (is_dug, bottom, things) = plan.ITEMS[f"lot-{name}"], SITES[name]
    (west, east), (south, north) = item["x"], item["z"]
    edge, raised = item.get("raised", (west - 1, item["y"]))
    surface = lambda x: (raised if x < edge else item["y"]) + DIRT_DEPTH * is_dug
    m = Model(f"lot_{name}", stands=False, reach=.6)
    step = edge + .05       # the raised part covers the kerb
    for left, right in ((west - .25, step), (max(step, west - .25), east + .25)):
        if is_dug and right > left:
            size, middle, top = (right - left, north - south + .5), ((left + right) / 2, (south + north) / 2), surface(left)
            m.add(box(*size, top - item["y"] - LIFT, DIRT, 0).at(*middle, item["y"]), sheet(*size, DIRT, 1.5).at(*middle, top))
            m.floor(*size, top - item["y"], at=(*middle, item["y"]))
    corners = [Vector(corner) for corner in ((west, south), (east, south), (east, north), (west, north))]
    for start, end in zip(corners, corners[1:] + corners[:1]):
        count = ceil((end - start).length / POST_SPACING)
        for x, y in (start.lerp(end, i / count) for i in range(count)):
            m.add(post().at(x, y, surface(x)))
            m.mark(f"Post {len(m.nodes):02}", at=(x, y, surface(x)))
    for thing, x, y, *yaw in things:
        m.add(thing.turn(z=-sum(yaw)).at(x, y, surface(x)))
    sign = plan.ITEMS[f"lot-{name}-sign"]
    billboard(m, sign, bottom, surface(sign["at"][0]))
    # The barriers are only along the tape. So if a box is thrown over it, it falls to the ground, and the player can still reach it.
    width, depth, (x, y) = east - west, north - south, ((west + east) / 2, (south + north) / 2)
    for side in (-1, 1):
        m.barrier(WALL, depth, raised + 1.25, at=(x + side * (width - WALL) / 2, y, 0))
        m.barrier(width, WALL, raised + 1.25, at=(x, y + side * (depth - WALL) / 2, 0))
    return m


MODELS = {f"lot_{name}": lambda name=name: lot(name) for name in SITES}
