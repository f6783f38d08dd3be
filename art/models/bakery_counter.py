"""The bakery's counter with its cakes: as bought, and with one, two and three stars. The guests are at +y."""

from functools import partial

from bakery import *
from coffee_bar import cake, cupcake, till
from coffee_furniture import dust_sheet

FOLDER = "bakery"
LENGTH, CENTRE = EAST_END - WEST_END, (EAST_END + WEST_END) / 2
CASE = 2.3                          # width of the glass case
CAKES = EAST_END - CASE / 2 - .1    # x of its middle


def counter_front(stars, length=LENGTH):
    count = round(length / .95)
    along = lambda make: together(make(i % 2).at(length * ((i + .5) / count - .5), .4) for i in range(count))
    panel = lambda colour, rim: (slab(arch(.82, .86), .05, rim, 0) + flat(arch(.7, .78), colour).at(y=.02, z=.055)).upright().at(z=.2)
    body, foot, top = (("wood_shade", "wood_shade", "wood_light"), (DEEP_BLUE, "wood", "white"), (DEEP_BLUE, "gold", "white"))[stars - 1]
    ear = lambda colour: wheat(colour).size(.9).upright().at(y=.065, z=.6)
    facing = along((lambda odd: box(.86, .06, .9, ("wood", "wood_light")[odd], 0).at(z=.18), lambda odd: panel(BLUE, "#8FB6E2"),
                    lambda odd: panel((BLUE, ROSE)[odd], "gold") + ear(("gold", "white")[odd]))[stars - 1])
    doors = box(.8, .04, .84, ("wood", BLUE, BLUE)[stars - 1], 0) + ball(.035, "gold", 0).at(.28, -.04, .62)
    facing += doors.row(count, x=length / count).at(length * (.5 / count - .5), -.41, .18)
    return (box(length, .8, 1.14, body, 0) + facing + box(length + .04, .98, .14, foot, .02)
            + box(length + .1, 1.12, .11, top, .04).at(z=1.14))


def glass_case(frame, high=.46):
    posts = rod((CASE / 2, .42, 0), (CASE / 2, .42, high), .022, frame) + rod((CASE / 2, .42, high), (CASE / 2, -.42, high), .022, frame)
    return (box(CASE, .9, .05, frame, 0) + posts.both_sides() + rod((-CASE / 2, .42, high), (CASE / 2, .42, high), .022, frame)
            + flat(rect(CASE, high), "glass").upright().at(y=.42, z=high / 2) + box(CASE + .05, .5, .03, "white", 0).at(y=-.2, z=high))


def stand(colour, make, radius=.3, height=.12):
    return lathe([(.16, 0), (.04, .05), (.04, height - .04), (radius, height), (0, height)], colour, 12) + make.at(z=height)


def wedding_cake():
    pearl = baked([(.036, 0), (0, .055)], "white", 4)
    tier = lambda radius, icing: (baked([(radius, 0), (radius, .2), (radius * .94, .23), (0, .235)], icing, 14)
                                  + together(pearl.at(radius).turn(z=30 * i) for i in range(12)))
    cherry = ball(.05, "red", 0) + ball(.035, "red", 0).at(.09, 0, -.03).ring(4)
    return tier(.34, "pink") + tier(.25, "white").at(z=.23) + tier(.16, "pink").at(z=.46) + cherry.at(z=.73)


def macarons():
    """A tower of small round biscuits."""
    one = lambda colour: baked([(.052, 0), (.052, .02), (.052, .036), (0, .066)], [colour, "white", colour], 6)
    colours = "pink", "mint", "gold", "lilac", "sky"
    return together(one(colours[(i + k) % 5]).at(.15 - .045 * k, 0, .06 * k).turn(z=360 * i / (7 - 2 * k) + 20 * k)
                    for k in range(4) for i in range(7 - 2 * k))


def tart(fruit):
    """A small cake with berries."""
    return (lathe([(.085, 0), (.115, .06), (.09, .065), (0, .05)], [BAKED, GOLDEN, CRUMB], 8)
            + ball(.045, fruit, 0).at(.045, 0, .08).ring(3))


def tray(make, colour="gold"):
    return box(.9, .44, .03, colour, .01) + make().row(4, x=.2).row(2, y=.2).at(-.3, -.1, .03)


def baking_gull():
    """The gull that lived here before the renovation, in gold and with a baker's hat."""
    hat = lathe([(.065, 0), (.065, .08), (.1, .12), (.08, .18), (0, .2)], "white", 8)
    return gull().tint("gold") + hat.turn(x=-8).at(0, .16, .53)


def counter(stars):
    on_top = lambda shape, x, y=0.0, z=0.0: shape.at(x, BAR + y, COUNTER + z)
    pieces = dict(front=counter_front(stars).at(CENTRE, BAR), till=on_top(till(stars), 1.22))
    if stars == 1:
        pieces["buns"] = on_top(tray(bun, "wood").row(2, x=1.1), 2.4)
    if stars > 1:
        cupcakes = together(cupcake(c).at(.31 * i) for i, c in enumerate(("white", "pink", "mint", "gold", "lilac", "white", "pink")))
        tarts = together(tart(c).at(.31 * i) for i, c in enumerate(("red", "gold", "plum", "red", "orange", "plum", "red")))
        pieces |= dict(case=on_top(glass_case(("white", "gold")[stars - 2]), CAKES), croissants=on_top(tray(croissant).turn(z=-4), .42, .1),
                       cakes=on_top((cupcakes.at(y=.22) + tarts.at(y=-.09)).size(1.1), CAKES - 1.02, 0, .05))
    if stars > 2:
        pieces |= dict(wedding_cake=on_top(stand("gold", wedding_cake(), .4).at(.62) + stand("white", cake("brown", "mint"))
                                           + stand("gold", macarons(), .26).at(-.65), CAKES, -.2, .49),
                       gull=on_top(baking_gull().size(1.1).turn(z=20), -1.2))
    return with_solid(look(f"counter_{stars}", **pieces))


def with_solid(m):
    m.solid(LENGTH + .1, 1.05, COUNTER, (CENTRE, BAR, 0))
    return m


def short_counter(stars):
    """For the picture on the upgrade card."""
    top = (till(1), stand("gold", cake("brown", "mint")), stand("gold", wedding_cake(), .4))[stars - 1]
    return Model("counter", counter_front(stars, 1.9) + top.at(z=COUNTER))


def counter_as_bought():
    planks = together(box(.43, .05, 1.12, ("#7C8FAE", "#8C9DB8")[i % 2], 0).turn(y=9 * (i == 4)).at(LENGTH * ((i + .5) / 13 - .5), .43)
                      for i in range(13) if i not in (3, 9, 10))
    front = (box(LENGTH, .8, 1.14, "#5B4A52", 0) + planks + box(LENGTH + .1, 1.05, .1, "#B5B2B8", .02).at(z=1.14)
             + dust_sheet(1.9, 1.1, COUNTER + .3, .8).at(x=1.7))
    return with_solid(look("counter_0", front=front.at(CENTRE, BAR), gull=gull().size(1.4).turn(z=150).at(-1.0, BAR, COUNTER),
                           loaf=loaf().tint("#8FA07C").at(-.2, BAR + .1, COUNTER)))


MODELS = {"counter_0": counter_as_bought} | {f"counter_{stars}": partial(counter, stars) for stars in (1, 2, 3)}
PICTURED = {f"Counter{stars}": partial(short_counter, stars) for stars in (1, 2, 3)}
