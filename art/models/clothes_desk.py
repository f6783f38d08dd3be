"""The clothing store's cash desk and fitting rooms: as bought, and with one, two and three stars."""

from math import cos

from clothes_house import name_board
from clothes_wear import *
from coffee_bar import till
from coffee_furniture import dust_sheet
from coffee_room import mark_spots
from palette import blend

FOLDER = "clothes"
DESK, LONG = (1.6, -11.6), 3.4
HUTS, HUT_ROW = (-.75, -2.25, -3.75), -13.75
# where guests stand, see mark_spots(): in front of the mirror and, with three stars, of the second fitting room
GUESTS = (-4.4, -9.9, 0, ((-3.55, -9.9, 90),)), (HUTS[1], HUT_ROW, 0, ((-1.85, -12.2, 170), (-2.7, -12.2, 190)))


def swell(length, high, shift):
    """A wave as an outline."""
    return [(-length / 2, 0), (length / 2, 0), *((length * (.5 - i / 32), high + .075 * cos(i * .784 + shift)) for i in range(33))]


def desk(stars):
    """The more stars, the higher is the sea in front of it."""
    count, body = round(LONG / .34), box(LONG, .8, 1.14, "wood" if stars == 1 else "wood_light", 0)
    if stars == 1:
        body += box(LONG / count - .04, .06, 1.1, "wood_light", 0).row(count, x=LONG / count).at(LONG * (.5 / count - .5), .4)
    sea = ((.26, SAND), (.5, "aqua"), (.74, "teal"), (.98, "teal_shade"))[:2 * stars - 2]
    waves = together(slab(swell(LONG, high, i * 1.6), .05, tone, 0, side="white").at(z=.6 - .05 * i) for i, (high, tone) in enumerate(sea))
    return body + waves.upright() + box(LONG + .14, 1.16, .11, "white", .04).at(y=.08, z=1.14)


def hut(colour, drawn=.5, light="white", knob="gold"):
    """A fitting room that looks like a beach hut. drawn: how far its curtain is closed."""
    strips = Shape()
    for i in range(7):
        x = .2 * i - .6
        bottom, top = (0 if i in (0, 6) else 2.3), 3.05 - abs(x) * .62
        strips += box(.2, .08, top - bottom, (colour, light)[i % 2], 0).at(x, .62, bottom)
    roof = box(.98, 1.5, .08, light, 0).turn(y=32).at(.38, 0, 2.87).both_sides()
    inside = box(.06, 1.3, 2.66, light, 0).at(.68).both_sides() + sheet(1.3, 2.6, blend(colour, light, .6), .65).upright().at(y=-.6, z=1.3)
    folds = [(.5 - drawn * i / 9, .56 + .05 * (i % 2)) for i in range(10)]
    curtain = loft([[(x, y, z) for x, y in folds] for z in (.08, 2.2)], colour, (False, False), closed=False).two_sided()
    return strips + roof + inside + curtain + rod((-.5, .58, 2.24), (.5, .58, 2.24), .025, knob) + ball(.07, knob, 0).at(0, .68, 3.18)


def mirror(rim):
    gleam = flat([(-.3, .5), (-.14, .5), (.3, 1.5), (.14, 1.5)], "white")
    return (slab(arch(1.2, 2.5), .06, rim, .01)
            + layered(flat(arch(1.04, 2.34), "#BFE8EE").at(y=.08), gleam + gleam.size(.4, 1, 1).at(.26)).at(z=.065)).upright()


def hanging_sign(*colours, tilt=0):
    cords = rod((1.1, 0, .2), (1.1, 0, HIGH - 3.5), .014, "ink", 3).both_sides()
    return (name_board(*colours).size(.62).turn(y=tilt) + cords).at(z=3.5)


def fitting_rooms(stars):
    looks = (("teal", .95), ("coral", .4), ("gold", .95)) if stars > 1 else (("wood_light", .5),)
    return together(hut(*each).at(HUTS[i], HUT_ROW) for i, each in enumerate(looks[:stars]))


def counter(stars):
    shape = desk(stars) + till(stars).at(.3, 0, COUNTER) + hanging_sign()
    if stars > 1:
        shape += beach_bag("coral").row(stars - 1, x=.5).at(-1.2, 0, COUNTER)
    if stars > 2:
        shape += plush_gull().turn(z=20).row(2, x=.42).at(.95, 0, COUNTER)
    m = solids(look(f"desk_{stars}", desk=shape.at(*DESK), huts=fitting_rooms(stars),
                    mirror=west(mirror("gold" if stars > 1 else "wood").at(y=.09), -9.9, .1)), stars)
    mark_spots(m, *GUESTS[:1 + stars // 3])
    return m


def desk_as_bought():
    planks = together(box(.31, .05, 1.12, ("#6F8E94", "#7F9A9E")[i % 2], 0).turn(y=9 * (i == 6)).at(.34 * i - 1.53, .42)
                      for i in range(10) if i not in (3, 7))
    body = box(LONG, .8, 1.14, "#5B4A52", 0) + planks + box(LONG + .14, 1.1, .1, "#B5B2B8", .02).turn(y=1.5).at(y=.06, z=1.14)
    old = lambda colour, drawn, tilt=0: hut(colour, drawn, "#B5B2B8", "#746A74").turn(y=tilt)
    nailed = box(1.5, .05, .2, "wood_light", 0).turn(y=14).at(y=.7, z=1.5) + box(1.5, .05, .2, "card_shade", 0).turn(y=-17).at(y=.74, z=1.1)
    body += crab().turn(z=20).at(.7, 0, COUNTER + .02) + dust_sheet(1.1, 1.1, COUNTER + .01, .7).at(-.9)
    huts = (old("#8AA3A6", .3, 3).at(HUTS[0], HUT_ROW) + (old("#B08C88", .95) + nailed).at(HUTS[1], HUT_ROW)
            + old("#B5A888", .2, -4).at(HUTS[2], HUT_ROW))
    sign = hanging_sign("#6E7480", "#857C84", "#857C84", "#C9C2B0", tilt=-13)
    return solids(look("desk_0", desk=(body + sign).at(*DESK), huts=huts), 3)


def solids(m, huts):
    m.solid(LONG, 1.05, COUNTER, (*DESK, 0))
    m.solid(1.5 * huts, 1.4, 2.6, (-.75 * huts, HUT_ROW, 0))
    return m


def card(stars):
    """The fitting rooms on a floor of their own, for the picture on the upgrade card."""
    return Model("fitting_rooms", fitting_rooms(stars) + box(1.5 * stars, 1.5, .1, "wood", 0).at(-.75 * stars, HUT_ROW, -.1))


MODELS = {"desk_0": desk_as_bought} | {f"desk_{stars}": lambda stars=stars: counter(stars) for stars in (1, 2, 3)}
PICTURED = {f"Desk{stars}": lambda stars=stars: card(stars) for stars in (1, 2, 3)}
