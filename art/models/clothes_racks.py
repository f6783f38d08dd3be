"""The clothing store's racks: as bought, and with one, two and three stars."""

from carton import carton
from clothes_wear import *
from coffee_furniture import bricks, dust_sheet
from coffee_room import mark_spots
from market_dressing import toy_boat, toy_lighthouse

FOLDER = "clothes"
ALCOVES = -3.5, -6.1, -8.7, -11.3
# where guests stand, see mark_spots(): at the table with shirts, and with more stars in front of two alcoves
GUESTS = ((2.05, -3.8, 1.32, ((1.2, -3.35, -90), (1.2, -4.25, -90), (2.05, -2.4, 180))),
          (4.2, ALCOVES[2] - .4, 1.4, ((3.4, -8.7, -90), (3.4, -9.6, -90))), (4.2, ALCOVES[0], 1.4, ((3.4, -3.0, -90), (3.4, -3.9, -90))))
PRINTS = "flowers", "", "dots", "", "stripes", "", "sun"


def alcove(inside="#FFF6E0", rim="gold"):
    outline = arch(2.2, 3.55, 10)
    # Several rings of faces keep the shade of the clothes soft.
    recess = loft([[(x * far, 1.6 + (y - 1.6) * far, .01) for x, y in outline] for far in (1, .85, .65, .45, .25)], inside, (False, True))
    return (recess.upright() + tube([(x, .03, z) for x, z in outline[1:] + outline[:1]], .08, rim, 4)).at(z=.1)


def clothes(kinds, first, count=11, colours=RAINBOW):
    """Clothes in the order of the rainbow."""
    return [(kinds[i % len(kinds)], colours[(first + i) % len(colours)], PRINTS[(i + first) % 7]) for i in range(count)]


def filled(number, stars):
    """What hangs in an alcove. With three stars, there are also hats, bags and sandals."""
    metal, many = ("white", "gold")[stars - 2], (8, 11)[stars - 2]
    bracket = rod((.95, 0, 2.28), (.95, .34, 2.28), .025, metal).both_sides()
    if number % 2:
        hanging = rail(1.95, clothes((SHIRT, SHIRT, TOP), 3 * number, many), metal).at(y=.34, z=2.24)
        hanging += rail(1.95, clothes((SHIRT, TOP, SHIRT), 3 * number + 5, many), metal).at(y=.34, z=1.22) + bracket.at(z=-1.02)
    else:
        hanging = rail(1.95, clothes((DRESS, TOP, DRESS), 3 * number, many), metal).at(y=.34, z=2.24)
    if stars > 2:
        hanging += box(2.1, .42, .06, "wood_light", 0).at(y=.21, z=2.55)
        hanging += together((straw_hat(c).turn(x=-14) if i % 2 == number % 2 else beach_bag(c)).at(.62 * i - .62, .22, 2.61)
                            for i, c in enumerate((("coral", "teal", "gold"), ("pink", "gold", "teal"))[number % 2]))
        if number % 2 == 0:
            hanging += together(flip_flops(c).at(.42 * i - .63, .36, .02) for i, c in enumerate(("coral", "teal", "gold", "pink")))
    return hanging + bracket


def shirt_table(stars):
    top = box(1.9, 1.0, .07, "white" if stars > 1 else "wood_light", .02).at(z=.92) + box(1.7, .8, .05, "wood_light", 0).at(z=.3)
    legs = box(.09, .09, .92, "wood", 0).at(.84, .4).both_sides()
    tones = ("coral", "white", "coral"), ("aqua", "teal", "aqua", "white"), ("gold", "white", "gold"), ("pink", "white")
    piles = together(folded(c).at(.46 * i - .69, .2, .99) for i, c in enumerate(tones))
    if stars > 1:
        piles += together(folded(c[::-1]).at(.46 * i - .69, -.2, .99) for i, c in enumerate(tones[::-1]))
    if stars > 2:
        piles += together(folded(c).at(.46 * i - .69, 0, .35) for i, c in enumerate(tones[1:] + tones[:1])) + plush_gull().turn(z=-60).at(-.69, .2, 1.22)
    return top + legs + legs.at(y=-.8) + piles


def souvenirs(stars):
    """One or two wall shelves."""
    beacon = toy_lighthouse().tint("gold", lambda centre, normal: .45 < centre.z < .54)
    things = beacon, toy_boat(), plush_gull(), beacon
    board = box(2.7, .36, .06, "wood", 0).at(y=.18, z=-.06)
    row = lambda first: together(things[(first + i) % 4].at(.62 * i - .93, .18) for i in range(4))
    return board + row(0) + ((board + row(2)).at(z=.85) if stars > 2 else Shape())


def racks(stars):
    pieces = dict(shirts=shirt_table(stars).turn(z=90).at(2.05, -3.8))
    if stars == 1:
        plain = "white", "aqua", "white", "coral"
        pieces |= {f"rail_{i}": east(stand_rail(2.0, clothes((kind,), 1, 7, plain), metal="wood").at(y=.5), y)
                   for i, (kind, y) in enumerate(((SHIRT, -5.2), (DRESS, -8.0), (SHIRT, -10.8)))}
    else:
        pieces |= {f"alcove_{i}": east(alcove("#FFF6E0", ("white", "gold")[stars - 2]) + filled(i, stars), y) for i, y in enumerate(ALCOVES)}
        pieces["souvenirs"] = west(souvenirs(stars), -3.6, 1.75)
    m = solids(look(f"racks_{stars}", **pieces))
    mark_spots(m, *GUESTS[:stars])
    return m


def racks_as_bought():
    box_ = carton().root.shape
    bare = [(None, "white")] * 5 + [(TOP, "#B98A8E", "stripes", DUST)] + [(None, "white")] * 3
    old = stand_rail(2.0, bare, metal="#857C84")
    worn = together(folded(("#A89E9C", "#8FA3A6", "#B9A0A0")[:3 - i % 2]).turn(z=25 * i).at(.5 * i - .6, .1 * (i % 2), .99) for i in range(3))
    alcoves = together(east(alcove("#A9A79E", "#746A74"), y) for y in ALCOVES)
    alcoves += east(bricks(.7, 2).at(y=.03), ALCOVES[0], 2.3) + east(bricks(.55, 5).at(y=.03), ALCOVES[2], 1.9)
    alcoves += east(box(2.1, .42, .06, "#857C84", 0).turn(y=16).at(y=.21, z=2.4), ALCOVES[0])
    table = box(1.9, 1.0, .07, "#A89E9C", .02).at(z=.92) + box(.09, .09, .92, "#746A74", 0).at(.84, .4).both_sides().row(2, y=-.8) + worn
    junk = old.turn(x=-84, z=62).at(3.3, -9.4, .35) + dust_sheet(1.1, .8, 1.7, 1.6).at(3.9, -13.7)
    junk += box_.at(3.6, -11.6) + box_.turn(z=25).at(3.5, -11.5, .42) + box_.turn(z=70).at(3.3, -12.6)
    return solids(look("racks_0", alcoves=alcoves, rail=east(old.at(y=.5).turn(y=-5), ALCOVES[1]), shirts=table.turn(z=90).at(2.05, -3.8),
                       junk=junk))


def solids(m):
    m.solid(.7, 10.4, 2, (HALF - .35, -7.4, 0))
    m.solid(1.0, 1.9, 1, (2.05, -3.8, 0))
    return m


def short_rail(stars):
    """For the picture on the upgrade card."""
    colours, metal = (("white", "aqua", "white", "coral"), "wood") if stars == 1 else (RAINBOW, ("white", "gold")[stars - 2])
    hats = together(straw_hat(c).at(.5 * x, 0, 2.04) for x, c in ((-1, "coral"), (1, "teal"))) if stars > 2 else Shape()
    return Model("racks", stand_rail(1.6, clothes((SHIRT, (SHIRT, DRESS)[stars > 1]), 1, 4 + 2 * stars, colours), metal=metal) + hats)


MODELS = {"racks_0": racks_as_bought} | {f"racks_{stars}": lambda stars=stars: racks(stars) for stars in (1, 2, 3)}
PICTURED = {f"Racks{stars}": lambda stars=stars: short_rail(stars) for stars in (1, 2, 3)}
