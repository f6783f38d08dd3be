"""Small flat drawings for labels. They are about one metre high, so size(s, s, 1) makes them s high."""

from lettering import text
from shapes import *


def dot(radius, colour, x=0, y=0, layer=0, sides=7):
    return flat(circle(radius, sides), colour).at(x, y, layer * LIFT)


def oval(width, height, colour, x=0, y=0, layer=0, turn=0, sides=8):
    return dot(.5, colour, sides=sides).size(width, height, 1).turn(z=turn).at(x, y, layer * LIFT)


def word(letters, colour, height=1):
    return text(letters, height, colour, fine=1)


def badge(drawing, colour, width, height, round=.15):
    """A drawing on a coloured plate."""
    return flat(rect(width, height, round, 1), colour) + drawing.at(z=LIFT)


def star(colour, points=5, inner=.22, outer=.5):
    return flat([p for i in range(points) for p in (arc(outer, 90 + 360 * i / points, 90, 1)[0],
                                                    arc(inner, 90 + 360 * (i + .5) / points, 90, 1)[0])], colour)


def bolt(colour):
    return flat([(.12, .5), (-.3, -.08), (-.03, -.06), (-.14, -.5), (.3, .12), (.04, .1)], colour)


def drop(colour):
    return flat([(0, .5), (-.3, -.06), (-.22, -.38), (0, -.5), (.22, -.38), (.3, -.06)], colour)


def leaf(colour):
    return flat([(-.4, -.42), (.12, -.38), (.42, 0), (.42, .44), (0, .38), (-.36, 0)], colour)


def flame(colour, heart):
    shape = [(0, .5), (-.16, .16), (-.3, .2), (-.36, -.14), (-.2, -.46), (.2, -.46), (.36, -.14), (.22, .16)]
    return flat(shape, colour) + drop(heart).size(.5, .5, 1).at(y=-.2, z=LIFT)


def crown(colour):
    return flat([(-.45, .3), (-.38, -.35), (.38, -.35), (.45, .3), (.2, 0), (0, .42), (-.2, 0)], colour)


def slice_of(rind, flesh):
    """A slice of lemon, lime or orange."""
    wedge = flat([(0, .06), (.12, .34), (-.12, .34)], flesh).at(z=2 * LIFT)
    return dot(.5, rind, sides=9) + dot(.4, "white", layer=1, sides=9) + wedge.ring(6)


def fruit(colour, leaf_colour="leaf_shade"):
    return dot(.42, colour, y=-.08, sides=9) + flat([(0, 0), (.32, .06), (.3, .26), (.06, .2)], leaf_colour).at(y=.26, z=LIFT)


def chips(colour="#FFD97A", shade="gold_shade"):
    chip = oval(.78, .52, shade) + oval(.66, .4, colour, layer=1)
    return chip.turn(z=20).at(-.18, .14) + chip.turn(z=-14).at(.17, -.14, 2 * LIFT)


def cookie():
    chunks = together(dot(.08, "brown", x, y, 1, 5) for x, y in ((-.2, .1), (.18, .2), (.1, -.2), (-.14, -.24)))
    return dot(.48, "wood_light", sides=9) + chunks


def peanut(colour="wood_light", line_colour="wood_shade"):
    hull = [(0, .5), (-.2, .42), (-.25, .2), (-.14, .02), (-.26, -.22), (-.2, -.44), (0, -.5),
            (.2, -.44), (.26, -.22), (.14, .02), (.25, .2), (.2, .42)]
    return (flat(hull, colour) + flat(rect(.05, .3), line_colour).row(2, y=-.42).at(y=.22, z=LIFT)).turn(z=-32)


def nuts():
    return peanut().at(-.2, .06) + peanut("wood").turn(z=70).at(.24, -.16, 2 * LIFT)


def cheese():
    holes = dot(.1, "gold_shade", -.08, -.14, 1, 6) + dot(.07, "gold_shade", .24, .02, 1, 6)
    return flat([(-.5, -.3), (.5, -.3), (.5, .14), (-.5, -.02)], "gold") + flat([(-.5, 0), (.5, .16), (.2, .42)], "cream") + holes


def sweet(colour):
    """A sweet in twisted paper."""
    twist = flat([(.2, 0), (.5, -.24), (.5, .24)], colour)
    return twist.both_sides() + oval(.6, .54, colour, layer=1) + flat(rect(.1, .48), "white").turn(z=-24).at(z=2 * LIFT)


def pretzel_mix():
    return (dot(.24, "wood", -.24, .2, sides=8) + dot(.11, "cream", -.24, .2, 1, 6)
            + flat([(.05, .05), (.5, .12), (.22, .48)], "gold") + oval(.46, .24, "orange", .2, -.24, turn=20, sides=7)
            + flat(rect(.1, .42), "wood_light").turn(z=30).at(-.26, -.28))


def steak():
    meat = [(-.46, .06), (-.34, -.26), (0, -.34), (.36, -.3), (.48, 0), (.34, .3), (-.06, .36)]
    return flat(meat, "cream") + flat(meat, "coral_shade").size(.82, .78, 1).at(z=LIFT) + dot(.1, "cream", .16, .04, 2, 6)


def fish(colour, eye="white"):
    tail = flat([(-.22, 0), (-.5, .26), (-.5, -.26)], colour)
    return tail + oval(.78, .46, colour, x=.1) + dot(.06, eye, .28, .05, 1, 5)


def bubbles(colour):
    return dot(.24, colour, -.14, -.2) + dot(.16, colour, .22, .06) + dot(.1, colour, -.06, .34, sides=6)


def dumbbell(colour):
    plates = flat(rect(.13, .62), colour).at(x=.28) + flat(rect(.11, .38), colour).at(x=.43)
    return (flat(rect(.5, .12), colour) + plates.both_sides()).turn(z=35)


def snowflake(colour):
    return flat(rect(.12, 1), colour) + flat(rect(.12, 1), colour).turn(z=60).at(z=.001) + flat(rect(.12, 1), colour).turn(z=-60).at(z=.002)


def flower(petals, heart, count=5):
    petal = oval(.34, .36, petals, y=.3, sides=6)
    return together(petal.turn(z=360 * i / count).at(z=i * .0005) for i in range(count)) + dot(.17, heart, layer=1)


def sunflower():
    return star("gold", 9, .3) + dot(.25, "brown", layer=1, sides=8)


def bean():
    return (oval(.66, .94, "brown") + flat([(-.04, -.4), (.1, -.1), (-.06, .14), (.04, .4), (-.04, .4), (-.14, .1), (0, -.12), (-.12, -.4)], "cream").at(z=LIFT)).turn(z=-28)


def anchor(colour):
    arms = line(arc(.34, 190, 350, 5, (0, -.08)), .12, colour)
    return flat(rect(.12, .74), colour).at(y=-.04) + flat(rect(.44, .11), colour).at(y=.16, z=.001) + dot(.14, colour, y=.36, sides=7) + arms.at(z=.002)


def cup_of_chocolate(colour="brown", paper="wood_light"):
    """A little chocolate cup in pleated paper."""
    return flat([(-.46, .16), (-.3, -.32), (.3, -.32), (.46, .16)], paper) + oval(.92, .34, colour, y=.18, layer=1)


def rice():
    grain = lambda x, y, turn: oval(.2, .34, "cream", x, y, turn=turn, sides=6)
    return together(grain(*g) for g in ((-.26, .2, 30), (.06, .28, -20), (.3, .02, 50), (-.04, -.06, 80), (-.3, -.26, -30), (.14, -.32, 20)))


def scoop():
    return flat([(-.26, .1), (0, -.5), (.26, .1)], "wood_light") + dot(.32, "cream", y=.2, layer=1, sides=8)


def sunny():
    return star("coral", 8, .34) + dot(.26, "white", layer=1, sides=8)


def lure():
    """A wooden fish with two hooks."""
    hook = line(arc(.11, 150, 380, 4), .045, "silver")
    return fish("coral").size(.8, .8, 1).turn(z=14).at(y=.1, z=LIFT) + hook.at(-.12, -.26) + hook.at(.2, -.2)


def squares(colour):
    return flat(rect(.34, .34), colour).row(2, x=.42).row(3, y=.42).at(-.21, -.42)


def sausage():
    ends = flat(rect(.09, .16), "brown").at(y=.46) + flat(rect(.09, .16), "brown").at(y=-.46)
    return ends + oval(.3, .88, "coral_shade", layer=1) + flat(rect(.05, .4), "coral").at(-.05, .06, 2 * LIFT)
