"""Clothes, mannequins and beach things for the clothing store. They are shapes, not models, so their shade is baked together with
the walls. Hanging clothes have their hook at the origin."""

from cloth import moved
from coffee import *
from customer import Look, arm, leg, shades, skirt, skull, torso
from figure import Figure
from motion import posed
from plants import blossom
from props import *
from skeleton import SIDES

CORAL, SAND, FOAM, LAGOON = "#F4796B", "#F7DDA6", "#E9FBF4", "#63CDCB"
RAINBOW = "red", "coral", "orange", "gold", "lime", "mint", "aqua", "teal", "sky", "blue", "lilac", "pink"


def cut(*half):
    """An outline from its right half, from the bottom up."""
    return [*half, *((-x, y) for x, y in half[::-1] if x)]


SHIRT = cut((.22, -.86), (.22, -.44), (.34, -.5), (.42, -.31), (.21, -.1), (.09, -.06))
TOP = cut((.2, -.78), (.19, -.4), (.13, -.28), (.15, -.08), (.09, -.08), (.05, -.22))
DRESS = cut((.41, -1.42), (.17, -.62), (.21, -.36), (.15, -.08), (.09, -.08), (.05, -.24))


def printed(pattern, colour, low=-.78):
    """A pattern on the front of clothes, from just below the arms down to low."""
    if pattern == "stripes":
        return together(flat(rect(.41, .065), colour).at(y=y / 100) for y in range(round(low * 100), -45, 15))
    if pattern == "dots":
        return together(flat(circle(.04, 6), colour).at(.13 * (i % 3 - 1), -.44 - .13 * (i // 3)) for i in range(9))
    if pattern == "flowers":
        bloom = flat([p for a in range(0, 360, 72) for p in (*arc(.085, a - 20, a + 20, 1), *arc(.03, a + 36, a + 36, 1)[:1])], colour)
        return together(bloom.turn(z=40 * i).at(x, y) + flat(circle(.025, 5), "gold").at(x, y, LIFT)
                        for i, (x, y) in enumerate(((-.1, -.38), (.09, -.5), (-.09, -.66), (.1, -.76))))
    if pattern == "sun":
        return flat(arc(.12, 0, 180, 7), colour).at(y=-.5) + flat(rect(.3, .035), colour).row(2, y=-.06).at(y=-.54)
    return Shape()


def hung(outline, colour, pattern="", trim="white", thick=.07):
    """Clothes on a hanger, or only the hanger if there is no outline."""
    hook = rod((0, 0, -.07), (0, 0, .03), .01, "gold", 3)
    if not outline:
        return hook + tube([(.17, 0, -.1), (0, 0, -.03), (-.17, 0, -.1)], .012, "wood", 3, caps=False)
    return (slab(outline, thick, colour, 0).at(z=-thick / 2) + printed(pattern, trim).at(z=thick / 2 + LIFT)).upright() + hook


def rail(length, clothes, metal="gold", turn=-62):
    """A rail along x with clothes, (outline, colour, pattern, trim). They are turned, so that one sees more than their edges."""
    step = length / len(clothes)
    return rod((-length / 2, 0, .04), (length / 2, 0, .04), .025, metal, 6) + together(
        hung(*each).turn(x=2 * (i % 3) - 2, z=turn + 5 * (i * 5 % 3 - 1)).at(step * (i + .5) - length / 2) for i, each in enumerate(clothes))


def stand_rail(length, clothes, height=1.95, metal="gold"):
    """A rail on wheels."""
    leg_ = rod((length / 2 + .06, 0, .1), (length / 2 + .06, 0, height + .04), .03, metal, 6) + box(.08, .62, .06, metal, 0).at(length / 2 + .06, 0, .08)
    wheel = ball(.05, "ink", 0).at(length / 2 + .06, .27, .05)
    return ((leg_ + wheel + wheel.at(y=-.54)).both_sides() + rail(length, clothes, metal).at(z=height)
            + rod((-length / 2 - .06, 0, .32), (length / 2 + .06, 0, .32), .025, metal, 4))


def folded(colours):
    """A stack of folded shirts."""
    layer = lambda size, z: [(x, y, z) for x, y in rect(.42 * size, .36 * size)]
    return together(loft([layer(.93, 0), layer(1, .03), layer(.93, .076)], colour, (False, True)).turn(z=4 * (i % 3) - 4).at(z=.08 * i)
                    for i, colour in enumerate(colours))


def straw_hat(band="coral", colour="#F3CE85"):
    return lathe([(.41, .0), (.42, .03), (.225, .05), (.222, .1), (.2, .2), (.11, .235), (0, .235)], [colour, colour, band] + [colour] * 3, 14)


def beach_bag(colour, stripe="white"):
    body = lathe([(.16, 0), (.2, .1), (.22, .2), (.24, .34), (.21, .34), (0, .3)], [colour, stripe, colour, "wood", "wood_shade"], 10).size(1, .6, 1)
    return body + tube([(x, .1, .32 + z) for x, z in arc(.13, 0, 180, 5)], .014, "wood", 3, caps=False).row(2, y=-.2)


def flip_flops(colour, strap="white"):
    sole = [(x * (.06 + .012 * (y > 0)), y * .15) for x, y in circle(1, 8)]
    one = slab(sole, .03, colour, 0) + tube([(.055, -.02, .03), (0, .07, .05), (-.055, -.02, .03)], .012, strap, 3, caps=False)
    return one.at(x=.08).both_sides()


def sunglasses(colour="ink", frame="gold", sides=8):
    """Lie flat and are two metres wide."""
    lens = slab([(x * .43, y * .36 - .04 * (y > 0)) for x, y in circle(1, sides)], .07, frame, 0)
    lens += flat(circle(.33, sides), colour).size(1.08, .9, 1).at(z=.08)
    return lens.at(x=.5).both_sides() + slab(rect(.3, .1), .07, frame, 0).at(y=.1)


def mannequin(top, legs, clip="Idle", moment=.1, hat=Shape(), glasses=False, build=.94, waist=.9, skin="#FFF1DE", foot="gold"):
    """A mannequin with a body like that of the townspeople, but without a face. hat: stands on its head."""
    wear = Look(skin, ("", ""), top, legs, skin, build, 1, waist)
    f = Figure("mannequin")
    f.skin(skull(skin) + lathe([(.092, 1.55), (.083, 1.75)], skin, 8) + hat.at(z=2.06) + (shades("") if glasses else Shape()), "Head")
    trunk = torso(f, wear)
    for side in SIDES:
        arm(f, side, wear)
        leg(f, side, wear)
    if legs[0] == "skirt":
        skirt(f, wear, trunk)
    return Shape(moved(f, posed(clip, moment)), f.root.shape.faces) + disc(.33, .03, foot, 14).at(z=-.012)


def surfboard(colour="gold", stripe="white", accent="coral"):
    half = (.08, 0), (.2, .25), (.29, .8), (.29, 1.4), (.2, 2.05), (.08, 2.42), (0, 2.5)
    board = slab(cut(*half), .07, colour, 0, side="white")
    band = lambda y, tone: flat([(-.29, y), (.29, y), (.29, y + .16), (-.29, y + .16)], tone)
    art = layered(flat(rect(.06, 2.36), stripe).at(y=1.24), band(.9, accent) + band(1.14, stripe))
    return (board + art.at(z=.075)).upright()


def parasol(colours=("coral", "white"), radius=1.35, height=3.0, pole="white", panels=range(8)):
    """A parasol with a scalloped edge. It is open, so it needs an inside."""
    panel = Shape()
    for i in panels:
        (a, b), (c, d) = arc(1, 45 * i, 45 * i + 45, 1)
        middle = (a + c) * .5, (b + d) * .5
        at = lambda p, far, z: (p[0] * radius * far, p[1] * radius * far, z)
        points = [(0, 0, .62), at((a, b), .6, .44), at((c, d), .6, .44), at((c, d), 1, 0), at(middle, 1.04, -.12), at((a, b), 1, 0)]
        panel += Shape(points, [((0, 1, 2), colours[i % 2]), ((1, 5, 4, 3, 2), colours[i % 2])]).two_sided()
    return panel.at(z=height - .6) + rod((0, 0, 0), (0, 0, height), .035, pole, 6) + ball(.06, "gold", 0).at(z=height + .06)


def beach_ball(radius=.28):
    tones = "coral", "white", "gold", "white", "teal", "white"
    rings = [[(r * x, r * y, z) for x, y in circle(1, 12)] for r, z in arc(radius, -90, 90, 6)]
    skin = loft(rings, "white", (False, False))
    return Shape(skin.points, [(corners, tones[i % 12 // 2]) for i, (corners, _) in enumerate(skin.faces)]).turn(x=24, y=16).at(z=radius)


def deckchair(colours=("aqua", "white")):
    frame = (rod((.34, .62, .03), (.34, -.55, 1.1), .03, "wood") + rod((.34, -.45, .03), (.34, .35, .62), .03, "wood")).both_sides()
    seat = [(.58, .34), (.25, .3), (-.1, .42), (-.36, .72), (-.56, 1.1)]
    strips = together(loft([[(x - .062, y, z), (x + .062, y, z)] for y, z in seat], colours[i % 2], (False, False), closed=False).two_sided()
                      for i, x in enumerate((-.25, -.125, 0, .125, .25)))
    return frame + strips + rod((-.36, -.55, 1.1), (.36, -.55, 1.1), .03, "wood") + rod((-.36, .58, .34), (.36, .58, .34), .03, "wood")


def sandcastle():
    tower = lathe([(.14, 0), (.12, .24), (.14, .24), (.14, .3), (0, .3)], "#EFCB8A", 8)
    flag = rod((0, 0, .3), (0, 0, .56), .01, "white", 3) + Shape([(0, 0, .56), (.15, 0, .5), (0, 0, .44)], [((0, 1, 2), "coral")]).two_sided()
    return tower.at(.2).both_sides() + box(.44, .2, .2, "#EFCB8A", 0) + (tower.size(1.2) + flag.at(z=.06)).at(y=-.12)


def starfish(colour="orange"):
    return slab([p for a in range(0, 360, 72) for p in (*arc(.16, a, a, 1)[:1], *arc(.07, a + 36, a + 36, 1)[:1])], .04, colour, 0)


def crab():
    claw = rod((.12, .04, .1), (.2, .16, .12), .02, "coral") + ball(.05, "coral", 0).size(1, 1.4, .7).at(.2, .2, .13)
    legs = together(tube([(.1, y, .09), (.22, y * 1.4, .12), (.27, y * 1.6, 0)], [.018, .015, 0], "coral_shade", 3) for y in (.02, -.04, -.1))
    eye = rod((.04, .08, .12), (.05, .1, .2), .01, "coral", 3) + ball(.025, "eye", 0).at(.05, .1, .21)
    return ball(.14, "coral").size(1.2, .85, .6).at(z=.1) + (claw + legs + eye).both_sides()


def plush_gull():
    """A gull in sunglasses, the most popular souvenir."""
    return gull() + sunglasses("ink", "coral").size(.105).upright().at(y=.265, z=.49)


MODELS = {}
