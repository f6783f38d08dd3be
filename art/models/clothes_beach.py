"""The beach in the middle of the clothing store, and the one in its shop window: as bought, and with one, two and three stars."""

from clothes_wear import *
from coffee_furniture import dust_sheet
from coffee_room import mark_spots

FOLDER = "clothes"
ISLAND, TOP = (1.05, -6.7), .4
SHOW, SILL = (2.12, -1.25), .42      # the shop window
# where guests stand, see mark_spots(): beside the island, behind it, and in front of the surfboards
GUESTS = ((*ISLAND, 0, ((-1.05, -6.2, -90), (-1.05, -7.1, -80))), (*ISLAND, 0, ((.55, -9.05, -12), (1.4, -9.1, 8))),
          (-4.3, -7.2, 1.4, ((-3.25, -6.34, 90), (-3.25, -7.12, 90))))


def on_island(shape, x=0, y=0, z=TOP):
    return shape.at(ISLAND[0] + x, ISLAND[1] + y, z)


def in_window(shape, x=0, y=0, z=SILL):
    return shape.at(SHOW[0] + x, SHOW[1] + y, z)


def island(stars):
    foot, band, edge, sand = (("#746A74", "#857C84", "#A08C7C", "#B5AA9C"), ("wood", "wood_light", "wood", SAND), ("wood", "aqua", "white", SAND),
                              ("gold", "aqua", "white", SAND))[stars]
    return lathe([(1.75, 0), (1.75, .07), (1.72, .1), (1.72, .28), (1.6, .33), (.9, .38), (0, TOP + .01)], [foot, foot, band, edge, sand, sand], 28)


def window_floor(stars):
    low, high = (("#857C84", "#A89E9C"), ("wood", "wood_light"), ("aqua", SAND), ("aqua", SAND))[stars]
    return box(4.1, 1.3, SILL - .06, low, 0) + box(4.14, 1.34, .06, high, 0).at(z=SILL - .06)


def girl(colour="coral", hat="teal"):
    return mannequin(("dress", colour, "white"), ("skirt", colour), "HandOnHip", .3, straw_hat(hat), waist=.86)


def boy(shirt="teal", clip="Wave"):
    return mannequin(("dots", shirt, "gold"), ("shorts", "gold"), clip, .45, glasses=True, build=1.02, waist=1)


def child():
    """A small mannequin with a swim ring."""
    ring = hoop(.34, .11, ("pink", "pink", "white"), 12, 6).at(z=1.1)
    return (mannequin(("vest", "aqua", "white"), ("shorts", "coral"), "ArmsFolded", .2, build=1, waist=1) + ring).size(.62)


def beach(stars):
    pieces = dict(girl=on_island(girl().turn(z=10), -.35, .35))
    isle = on_island(island(stars), z=0)
    window = in_window(window_floor(stars), z=0) + in_window(girl("gold", "coral").turn(z=-8), 1.2)
    if stars > 1:
        pieces["boy"] = on_island(boy().turn(z=-14), .7, .6)
        isle += on_island(beach_ball(), -.15, 1.25)
        window += in_window(boy("coral", "Idle").turn(z=12), -1.15) + in_window(deckchair().turn(z=-15), .05, .05)
    if stars > 2:
        boards = (("gold", "white", "coral"), ("teal", "white", "gold"), ("white", "coral", "aqua"), ("coral", "gold", "white"))
        pieces |= dict(parasol=on_island(parasol(radius=1.25).turn(x=6, y=9), .8, -.6), child=on_island(child().turn(z=-6), 1.25, .95),
                       boards=together(west(surfboard(a, b, c).size(1.08 + .05 * (i % 2)).turn(x=-4).at(y=.3), -6.2 - .78 * i, .05)
                                       for i, (a, b, c) in enumerate(boards)))
        isle += on_island(sandcastle().turn(z=20), .45, 1.3) + on_island(starfish(), -1.1, 1.0)
        window += in_window(parasol(("teal", "white"), .95, 2.5), .1, -.1) + in_window(beach_ball(.24), -.55, .35)
        window += in_window(surfboard("coral", "white", "gold"), -1.75, -.3) + in_window(surfboard("gold", "white", "teal"), 1.78, -.3)
    m = solids(look(f"beach_{stars}", island=isle, window=window, **pieces))
    mark_spots(m, *GUESTS[:stars])
    return m


def beach_as_bought():
    bald = lambda clip: mannequin(("plain", "#D3CCC8", "white"), ("trousers", "#D3CCC8"), clip, .3, skin="#D3CCC8", foot="#857C84")
    torn = parasol(("#B08C88", "#CFC9C6"), 1.25, 2.9, "#857C84", (0, 1, 3, 4, 6)).turn(x=14, y=16)
    flat_ball = beach_ball(.3).size(1, 1, .4).tint("#A8989C", lambda centre, normal: normal.x > .1).tint("#C9C2C0", lambda centre, normal: normal.x <= .1)
    isle = on_island(island(0), z=0) + on_island(bald("Wave").turn(x=84, z=70), 1.55, .9, TOP + .2) + on_island(flat_ball, .1, 1.25)
    return solids(look("beach_0", island=isle + on_island(torn, .95, -.5),
                       bald=on_island(bald("ArmsFolded").turn(z=25), -.6, .3) + on_island(gull().size(1.35).turn(z=35), -.6, .3, TOP + 2.12),
                       window=in_window(window_floor(0), z=0) + in_window(dust_sheet(1.1, .8, 1.6, 1.5), 1.2) + in_window(dust_sheet(1.6, .9, .8, .7), -.9)))


def solids(m):
    m.in_window = True
    m.solid(3.2, 3.2, 1.2, (*ISLAND, 0))
    m.solid(4.14, 1.34, 1.2, (*SHOW, 0))
    return m


def small_beach(stars):
    """For the picture on the upgrade card."""
    shape = island(stars) + girl().turn(z=10).at(-.6, 0, TOP)
    shape += boy("teal", "Idle").at(.55, .2, TOP) + beach_ball().at(0, 1, TOP) if stars > 1 else Shape()
    return Model("beach", shape + (parasol(radius=1.25).at(0, -.6, TOP) if stars > 2 else Shape()))


MODELS = {"beach_0": beach_as_bought} | {f"beach_{stars}": lambda stars=stars: beach(stars) for stars in (1, 2, 3)}
PICTURED = {f"Beach{stars}": lambda stars=stars: small_beach(stars) for stars in (1, 2, 3)}
