"""The outside of the coffee shop: the house, which never changes, and its front, which changes with the room."""

from building import awning, wall, window
from coffee import *
from coffee_furniture import bricks, name_board
from plants import blossom
from props import *
from town import pane

FOLDER = "coffeeshop"
WIDE, WINDOW = 9.6, (.2, 4.1, .85, 2.9)
DOORWAY, SHOWN = sum(DOOR) / 2, (WINDOW[0] + WINDOW[1]) / 2


def outside(shape, x=0, z=0):
    return shape.at(x, STREET, z)


def front(stars, inside):
    low, high, trim = ((DAMP, PLASTER, "#857C84"), ("teal", "cream", "white"), (DEEP_TEAL, PEACH, "white"),
                       (DEEP_TEAL, PEACH, "gold"))[stars]
    shape = wall(WIDE, HIGH + .1, [(*DOOR, 0, DOOR_HEAD), WINDOW], low, inside, step=.8)
    shape += wall(WIDE, EAVES - HIGH - .1, (), high, high, step=.8).at(z=HIGH + .1)
    shape += window(WINDOW[1] - WINDOW[0], WINDOW[3] - WINDOW[2], 3, trim).at(x=SHOWN, z=WINDOW[2])
    shape += (box(.14, .4, DOOR_HEAD, trim, 0).at(x=.86).both_sides() + box(1.86, .4, .14, trim, 0).at(z=DOOR_HEAD - .01)).at(DOORWAY, -.15)
    shape += box(WIDE + .1, .24, .16, trim, 0).at(y=.08, z=HIGH + .1) + box(WIDE + .3, .6, .3, trim, .05).at(y=-.1, z=EAVES - .1)
    shape += box(.36, .14, HIGH + .1, trim, 0).at(WIDE / 2 - .18, .06).both_sides()
    if stars == 0:
        plank = lambda tilt, z: box(4.3, .05, .26, "#A08C7C", 0).turn(y=tilt).at(SHOWN, .06, z)
        shape += plank(9, 2.1) + plank(-7, 1.3) + bricks(.4, 3).at(1.5, .09, 5.2) + bricks(.35, 5).at(-.45, .01, .8)
    return outside(shape)


def upstairs(stars):
    return outside(pane(1, 1.4, "teal" if stars else DAMP).row(3, x=3.1), -3.1, 4.9)


def street_sign(stars):
    board = name_board() if stars else name_board("#6E7480", "#857C84", "#C9C2B0").turn(y=3.5)
    return outside(board.at(y=.03), z=3.78)


def awnings():
    stripes = "gold", "white"
    return outside(awning(4.3, 1.1, .3, stripes).at(SHOWN, .03) + awning(2.2, .8, .2, stripes).at(DOORWAY, .03), z=3.3)


def flower_boxes():
    blooms = together(ball(.15, "leaf", 0).at(.26 * i - .52, 0, .26) + blossom(.14, colour, eye).turn(x=-52).at(.26 * i - .52, .11, .37 + .05 * (i % 2))
                      for i, (colour, eye) in enumerate((("pink", "gold"), ("gold", "white"), ("coral", "gold"), ("white", "gold"), ("pink", "gold"))))
    one = (box(1.4, .3, .24, CLAY, .02) + blooms).at(y=.2)
    return outside(one.row(2, x=2).at(SHOWN - 1, 0, .5) + one.row(3, x=3.1).at(-3.1, 0, 4.5))


def roof_cup():
    """The coffee shop's emblem: the sun rises out of a cup. It is large enough to be seen from across the road."""
    rays = together(box(.16, .14, .5, "sign_gold", 0).at(z=.95).turn(y=a) for a in range(-66, 67, 22))
    bowl = lathe([(.5, .1), (.9, .5), (1.02, .85), (1.07, 1.1), (1.1, 1.45), (.98, 1.45), (0, 1.35)],
                 ["white", "white", "teal", "white", "white", "brown"], 16)
    bowl += tube([(-1 - x, 0, .85 + z) for x, z in arc(.42, -100, 100, 6)], .11, "white", 6)
    bowl += lathe([(.8, 0), (1.5, .2), (0, .1)], "white", 16)
    return (bowl + (ball(.75, "sign_gold", 2).size(1, .5, 1) + rays).at(z=1.55)).at(0, -1.6, EAVES + .1)


def leaf(width):
    """One half of the door."""
    frame = box(.09, .06, DOOR_HEAD, "wood", 0).at(x=width / 2 - .045).both_sides() + box(width, .05, .6, "wood", 0)
    return (frame + box(width, .05, .14, "wood", 0).at(z=DOOR_HEAD - .14) + box(width - .18, .1, .06, "gold", 0).at(z=1.25)
            + flat(rect(width - .16, 2.2), "glass").upright().at(z=1.7))


def shop_house(door=DOOR, planks=None):
    """A house for any shop: the walls, the door and the place in front of it. planks: what blocks the door until the player buys the shop."""
    deep, middle = STREET - BACK, (STREET + BACK) / 2 - .3
    width, doorway = door[1] - door[0], sum(door) / 2
    walls = box(.27, deep, EAVES, "cream_shade", 0).at(HALF + .165, middle).both_sides()
    walls += box(WIDE - .1, .27, EAVES, "cream_shade", 0).at(y=BACK - .2)
    walls += box(WIDE - .1, deep, EAVES - HIGH, "concrete", 0).at(y=middle - .01, z=HIGH + .05)
    m = Model("house", walls + box(width, .36, .02, "kerb", 0).at(doorway, -.5, -.012), stands=False, reach=0)
    for side, name in ((-1, "Door left"), (1, "Door right")):
        m.node(name, leaf(width / 2), (doorway + side * width / 4, -.5, 0))
    m.floor(WIDE, deep + .3, 1, (0, middle + .15, -1))
    m.solid(WIDE, .3, EAVES, (0, BACK - .15, 0))
    for side in (-1, 1):
        m.solid(.3, deep + .3, EAVES, (side * (HALF + .15), middle + .15, 0))
    for start, end in ((-HALF, door[0]), (door[1], HALF)):
        m.solid(end - start, .3, EAVES, ((start + end) / 2, STREET - .15, 0))
    m.node("Locked", planks).solid(width, .3, DOOR_HEAD, (doorway, STREET - .15, 0))
    m.mark("Gate", (doorway, 1.2, 0), 180)
    return m


def house():
    m = shop_house()
    m.mark("Keeper", (2.62, -8.3, 0), 90)
    m.mark("Kitchen", (3.15, NICHES[1], 0), -90)
    return m


MODELS = {"house": house}
