"""The car wash, which looks like a bathtub with a duck on the roof. Its positions are relative to the world."""

from math import cos, pi
from random import Random

from boarding import board, porthole
from building import awning, bunting, wall, window
from emblems import dot, drop, oval
from lettering import text
from market import surf
from model import Model
from props import *
from staff import clock, lockers

HALL, WIDE, LONG, UNDER = (35, -25.85), 8.4, 10.3, 4.2
SEAT = .55
FOLDER = "wash"


def duck():
    """A rubber duck that looks towards +y."""
    body = tube([(0, .95, .6), (0, .75, .6), (0, .2, .6), (0, -.45, .68), (0, -.95, 1.0), (0, -1.15, 1.35)], [0, .5, .74, .66, .34, 0],
                "gold", 12)
    side = (ball(.085, "eye").size(.7, .8, 1.3).at(.32, .88, 1.76) + ball(.03, "white", 0).at(.35, .94, 1.81)
            + ball(.45, "gold_shade").size(.35, 1.1, .65).turn(x=-18).at(.66, -.1, .72))
    return body + ball(.55, "gold", 2).at(y=.48, z=1.6) + ball(.3, "orange").size(1.1, 1.1, .36).at(y=1.04, z=1.5) + side.both_sides()


def suds(count, spread, size, seed, colours=("white", "white", "aqua", "pink")):
    chance = Random(seed)
    return together(ball(size * chance.uniform(.5, 1), chance.choice(colours)).at(*(chance.uniform(-far, far) for far in spread))
                    for _ in range(count))


def fascia(length):
    """Waves along a roof's edge."""
    count = round(length / 1.3) * 12
    crest = lambda base, shift: [(length * (.5 - i / count), base + .13 * cos((i + shift) * pi / 6)) for i in range(count + 1)]
    band = lambda base, shift, colour: flat([(-length / 2, 0), (length / 2, 0), *crest(base, shift)], colour)
    return layered(band(1.0, 0, "white").two_sided(), band(.76, 0, "aqua"), band(.4, 6, "blue")).at(z=.02).upright()


def tiled(width, height, step=.6):
    pick = lambda i, k: ("blue", "tile_blue")[(i + k) % 2] if k < 4 else "white" if k == 4 else "aqua"
    across, up = round(width / step), round(height / step)
    return together(flat(rect(width / across, height / up), pick(i, k)).at(width * ((i + .5) / across - .5), height * (k + .5) / up)
                    for i in range(across) for k in range(up)).upright()


def gun(name, colour):
    """A spray gun. The hand holds it at the origin, and it sprays towards +y."""
    body = (box(.09, .26, .11, colour, .025).at(y=-.02, z=.03) + tube([(0, -.06, .05), (0, -.14, -.1)], .04, "ink", 6)
            + rod((0, .1, .09), (0, .55, .09), .02, "chrome", 6)
            + lathe([(.025, 0), (.06, .12)], colour, 8).turn(x=-90).at(y=.52, z=.09)
            + box(.095, .16, .03, "white", .01).at(y=-.02, z=.07) + tube([(0, .01, .04), (0, 0, -.02), (0, -.03, -.06)], .012, "gold", 4)
            + rod((0, .26, .09), (0, .42, .09), .034, "ink", 8) + rod((0, -.14, -.1), (0, -.155, -.15), .028, "gold", 6))
    if name == "foam":
        body += lathe([(.055, 0), (.07, .02), (.07, .13), (.03, .19)], ["white", "white", colour], 10).at(y=.18, z=-.11)
    m = Model(f"{name}_gun", body.at(y=.09), stands=False, reach=.1)
    m.mark("Nozzle", at=(0, .73, .09))
    m.mark("Tail", at=(0, -.065, -.14))
    return m


def rack(colour, step):
    """The post with a spray gun, which hangs in the ring next to it. Players can see gun and number from the bay and from the pumps."""
    number = layered(flat(circle(.27, 16), "gold"), flat(circle(.23, 16), "ink"), text(step, .26, "lamp_white", fine=1))
    return (box(.3, .5, .1, colour, .03) + box(.1, .12, 2, "white", .02) + disc(.27, .08, "gold", 16).at(z=-.04).turn(y=90).at(z=2.2)
            + number.upright().at(y=.045).ring(2).turn(z=90).at(z=2.2) + box(.14, .3, .26, colour, .04).at(z=1.25)
            + hoop(.1, .025, ("gold",), 10, 4).at(0, -.25, 1.33))


def lounge_inside():
    """The washer's bench, towels, and the machines that wash them."""
    bench = (box(2.2, .62, .12, "wood", .03).at(z=SEAT - .12) + box(.12, .5, SEAT - .1, "blue", .02).at(x=.9).both_sides()
             + box(2.2, .08, .4, "wood", .03).at(y=.3, z=SEAT + .2) + box(.1, .06, .66, "blue", .02).at(.9, .33, SEAT - .14).both_sides())
    machine = (box(1.05, .95, 1.25, "white", .06) + porthole(.3, "steel", "sky").at(y=.48, z=.58)
               + flat(rect(.8, .12), "blue").upright().at(y=.48, z=1.1))
    towels = together(box(.6, .5, .12, colour, .04).turn(z=7 * i - 8).at(z=.12 * i) for i, colour in enumerate(("pink", "white", "aqua")))
    return (sheet(4.6, 6.7, "wood_light", 1.2).at(41.55, -27.55, .016) + bench.at(41.6, -24.6)
            + machine.turn(z=90).row(2, y=1.15).at(43.3, -28.18) + towels.at(43.3, -27, 1.25)
            + duck().size(.2).turn(z=120).at(43.3, -28.2, 1.23) + rug().at(41.4, -27.2, .03)
            + hoop(.42, .12, ("coral", "white"), 12, 6).upright().at(41.6, -24.36, 2.4)
            + lathe([(0, 0), (.3, .05), (.42, .17)], "lamp_white", 10).row(2, y=3).at(41.6, -29, 3.36) + lounge_walls()
            + pot_plant(1.15, "coral").at(43.3, -24.85) + laundry().at(43.25, -30.2))


def lounge_walls():
    """Decorates the inside: painted waves, portholes, the washer's locker, soaps, and things for rainy days."""
    bottle = lambda colour: lathe([(.09, 0), (.1, .22), (.04, .3), (.04, .34), (.06, .34), (.06, .42)], [colour] * 3 + ["white"] * 2, 7)
    soaps = together(bottle(colour).at(.27 * i - .95) for i, colour in enumerate(("pink", "blue", "leaf_light", "gold", "pink", "aqua", "coral")))
    shelf = box(2.5, .3, .07, "wood", .02) + box(.08, .24, .2, "blue", .02).at(x=1, z=-.2).both_sides() + soaps.at(z=.07) + duck().size(.13).at(1.05, 0, .02)
    towel = lambda colour: box(.44, .07, .85, colour, .03).at(z=-.95) + box(.46, .08, .1, "white", .02).at(z=-.8) + ball(.05, "gold").at(y=.02, z=-.08)
    hooks = box(1.3, .05, .14, "wood", .02).at(z=-.14) + towel("aqua").at(-.33, .06) + towel("pink").at(.33, .06)
    words = layered(flat(rect(1.24, 1.5, .08), "white"), flat(rect(1.12, 1.38, .05), "sky"), drop("white").size(.72).at(y=.18),
                    text("RINSE &", .17, "ink", fine=1).at(y=-.36), text("SHINE", .17, "ink", fine=1).at(y=-.57))
    north = surf(4.6, 1.2, "aqua").at(y=LIFT) + hooks.at(-1.35, 0, 2.35) + words.upright().at(1.25, .02, 2.2)
    east = (surf(6.6, 1.2, "aqua").at(y=LIFT) + porthole(.42, "wood", "sky").row(3, x=2).at(-2, .02, 2.1) + shelf.at(.05, .17, 2.72))
    west = sheet(4, 3.55, "cream", 1.2).upright().at(z=1.78) + surf(4, 1.2, "aqua", .5).at(y=LIFT) + clock().at(1.2, .01, 2.6)
    south = (surf(1.45, 1.2, "aqua").at(y=LIFT) + porthole(.38, "wood", "sky").at(.05, .02, 2)).at(x=1.55).both_sides()
    return (north.turn(z=180).at(41.6, -24.25) + east.turn(z=90).at(43.85, -27.55) + west.turn(z=-90).at(39.22, -26.27)
            + south.at(41.6, -30.85) + lockers().root.shape.turn(z=-90).at(39.52, -25.55) + bunting(4.5, 12, 6).row(2, y=3).at(41.55, -29.2, 3.5))


def painted_duck():
    return layered(oval(.95, .55, "gold", .06, -.12), dot(.24, "gold", -.24, .24), oval(.24, .12, "orange", -.5, .22), oval(.42, .22, "gold_shade", .16, -.08),
                   dot(.035, "eye", -.3, .3))


def rug():
    """A drawing of a duck on a pond."""
    return layered(flat(circle(1.25, 24), "blue"), flat(circle(1.12, 24), "white"), flat(circle(1.02, 24), "tile_aqua"), painted_duck())


def laundry():
    basket = lathe([(.3, 0), (.38, .6), (.42, .6), (.42, .68), (.34, .68), (0, .6)], ["wood_light", "wood", "wood", "wood", "wood_shade"], 10)
    return basket + ball(.24, "pink").size(1, 1, .6).at(-.08, .06, .66) + ball(.2, "white").size(1, 1, .6).at(.14, -.08, .68)


def car_wash():
    x, y = HALL
    floor = together(flat(rect(.7, .735), "aqua" if (i + k) % 2 else "tile_aqua").at(31.15 + .7 * i, -30.63 + .735 * k, .012) for i in range(12)
                     for k in range(14))
    apron = (sheet(4.4, 13.5, "asphalt", 2).at(34.6, -37.75, .008) + sheet(4.4, 6.2, "asphalt", 2).at(34.6, -17.6, .008)
             + sheet(13.2, 17.9, "pavement", 1.2).at(37.4, -28.05, .004))
    m = Model("car_wash", floor + apron, stands=False, reach=1.1)
    column = lathe([(.3, 0), (.3, .15), (.2, .2), (.2, 1.2), (.24, 1.22), (.24, 1.34), (.2, 1.36), (.2, UNDER)],
                   ["blue", "blue", "blue", "gold", "gold", "gold", "white"], 10)
    frame = box(WIDE, .7, .3, "white", 0).at(y=LONG / 2 - .35).ring(2) + box(.7, LONG - 1.4, .3, "white", 0).at(x=WIDE / 2 - .35).ring(2)
    frame += (box(WIDE - 1.4, .14, .2, "white", 0).row(4, y=1.8).at(y=-2.7, z=.05) + fascia(WIDE + .06).at(y=LONG / 2).ring(2)
              + fascia(LONG + .06).at(y=WIDE / 2).turn(z=90).ring(2))
    m.add(together(column.at(a, b) for a, b in ((31.2, -21.1), (31.2, -30.6), (38.8, -21.1))), frame.at(x, y, UNDER),
          tiled(7.4, UNDER).turn(z=90).at(39.04, -24.6), box(.14, 7.4, UNDER, "aqua", 0).at(39.13, -24.6),
          tiled(1.3, UNDER).turn(z=90).at(39.04, -30.35), box(.3, 1.34, UNDER, "white", 0).at(39.2, -30.37),
          box(.3, 1.4, 1.2, "aqua", 0).at(39.2, -29, 3))
    bubble = lambda r: layered(flat(circle(r, 16), "sky"), line(arc(r * .68, 100, 170, 4), r * .16, "white")).upright()
    inside = together(bubble(r).turn(z=90).at(39.02, north, z)
                      for r, north, z in ((.42, -22.2, 3.55), (.26, -23.2, 3.7), (.18, -23.8, 3.3), (.38, -26.9, 3.55), (.22, -26, 3.7)))
    rising = together(bubble(r).at(x, 0, z) for r, x, z in ((.3, .6, 2.75), (.17, .2, 2.35), (.22, .75, 1.95), (.12, .35, 1.7)))
    bathing = layered(flat(circle(.85, 20), "white"), flat(circle(.78, 20), "tile_aqua"), painted_duck().size(1.15)).upright()
    back = (rising.at(.9) + rising.mirrored().at(-.9) + porthole(.45, "white").at(0, .01, 2.1) + fascia(4.9)).at(41.6, -24.08)
    east = (rising.at(-1.5) + rising.mirrored().at(1.5) + rising.at(2.3) + porthole(.45, "white").row(3, x=2).at(-2, .01, 2.1)
            + fascia(6.95).at(-.025)).turn(z=-90).at(44.02, -27.55)  # the waves of both walls meet at the corner
    hall = (bathing.size(1.15).at(z=2.3) + rising.at(.35, 0, .9)).turn(z=-90).at(39.22, -22.55)
    m.node("Mural", inside + back + east + hall).shades = False
    m.node("Roof glass", flat(rect(WIDE - 1.4, LONG - 1.4), "glass").two_sided().at(x, y, UNDER + .28))
    m.node("Sign", board("CAR WASH", .55, "ink").turn(z=180).at(x, -31.06, 4.8)
           + board("CAR WASH", .55, "ink").turn(z=90).at(30.74, y - 1.2, 4.8)
           + board("CAR WASH", .55, "ink").at(x, -20.64, 4.8))
    m.node("Duck", duck().size(.74).turn(z=150).at(31.15, -22.8, 4.72) + suds(14, (.1, 1.5, .1), .27, 2).at(30.8, -22.8, 4.75)
           + suds(7, (.2, .6, .2), .34, 5).at(31, -30.3, 5.2))
    lounge = (wall(4.8, 3.6, [(-.8, .8, 0, 3)], "pink", thick=.15).turn(z=180).at(41.6, -31)
              + wall(4.8, 3.6, (), "pink", thick=.15).at(41.6, -24.1))
    lounge += wall(6.9, 3.6, (), "pink", thick=.15).turn(z=-90).at(44, -27.55) + box(5, 7.2, .3, "white", .06).at(41.7, -27.55, 3.55)
    lounge += (window(1.6, 3, 2, "white", False) + porthole(.4, "white").at(1.6, .03, 2).both_sides()
               + awning(4.4, 1.4, .5, ("blue", "white")).at(z=3.5)).turn(z=180).at(41.6, -31)
    m.node("Lounge", lounge + lounge_inside())
    for width, depth, east, north in ((.3, 7.4, 39.15, -24.6), (.3, 1.3, 39.2, -30.35), (4.8, .2, 41.6, -30.92), (4.8, .2, 41.6, -24.18),
                                      (.2, 6.9, 43.92, -27.55), (.45, .45, 31.2, -21.1), (.45, .45, 31.2, -30.6), (.45, .45, 38.8, -21.1),
                                      (.6, .6, 39.8, -31.7), (.5, .5, 38.2, -31.7)):
        m.solid(width, depth, 3.6, at=(east, north, 0))
    m.solid(2.2, .6, SEAT, at=(41.6, -24.6, 0))
    m.solid(1, 2.3, 1.3, at=(43.3, -27.6, 0))
    m.solid(.56, 2.42, 2.16, at=(39.52, -25.55, 0))
    m.solid(.6, .6, .9, at=(43.3, -24.85, 0))
    m.solid(.7, .7, .8, at=(43.25, -30.2, 0))
    for north in (-23.6, -28.1):
        m.add(box(.3, 2.2, .08, "lamp_white", .02).at(x, north, UNDER - .04))
        m.mark("Light", at=(x - 1.6, north, UNDER - .5))
    m.add((flat(rect(.34, 7.4), "slate") + flat(rect(.24, .06), "ink").row(36, y=.2).at(y=-3.5, z=LIFT)).at(34.6, y, .02))
    m.node("Lounge door", (box(1.4, .08, 3, "teal_shade", .02) + porthole(.36, "white").at(y=.05, z=2.05)).at(x=.7), at=(39.2, -29.7, 0),
           turn=90)
    for name, colour, north in (("Foam", "pink", -28.4), ("Water", "blue", -23.4)):
        tank = lathe([(.3, 0), (.34, .1), (.34, .95), (.24, 1.15), (.1, 1.2), (.1, 1.3)], ["ink", colour, colour, "white", "gold"], 10)
        m.solid(.66, .66, 1.3, at=(31.2, north + (1.5 if north > y else -1.4), 0))
        m.solid(.2, .6, 2.4, at=(31.1, north, 0))
        m.node(f"{name} rack", rack(colour, "1" if name == "Foam" else "2"), at=(31.1, north, 0))
        tank += drop("white").size(.42, .42, 1).upright().at(y=.35, z=.55).ring(2).turn(z=90)
        m.add(tank.at(31.2, north + (1.5 if north > y else -1.4)), rod((31.5, north, 3.5), (31.5, north, UNDER), .07, "steel", 6))
        boom = m.node(f"{name} boom", disc(.14, .2, "gold", 8).at(z=-.1) + box(2.6, .12, .12, colour, .03).at(1.3, 0, -.06),
                      at=(31.5, north, 3.5))
        boom.node(f"{name} trolley", box(.24, .2, .22, "ink", .04).at(z=-.16), at=(.6, 0, 0))
    m.add(box(.36, .24, .76, "ink", .06).at(31.2, -20.78, 2.52))
    for name, colour, high in (("Red", "red", 3.08), ("Green", "leaf", 2.72)):
        side = ball(.1, colour, 0).size(.4, 1, 1).at(.18, -.04).both_sides()
        m.node(f"{name} lamp", ball(.135, colour).size(1, .5, 1).at(y=.08) + side, at=(31.2, -20.74, high))
    m.add(bucket("gold", "white").at(38.2, -31.7) + suds(5, (.12, .12, .05), .15, 3, ("white",)).at(38.2, -31.7, .45),
          pot_plant(1.1, "blue").at(39.8, -31.7))
    return m


MODELS = {"car_wash": car_wash, "foam_gun": lambda: gun("foam", "pink"), "water_gun": lambda: gun("water", "blue"),
          "foam": lambda: Model("foam", ball(1, "white"), stands=False, reach=0)}
