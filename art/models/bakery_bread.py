"""The bakery's bread wall: as bought, and with one, two and three stars. It is made along x with the guests at +y, and then turned
to stand on the east side."""

from functools import partial

from bakery import *
from building import awning
from coffee_furniture import cobweb
from lettering import text

FOLDER = "bakery"
BAY, BOARDS = 1.85, (.5, 1.08, 1.66)        # width of a cupboard, heights of its shelves
ISLAND = 1.75, -4.5                         # the round table in the middle of the room
LOOKS = ("wood", "cream", "wood_light"), ("white", "#BFD8F0", "white"), ("wood", "#FFE9C6", "gold")      # frame, inside, rim


def in_wall(shape):
    return east(shape, BREAD)


def tilted(shape, x, z):
    """Boards lean towards the guests, so that they see all the bread on them."""
    return shape.turn(x=-12).at(x, .37, z)


def board(colour):
    return box(BAY - .06, .62, .05, colour, 0) + box(BAY - .06, .04, .12, colour, 0).at(y=.31)


def cupboard(frame, inside, rim):
    """A tall cupboard with a round top and ears of wheat."""
    outline = arch(BAY - .1, 2.75, 8)
    # Two rings of faces keep the shade of the rim out of the middle.
    back_ = loft([[(x, y, 0) for x, y in outline], [(x * .8, .3 + y * .84, 0) for x, y in outline]], inside, (False, True)).upright()
    ears = together(wheat(rim).size(.95).turn(z=a).at(-a / 170, -abs(a) / 500) for a in (-32, 0, 32)).upright()
    edge = tube([(x, .08, z + .1) for x, z in outline[1:] + outline[:1]], .07, rim, 4)
    side = box(.07, .66, 1.95, frame, 0).at(BAY / 2 - .03, .35).both_sides()
    return (back_.at(y=.03, z=.1) + ears.at(y=.045, z=2.42) + edge + side + box(BAY, .7, .3, frame, 0).at(y=.36)
            + together(tilted(board("wood_light"), 0, z) for z in BOARDS))


def rack():
    """The simple shelf of the first star."""
    posts = box(.08, .6, 1.9, "wood_shade", 0).at(BAY / 2 - .04, .33).both_sides()
    return posts + together(tilted(board("wood"), 0, z) for z in BOARDS)


def line_up(make, count, step):
    return together(make().turn(z=90).at(step * (i - (count - 1) / 2)) for i in range(count))


LONG, TIN, ROUND = partial(line_up, long_loaf, 4, .21), partial(line_up, tin_loaf, 4, .21), partial(line_up, loaf, 2, .4)
LOAVES, BUNS, CROISSANTS = partial(filled, loaf, 4), partial(filled, bun, 8, "white"), partial(filled, croissant, 6, ROSE)
# left and right half of each board, from the bottom up
GOODS = (((LOAVES, BUNS), (TIN, LONG), (CROISSANTS, LOAVES)), ((LONG, CROISSANTS), (BUNS, ROUND), (ROUND, TIN)),
         ((CROISSANTS, LOAVES), (TIN, BUNS), (ROUND, LONG)))


def goods(bay, k, both=True):
    left, right = GOODS[bay][k]
    return tilted(left().at(-.43, z=.05), 0, BOARDS[k]) + (tilted(right().at(.43, z=.05), 0, BOARDS[k]) if both else Shape())


def baguettes():
    """A basket for long bread that stands upright."""
    sticks = together(baguette().turn(y=90 + 7 * (i % 3 - 1), x=5 * (i % 2)).at(.11 * cos(2.4 * i), .11 * sin(2.4 * i), .62 + .04 * (i % 3))
                      for i in range(6))
    return lathe([(.19, 0), (.23, .25), (.26, .5), (.27, .54), (.2, .5)], ["card", "wood", "wood", "wood"], 8) + sticks


def island():
    """A round table with baskets, and with pretzels on top."""
    top = lathe([(.75, 0), (.75, .08), (.7, .1), (.7, .68), (.95, .72), (.95, .78), (0, .78)],
                ["gold", "gold", BLUE, "gold", "white", "white"], 16)
    stand = lathe([(.12, .78), (.08, 1.06), (.36, 1.09), (.36, 1.12), (0, 1.12)], ["gold", "gold", "white", "white"], 12)
    baskets = filled(bun, 6, "white", .52), loaf().size(1.1), filled(croissant, 5, ROSE, .52)
    ears = together(wheat().size(.75).upright().around(.705).at(z=.36).turn(z=60 * i + 30) for i in range(6))
    return (top + stand + ears + together(each.at(.66, 0, .78).turn(z=60 * i) for i, each in enumerate(baskets * 2))
            + together(pretzel(sides=5).size(.34).turn(x=66).at(y=.17).turn(z=90 * i).at(z=1.26) for i in range(4)))


def rug():
    return layered(flat(circle(1.42, 24), BLUE), flat(circle(1.3, 24), "cream"), flat(circle(1.2, 24), "#8FB6E2")).at(*ISLAND, .008)


def sign():
    letters = text("FRESH BREAD", .27, "white")
    plate = lambda more: rect(letters.width() + more, more, .4 * more, 2)
    return (slab(plate(.5), .06, "gold", .01) + flat(plate(.4), DEEP_BLUE).at(z=.065) + letters.at(z=.075)).upright()


def emblem():
    return (slab(circle(.3, 16), .06, "gold", 0) + flat(circle(.25, 16), "cream").at(z=.065)
            + pretzel(sides=4).size(.36, .36, .15).at(z=.07)).upright()


def bread(stars):
    bays = 2 if stars == 1 else 3
    places = [BAY * (i - (bays - 1) / 2) for i in range(bays)]
    pieces = dict(shelves=in_wall(together((cupboard(*LOOKS[stars - 1]) if stars > 1 else rack()).at(x) for x in places)))
    pieces |= {f"bread_{i}": in_wall(together(goods(i, k, stars > 1) for k in range(3) if stars > 1 or (i + k) % 2 == 0).at(x))
               for i, x in enumerate(places)}
    if stars > 1:
        pieces["shelves"] += in_wall(baguettes().at(3.12, .42))
    if stars > 2:
        pieces["shelves"] += in_wall(baguettes().at(-3.12, .42))
        pieces |= dict(island=island().at(*ISLAND) + rug(),
                       awning=in_wall(awning(3 * BAY + .1, .85, .25, ("coral", "white"), .36).at(z=3.16)
                                      + sign().at(-.95, .04, 3.55) + emblem().at(1.55, .04, 3.55)))
    m = look(f"bread_{stars}", **pieces)
    m.solid(.75, bays * BAY, 2, (HALF - .37, BREAD, 0))
    if stars > 2:
        m.solid(1.7, 1.7, 1.2, (*ISLAND, 0))
    return m


def bread_as_bought():
    old, mould = ("#857C84", "#9A9098"), "#93A283"
    planks = together(box(1.8, .5, .05, old[1], 0).turn(y=tilt, x=-8).at(x, .33, z)
                      for x, z, tilt in ((-1.5, .6, 0), (-1.5, 1.25, 14), (.5, 1.3, 0), (.4, .35, -20)))
    posts = together(box(.09, .56, 2.0, old[0], 0).turn(y=tilt).at(x, .32) for x, tilt in ((-2.45, 0), (-.52, 0), (1.45, 5)))
    forgotten = together(make().tint(mould).at(x, .35, z) for make, x, z in ((loaf, -1.9, .66), (tin_loaf, -1.2, .66), (loaf, .3, 1.36)))
    fallen = basket(.62, .46, tones=old[::-1]).turn(x=75).at(1.9, .9, .25) + baguette().tint(mould).turn(z=30).at(1.5, 1.4)
    m = look("bread_0", shelves=in_wall(planks + posts), bread=in_wall(forgotten + fallen), cobwebs=in_wall(cobweb(.8).at(-.58, .3, 1.9)))
    m.solid(.75, 4.2, 2, (HALF - .37, BREAD, 0))
    return m


def one_cupboard(stars):
    """For the picture on the upgrade card."""
    return Model("bread", (cupboard(*LOOKS[stars - 1]) if stars > 1 else rack()) + together(goods(0, k, stars > 1) for k in range(3)))


MODELS = {"bread_0": bread_as_bought} | {f"bread_{stars}": partial(bread, stars) for stars in (1, 2, 3)}
PICTURED = {f"Bread{stars}": partial(one_cupboard, stars) for stars in (1, 2, 3)}
