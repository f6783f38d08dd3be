"""The coffee shop's counter, coffee machine and pastry case: as bought, and with one, two and three stars.
They are made along x with the guests at +y, and then turned to fit into the room."""

from functools import partial

from coffee import *
from coffee_furniture import dust_sheet
from emblems import bean
from lettering import text
from palette import blend
from props import *

FOLDER = "coffeeshop"
LENGTH, CASE = NEAR - FAR, 2


def in_bar(shape, y, x=BAR, z=0):
    return shape.turn(z=90).at(x, y, z)


def counters(m):
    m.solid(1.05, LENGTH + .1, COUNTER, (BAR, (NEAR + FAR) / 2, 0))
    m.solid(.84, 7.2, COUNTER, (4.08, -8.75, 0))
    return m


def counter_front(stars, length=LENGTH):
    def along(count, make):
        return together(make(i, length / count).at(length * ((i + .5) / count - .5), .4) for i in range(count))

    body, foot, top = (("wood_shade", "wood_shade", "wood_light"), ("teal_shade", "wood", "white"), (DEEP_TEAL, "gold", "white"))[stars - 1]
    facing = (along(round(length / .36), lambda i, wide: box(wide - .03, .06, 1.1, ("wood", "wood_light")[i % 2], 0)),
              along(round(length / .86), lambda i, wide: box(wide - .14, .08, .8, "aqua", .03).at(z=.24)),
              along(round(length / .18), lambda i, wide: lathe([(.095, .14), (.095, 1.14)], ("teal", "#2DB5B0")[i % 2], 6)))[stars - 1]
    return (box(length, .8, 1.14, body, 0) + facing + box(length + .04, .98, .14, foot, .02)
            + box(length + .1, 1.12, .11, top, .04).at(z=1.14))


def emblem():
    return (slab(circle(.4, 16), .06, "gold", 0) + flat(circle(.34, 16), "cream").at(z=.065)
            + bean().size(.5, .5, 1).at(z=.075)).upright().at(y=.48, z=.66)


def till(stars):
    if stars == 1:
        return box(.46, .4, .2, "coral", .03) + box(.4, .14, .2, "cream", .03).at(y=-.1, z=.18)
    screen = box(.44, .06, .32, "gold" if stars > 2 else "ink", .025) + flat(rect(.36, .24), "screen").upright().at(y=.035, z=.16)
    return box(.46, .4, .12, "cream", .03) + screen.turn(x=16).at(y=.06, z=.1)


def counter(stars):
    door = box(.78, .04, .86, ("wood_light", "cream", "wood_light")[stars - 1], 0) + ball(.04, "gold", 0).at(y=.04, z=.7)
    behind = (box(7.2, .76, 1.16, "wood", 0) + door.row(8, x=.88).at(-3.08, .39, .18)
              + box(7.3, .86, .09, "white" if stars > 1 else "wood_light", .03).at(z=1.16))
    on_top = lambda shape, y, x=BAR: in_bar(shape, y, x, COUNTER)
    pieces = dict(front=in_bar(counter_front(stars), (NEAR + FAR) / 2), back=in_bar(behind, -8.75, 4.08), till=on_top(till(stars), -8.35))
    if stars > 1:
        pieces |= dict(cups=on_top(cup("gold").row(2, x=.34), -7.4, BAR - .25),
                       bell=on_top(lathe([(.11, 0), (.1, .03), (.07, .1), (.015, .12), (.02, .16), (0, .17)], "gold", 8), -9.1, BAR - .25))
    if stars > 2:
        stand = lathe([(.16, 0), (.04, .05), (.04, .16), (.3, .2), (0, .2)], "gold", 12) + cake("brown", "pink").at(z=.2)
        pieces |= dict(emblem=in_bar(emblem(), -7.5), cake=on_top(stand, -9.8),
                       gull=gull().tint("gold").size(1.1).turn(z=60).at(BAR, -10.55, COUNTER))
    return counters(look(f"counter_{stars}", **pieces))


def machine(colour="red", metal="chrome", brass="gold"):
    group = disc(.085, .12, metal, 8).at(y=.26, z=.34) + rod((0, .3, .35), (0, .56, .33), .028, "ink") + cup(saucer=False).at(y=.27, z=.1)
    gauge = (disc(.085, .03, brass) + flat(circle(.064, 10), "white").at(z=.034)
             + flat(rect(.016, .06), "red").at(y=.02, z=.04).turn(z=-35)).upright()
    dome = lathe([(.22, 0), (.22, .1), (.17, .22), (.04, .29), (.03, .34), (.06, .39), (0, .45)], brass, 10)
    wand = tube([(.66, .2, .55), (.78, .3, .5), (.8, .34, .2)], .02, metal, 4)
    return (box(1.44, .7, .1, brass, .03).at(y=.04) + box(1.3, .36, .5, "steel", .02).at(y=-.1, z=.05)
            + box(1.46, .62, .36, colour, .1, segments=2).at(z=.45)
            + (group + gauge.at(y=.31, z=.63)).row(3, x=.42).at(x=-.42) + wand.both_sides() + dome.at(z=.8)
            + cup("white", False).row(2, x=.19).at(.36, .05, .81).both_sides())


def grinder(colour):
    return (box(.3, .34, .44, colour, .05) + lathe([(.06, .44), (.19, .6), (.19, .78), (.2, .78), (.18, .84), (0, .86)],
                                                   ["brown", "brown", "gold", "gold", "gold"], 8)
            + box(.1, .14, .1, "chrome", 0).at(y=.2, z=.24))


def filter_machine():
    pot = lathe([(.13, .07), (.17, .18), (.11, .32), (.12, .36), (0, .36)], ["brown", "sky", "orange", "orange"], 10)
    cone_ = lathe([(.05, .4), (.16, .56)], "ink", 8)
    return (box(.9, .5, .07, "teal", .02) + box(.9, .16, .7, "teal", .03).at(y=-.17) + box(.9, .5, .16, "cream", .04).at(z=.56)
            + (pot + cone_).at(.22, .08).both_sides())


def maker(stars):
    return (filter_machine().size(1.15), machine("aqua", brass="silver").size(.85), machine().size(1.1))[stars - 1]


def coffee(stars):
    syrup = lambda colour: lathe([(.07, 0), (.07, .26), (.025, .34), (.025, .44)], [colour, colour, "gold"], 6)
    on_top = lambda shape, y: in_bar(shape, y, 4.05, COUNTER)
    pieces = dict(machine=on_top(maker(stars), -8.75), cups=on_top(cup("white", False).row(3, x=.22).row(stars, z=.12), -10.3))
    if stars > 1:
        pieces["grinders"] = on_top(grinder("cream").row(stars - 1, x=.45), -7.0)
    if stars > 2:
        pieces["syrups"] = on_top(together(syrup(c).at(x=.2 * i) for i, c in enumerate(("orange", "pink", "lime", "brown"))), -11.5)
    return look(f"coffee_{stars}", False, **pieces)


def cake(sponge, icing):
    tiers = lathe([(.22, 0), (.22, .07), (.22, .1), (.22, .16), (.235, .17), (.22, .23), (0, .235)],
                  [sponge, "white", sponge, icing, icing, icing], 14)
    return tiers + ball(.04, "red", 0).at(.15, 0, .26).ring(5)


def doughnut(icing):
    return hoop(.09, .045, ("card",), 10, 6).tint(icing, lambda centre, normal: normal.z > .1).turn(x=-35).at(z=.09)


def croissant():
    rolls = (0, .04, .25), (40, .055, .1), (90, .07, 0), (140, .055, .1), (180, .04, .25)
    return together(ball(r, blend("gold_shade", "brown", dark), 0).size(1.2, .9, .9).at(x=.09, z=r * .8).turn(z=a)
                    for a, r, dark in rolls).at(y=-.04)


def cupcake(icing):
    return (lathe([(.06, 0), (.085, .09), (.1, .11), (.06, .18), (0, .22)], ["wood_shade", icing, icing, icing], 6)
            + ball(.028, "red", 0).at(z=.23))


def case_body(colour, frame, inside, length=CASE):
    posts = tube([(length / 2, .48, .8), (length / 2, .42, 1.4), (length / 2, .2, 1.66), (length / 2, -.44, 1.66), (length / 2, -.44, .8)],
                 .03, frame, 4).both_sides()
    rails = rod((-length / 2, .2, 1.66), (length / 2, .2, 1.66), .03, frame).row(2, y=-.64)
    return (box(length, .96, .66, colour, .04).at(z=.12) + box(length + .04, 1, .14, frame, .02)
            + box(length + .08, 1.04, .06, inside, .02).at(z=.76)
            + posts + rails + box(length - .04, .5, .03, inside, 0).at(y=-.16, z=1.2))


def lettered(word, colour="white"):
    return text(word, .26, colour).upright().at(y=.485, z=.46)


def in_case(stars, **pieces):
    m = look(f"case_{stars}", **{name: in_bar(shape, NEAR + CASE / 2 + .08) for name, shape in pieces.items()})
    m.solid(1.05, CASE + .1, 1.6, (BAR, NEAR + CASE / 2 + .08, 0))
    return m


def case(stars):
    colour, frame, word = (("wood", "wood_shade", "FRESH"), ("teal", "white", "TREATS"), ("pink", "gold", "CAKES"))[stars - 1]
    body = case_body(colour, frame, "white") + lettered(word)
    if stars == 1:
        return in_case(1, case=body, croissants=croissant().row(5, x=.36).at(-.72, .28, .82),
                       more=croissant().row(4, x=.4).at(-.6, -.1, 1.23))
    body += loft([[(x, y, z) for y, z in ((.48, .82), (.42, 1.4), (.2, 1.66), (-.44, 1.66))] for x in (1, -1)], "glass", (False, False),
                 closed=False)
    doughnuts = together(doughnut(c).at(-.78 + .31 * i, .3, .82) for i, c in enumerate(("pink", "brown", "aqua")))
    cupcakes = together(cupcake(c).at(x=-.8 + .27 * i) for i, c in enumerate(("white", "lilac", "mint", "pink", "gold", "white", "pink")))
    pastries = dict(croissants=croissant().row(3, x=.31).at(.16, .3, .82), doughnuts=doughnuts)
    if stars == 2:
        return in_case(2, case=body, cupcakes=cupcakes.at(y=-.1, z=1.23), **pastries)
    body += together(flat(arc(.125, 180, 360, 4), "white").upright().at(-.875 + .25 * i, .49, .77) for i in range(8))
    cakes = {f"cake_{i}": cake(*tones).at(-.62 + .62 * i, -.15, 1.23)
             for i, tones in enumerate((("brown", "white"), ("gold", "mint"), ("pink", "pink")))}
    return in_case(3, case=body, cupcakes=cupcakes.at(z=.82), **pastries, **cakes)


def short_counter(stars):
    """For the picture on the upgrade card."""
    return Model("counter", counter_front(stars, 1.7) + till(stars).size(1.3).at(z=COUNTER) + (emblem() if stars > 2 else Shape()))


def counter_as_bought():
    length, middle = LENGTH, (NEAR + FAR) / 2
    planks = together(box(.33, .05, 1.12, ("#6F8E94", "#7F9A9E")[i % 2], 0).turn(y=9 * (i == 7)).at(length * ((i + .5) / 12 - .5), .43)
                      for i in range(12) if i not in (3, 8))
    front = (box(length, .8, 1.14, "#5B4A52", 0) + planks + box(length + .1, 1.05, .1, "#B5B2B8", .02).at(z=1.14)
             + dust_sheet(1.7, 1.1, COUNTER + .01, .6).at(x=-1.3))
    doors = together(box(.78, .04, .86, "#8A9CA4", 0).turn(y=12 * (i == 5)).at(.88 * i - 3.08, .41, .18) for i in range(8) if i != 6)
    behind = box(7.2, .76, 1.16, "#5B4A52", 0) + doors + box(7.3, .86, .09, "#B5B2B8", .03).at(z=1.16)
    m = look("counter_0", front=in_bar(front, middle), back=in_bar(behind, -8.75, 4.08),
             gull=gull().size(1.4).turn(z=70).at(BAR - .2, -7.9, COUNTER),
             cup=cup(DUST, False).turn(y=100).at(BAR - .3, -7.1, COUNTER + .09))
    return counters(m)


def coffee_as_bought():
    kettle = lathe([(.2, 0), (.22, .12), (.13, .34), (0, .4)], "steel", 8) + rod((.16, 0, .12), (.34, 0, .34), .035, "steel")
    kettle += tube([(x, 0, .3 + z) for x, z in arc(.17, 0, 180, 4)], .022, "rubber", 4)
    return look("coffee_0", False, kettle=in_bar(box(.6, .5, .1, "slate", .02) + kettle.at(z=.1), -8.75, 4.05, COUNTER))


def case_as_bought():
    boards = (box(2.1, .04, .2, "wood_light", 0).turn(y=10).at(y=.5, z=1.05)
              + box(2.0, .04, .2, "card_shade", 0).turn(y=-13).at(y=.54, z=1.1))
    return in_case(0, case=case_body("#B39CA8", "#746A74", "#C5C3CA") + lettered("CA  ES", DUST), boards=boards)


MODELS = {"counter_0": counter_as_bought, "coffee_0": coffee_as_bought, "case_0": case_as_bought} | {
    f"{make.__name__}_{stars}": partial(make, stars) for make in (counter, coffee, case) for stars in (1, 2, 3)}
PICTURED = {f"{name}{stars}": partial(make, stars) for stars in (1, 2, 3) for name, make in (
    ("Counter", short_counter), ("Coffee", lambda stars: Model("coffee", maker(stars))), ("Case", case))}
