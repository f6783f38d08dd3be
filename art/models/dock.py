"""The fuel dock in green and white: its edge, the kiosk, and pumps that look like little lighthouses."""

from boarding import *
from building import awning, bunting
from model import Model
from pump import number

FOLDER = "dock"
DECK = .14
GREENS = "#4DBB72", "#66C886"


def house():
    """The kiosk. Its doorway faces +y, and it has an open hatch on both sides."""
    frame = box(1.62, .2, .08, "white", 0).at(y=-.05, z=2.5) + box(.08, .2, 1.25, "white", 0).at(.77, -.05, 1.3).both_sides()
    side = (boarded(2.8, 3.3, GREENS, [(-.75, .75, 1.3, 2.5)], .12) + frame + awning(1.75, .75, .32, ("green", "white"), .35).at(z=2.85)
            + box(1.8, .42, .08, "wood", .02).at(y=.05, z=1.24) + pot_plant(.42, "red").at(-.62, .08, 1.32) + cup("blue").at(.45, .08, 1.32))
    end = lambda holes: boarded(3, 3.3, GREENS, holes, .12) + (gable(3, 1.1, GREENS[1]) + porthole(.17, "white").at(y=.3, z=.58)).at(z=3.3)
    shape = side.turn(z=90).at(x=-1.5).ring(2) + end([(-.8, .8, 0, 3)]).at(y=1.4) + end(()).at(y=1.4).turn(z=180)
    shape += (box(.22, .22, 3.3, "white", .03).at(1.44, 1.34).both_sides().ring(2)
              + roof(2.8, 3, 1.1, ("red", "#EE5A50"), .35, 7).turn(z=90).at(z=3.3))
    shape += box(.14, .2, 3.05, "white", 0).at(.84, 1.36).both_sides() + board("BOAT FUEL", .29, "ink").at(y=1.9, z=3.3)
    cans = together(box(.26, .2, .36, colour, .03).at(x=.38 * i - .95)
                    for i, colour in enumerate(("red", "gold", "blue", "green", "red", "gold")))
    shape += ((box(2.6, .4, .06, "wood", 0) + cans.at(z=.06)).row(2, z=.65).at(y=-1.05, z=1.55) + box(2.6, .6, 1.15, "teal", .03).at(y=-.2)
              + box(2.7, .75, .1, "wood", .02).at(y=-.2, z=1.15))
    shape += sheet(2.9, 2.7, "cream", 1.4).turn(x=180).at(z=3.28)
    return shape + life_ring(.22).upright().at(1.13, 1.5, 1.7)


def kiosk():
    m = Model("dock_kiosk", house(), reach=.9)
    pane = (hoop(.2, .04, ("white",), 10, 4) + flat(circle(.2, 10), "sky")).upright().at(y=.04, z=2.1)
    panel = flat(rect(.5, 1.1, .05, 1), "gold_shade").upright().at(y=.03 + LIFT, z=.85)
    leaf = (box(.77, .06, 2.95, "gold", .015) + (pane + panel).ring(2) + ball(.045, "ink", 0).at(.3, .07, 1.55).row(2, y=-.14)).at(x=.39, z=.03)
    m.node("Left door", leaf, at=(-.78, 1.44, 0)).shades = False
    m.node("Right door", leaf.mirrored(), at=(.78, 1.44, 0)).shades = False
    m.mark("Doorway", at=(0, 1.4, 0))
    m.mark("Window light", at=(0, 2.6, 2.8))
    m.solid(3.1, 1.6, 3.3, at=(0, -.62, 0))
    for x in (-1.18, 1.18):
        m.solid(.76, 1.3, 3.3, at=(x, .8, 0))
    return m


def pump():
    """A pump for boats. The nozzle is on the side of the water (+y), and there is a screen on both sides."""
    m = Model("dock_pump", reach=.7)
    tower = lathe([(.44, .12), (.41, .62), (.38, 1.12), (.35, 1.62), (.31, 2.24)], ["green", "white", "green", "white"], 16)
    lantern = lathe([(.3, 2.2), (.44, 2.28), (.44, 2.35), (.23, 2.35), (.23, 2.7), (.4, 2.7), (.2, 2.92), (.04, 3.02)],
                    ["ink", "ink", "ink", "lamp", "green", "green", "green"], 16)
    dial = slab(rect(.8, .42, .09), .3, "gold", .02) + flat(rect(.71, .33, .04, 1), "ink").at(z=.3 + LIFT)
    reel = lathe([(.3, 0), (.3, .04), (.23, .04), (.23, .18), (.3, .18), (.3, .22), (.2, .22), (.08, .22), (0, .27)],
                 ["gold", "gold", "rubber", "gold", "gold", "gold", "ink", "gold"], 14)
    m.add(box(1.15, .9, .12, "ink", .03), tower, lantern, ball(.07, "gold").at(z=3.06), reel.turn(y=90).at(.36, 0, .85),
          rod((.24, 0, 2.35), (.24, 0, 2.7), .022, "ink").ring(6), dial.upright().at(y=.08, z=1.94).ring(2),
          text("DIESEL", .13, "ink").upright().around(.41).at(z=.87).ring(2))
    m.node("Number", number("1"), at=(0, -.36, 1.37), size=.8)
    for turn, y in ((0, .39), (180, -.39)):
        m.node("Screen", at=(0, y, 1.94), turn=turn, size=.82)
    m.node("Green holster", box(.15, .24, .32, "ink_soft", .03, top=1.2).at(-.27, .41, 1))
    m.mark("Green hook", at=(.12, .46, 1.5), turn=180)
    m.mark("Green hose", at=(.47, .21, .85))
    m.solid(1.15, .75, 3)
    return m


def dressing():
    """The whole dock. Its positions are relative to the world."""
    tones = "wood_light", "#D9A770", "#E0B07A"
    planks = together(sheet(4.2, .49, tones[(i * (1 + k % 2) + k) % 3], 1.05).at(20.4 + 4.2 * k, 52.35 + .49 * i, DECK + .006)
                      for i in range(16) for k in range(4))
    m = Model("dock_dressing", planks, stands=False, reach=.6)
    pole = (rod((0, 0, 0), (0, 0, 4.5), .08, "white", 6)
            + lathe([(0, 4.4), (.2, 4.5), (.2, 4.85), (.32, 4.85), (0, 5.1)], ["lamp", "lamp", "green", "green"], 8))
    for x in (21.4, 28.2, 35):
        m.add(pole.at(x, 59.65, DECK))
        m.mark("Lamp", at=(x, 59.2, 4.5))
    m.add(bunting(6.8, 12, 12).at(24.8, 59.65, DECK + 4.2).row(2, x=6.8))
    for x, y, colour in ((34.3, 55.4, "red"), (34.35, 56.25, "green"), (33.55, 55.75, "green")):
        m.add(barrel(colour).at(x, y, DECK))
        m.solid(.75, .75, 1, at=(x, y, DECK))
    return m


MODELS = {"dock_kiosk": kiosk, "dock_pump": pump, "dock_dressing": dressing}
