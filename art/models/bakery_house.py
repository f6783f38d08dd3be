"""The outside of the bakery: the house, which never changes, and its front, which changes with the room."""

from bakery import *
from building import awning, wall, window
from coffee_furniture import bricks
from coffee_house import outside, shop_house
from lettering import text
from plants import blossom
from town import pane

FOLDER = "bakery"
NAME = "BUNDALOU"
MIDDLES = [(a + b) / 2 for a, b, *_ in WINDOWS]
CART, STREET_MENU = (-3.75, 1.5), (-2.25, 1.7)


def front(stars, inside):
    """The wall towards the street."""
    low, high, trim = ((DAMP, PLASTER, "#857C84"), ("#9CC0E4", "cream", "white"), (BLUE, "#FFC9B8", "white"),
                       (BLUE, "#FFC9B8", "gold"))[stars]
    edge = "white" if stars else trim
    shape = wall(WIDE, HIGH + .1, [(*DOOR, 0, DOOR_HEAD), *WINDOWS], low, inside, step=.8)
    shape += wall(WIDE, EAVES - HIGH - .1, (), high, high, step=.8).at(z=HIGH + .1)
    for (left, right, sill, head), middle in zip(WINDOWS, MIDDLES):
        shape += window(right - left, head - sill, 2, trim).at(x=middle, z=sill)
        if stars:
            shape += box(.9, .07, .44, DEEP_BLUE if stars > 1 else "white", .02).row(2, x=1.02).at(middle - .51, .02, .2)
    shape += (box(.14, .4, DOOR_HEAD, trim, 0).at(x=.91).both_sides() + box(1.98, .4, .14, trim, 0).at(z=DOOR_HEAD - .01)).at(y=-.15)
    shape += box(WIDE + .1, .24, .16, edge, 0).at(y=.08, z=HIGH + .1) + box(WIDE + .3, .6, .3, edge, .05).at(y=-.1, z=EAVES - .1)
    shape += box(.36, .14, HIGH + .1, trim, 0).at(WIDE / 2 - .18, .06).both_sides()
    if stars == 0:
        plank = lambda tilt, x, z: box(2.4, .05, .26, "#A08C7C", 0).turn(y=tilt).at(x, .06, z)
        shape += plank(9, MIDDLES[1], 2.2) + plank(-8, MIDDLES[1], 1.3) + plank(14, MIDDLES[0], 1.7)
        shape += bricks(.4, 3).at(1.6, .01, 5.4) + bricks(.4, 5).at(-3.5, .01, 5)
    return outside(shape)


def upstairs(stars):
    return outside(pane(1, 1.4, (None, "#9CC0E4", BLUE, BLUE)[stars]).row(3, x=3.1), -3.1, 4.9)


def name_board(colour=DEEP_BLUE, rim="gold", letters="sign_gold", small="lamp_white"):
    """The name in large letters, and below it what the shop is."""
    name, trade = text(NAME, .56, letters).at(y=.2), text("BAKERY", .3, small, spacing=1.25).at(y=-.36)
    ear = wheat(rim).turn(z=-90).at(1.02, -.36).both_sides()
    plate = lambda more, high: rect(4.1 + more, high, .3, 3)
    return (slab(plate(.16, 1.42), .1, rim, .02) + flat(plate(0, 1.26), colour).at(z=.11) + (name + trade + ear).at(z=.125)).upright()


def street_sign(stars):
    board = name_board() if stars else name_board("#6E7480", "#857C84", "#C9C2B0", "#AEB2B4").turn(y=3)
    return outside(board.size(.9).at(y=.24), z=3.87)


def awnings(colours=("coral", "white")):
    return outside(together(awning(2.35, 1.15, .4, colours).at(x) for x in MIDDLES), z=3.26)


def flower_boxes():
    blooms = together((ball(.15, "leaf", 0) + blossom(.14, colour).turn(x=-52).at(0, .11, .11 + .05 * (i % 2))).at(.26 * i - .52, 0, .26)
                      for i, colour in enumerate(("pink", "white", "coral", "white", "pink")))
    return outside((box(1.4, .3, .24, "white", .02) + blooms).at(y=.2).row(3, x=3.1), -3.1, 4.5)


def lantern():
    """A lamp on the wall next to the door."""
    return (rod((0, 0, .42), (0, .2, .42), .02, "gold") + lathe([(.07, 0), (.1, .26)], "lamp", 6).at(0, .2, .04)
            + lathe([(.05, 0), (.08, .04)], "gold", 6).at(y=.2) + lathe([(.13, .3), (.03, .42), (0, .45)], "gold", 6).at(y=.2))


def topiary():
    """A small round tree in a pot."""
    pot = lathe([(.2, 0), (.27, .4), (.3, .4), (.3, .48), (0, .46)], ["white"] * 4 + ["brown"], 8)
    crown = ball(.36, "leaf", 1).tint("leaf_light", lambda centre, normal: normal.z > .5)
    return pot + rod((0, 0, .4), (0, 0, 1.1), .035, "wood_shade") + crown.at(z=1.3)


def cart():
    """A barrow with baskets of bread."""
    spokes = together(rod((0, 0, 0), (.3, 0, 0), .02, "gold", 3).turn(z=60 * i) for i in range(6))
    wheel = (hoop(.34, .05, (DEEP_BLUE,), 14, 4) + spokes + disc(.07, .06, "gold", 6).at(z=-.03)).turn(x=90)
    scallops = flat(arc(.12, 180, 360, 4), "white").upright().row(8, x=.24).at(-.84, .405, .88)
    wood = rod((-.75, .3, 0), (-.75, .3, .6), .03, "wood") + rod((-.9, .32, .72), (-1.5, .32, .86), .03, "wood")
    goods = filled(loaf, 3, "white", .56).at(-.62) + filled(croissant, 5, ROSE, .56) + filled(bun, 6, "white", .56).at(.62)
    return (box(1.9, .8, .32, "coral", .03).at(z=.56) + box(2.0, .9, .06, "white", .02).at(z=.88) + scallops + wood + wood.at(y=-.62)
            + wheel.at(.5, .46, .39) + wheel.at(.5, -.46, .39) + goods.at(z=.94))


def street_menu():
    """A board on the pavement, which only has words towards the street."""
    board = (slab(rect(.78, 1.05, .08, 2), .05, "wood", 0) + flat(rect(.66, .93, .05, 1), "ink").at(z=.055)).upright()
    words = text("FRESH", .15, "sign_gold", fine=1).at(y=.28) + text("BREAD", .15, "lamp_white", fine=1).at(y=.06)
    place = lambda side: side.at(z=.56).turn(x=14).at(y=.28)
    return place(board + (words + pretzel(GOLDEN, sides=4).size(.4, .4, .1).at(y=-.25)).at(z=.065).upright()) + place(board).turn(z=180)


def plaque():
    """A round sign with a pretzel, where the rent sign hangs on the other side of the door."""
    face = flat(circle(.4, 18), "cream").at(z=.055) + pretzel(sides=4).size(.52, .52, .15).at(z=.07)
    return (slab(circle(.47, 18), .05, "gold", 0) + face).upright()


def roof_pretzel():
    """The bakery's emblem: a pretzel in front of the rising sun. It is large enough to be seen from across the road."""
    rays = together(box(.2, .14, .62, "sign_gold", 0).at(z=1.85).turn(y=a) for a in range(-72, 73, 24))
    salt = together(ball(.08, "white", 0).at(x, .26, z) for x, z in ((.95, 1.05), (1.36, .5), (1.22, -.35), (.62, -1.0), (.42, .5)))
    front_ = (pretzel("#DD9448", .1, 7, 3).size(2.8).upright() + salt.both_sides()).at(z=1.6)
    return (front_ + (slab(arc(1.6, 0, 180, 14), .1, "sign_gold", 0).upright() + rays).at(y=-.35, z=.5)).at(0, -.6, EAVES + .1)


def outdoors(stars):
    """All that stands and hangs in front of the house. It is one piece, because nobody sees it pop up from inside."""
    shape = street_sign(stars)
    if stars > 1:
        shape += outside((lantern().at(z=2.6) + topiary().at(y=.48)).at(PANEL).both_sides() + plaque().at(-PANEL, z=2.05))
        shape += awnings() + street_menu().turn(z=-12).at(*STREET_MENU)
    return shape + cart().at(*CART) + flower_boxes() + roof_pretzel() if stars > 2 else shape


def house():
    m = shop_house(DOOR)
    m.mark("Keeper", (1.22, BAR - 1.1, 0))
    m.mark("Kitchen", (OVEN[0], OVEN[1] + 2.75, 0), 180)
    return m


MODELS = {"house": house}
