"""Packaging for products. Every function returns a Pack: its body, and the height of the label's centre. A pack stands centred on
the origin, with its front towards +y.

There are .41 m above each board of a shelf, and the delivery box is .38 m deep inside. So no pack is taller than .37 m.
"""

from collections import namedtuple

from shapes import *

Pack = namedtuple("Pack", "body label")


def turned(profile, colours, sides=8, front=64):
    """A lathe with one wide flat side for the label. It has no bottom, because nobody sees it."""
    ways = [radians(90 + front / 2 + (360 - front) * i / (sides - 1)) for i in range(sides)]
    rings = [[(r * cos(way), r * sin(way), z) for way in ways] for r, z in profile]
    return loft(rings, colours, caps=(False, profile[-1][0] > 0))


def ringed(cuts, outline, colours):
    """A skin over one outline that changes its size. cuts: (height, half the width, half the depth)."""
    return loft([[(x * w, y * d, z) for x, y in outline] for z, w, d in cuts], colours, caps=(False, True))


PILLOW = [(1, 0), (.62, 1), (-.62, 1), (-1, 0), (-.62, -1), (.62, -1)]


def bag(colour, ends, width=.285, height=.37, depth=.14):
    """A plump bag, for example for potato chips."""
    w, d, h = width / 2, depth / 2, height
    cuts = [(0, w * .9, d * .2), (h * .12, w, d * .8), (h * .3, w, d), (h * .68, w, d), (h * .88, w * .96, d * .6), (h, w * .92, d * .16)]
    return Pack(ringed(cuts, PILLOW, [ends, colour, colour, colour, ends]), h * .49)


def pouch(colour, top, width=.22, height=.31, depth=.11):
    """A pouch with a wide bottom and a flat seam at the top."""
    w, d, h = width / 2, depth / 2, height
    cuts = [(0, w * .88, d * .9), (h * .1, w, d), (h * .76, w, d * .42), (h, w, d * .12)]
    return Pack(ringed(cuts, PILLOW, [colour, colour, top]), h * .42)


def can(colour, rim="silver", radius=.08, height=.25, band=None):
    """band: another colour around the middle."""
    body = [(radius, .025), (radius, height - .04)]
    colours = [colour]
    if band:
        body[1:1], colours = [(radius, height * .26), (radius, height * .7)], [colour, band, colour]
    lip = radius - .016
    return Pack(turned([(lip, 0), *body, (lip, height)], ["silver", *colours, rim]), height * .48)


def bottle(colour, label, cap, profile="water"):
    """A bottle with a label all around. profile: a row of BOTTLES."""
    low, high, steps = BOTTLES[profile]
    colours = [colour, label] + [colour] * (len(steps) - 5) + [cap, cap]
    return Pack(turned(steps, colours, 7), (low + high) / 2)


# profile: lower and upper end of the label, then [(radius, height)] from the bottom up. The last three points are the cap.
BOTTLES = {
    "water": (.1, .21, [(.062, 0), (.074, .1), (.074, .21), (.07, .26), (.03, .32), (.036, .32), (.036, .37)]),
    "glass": (.06, .17, [(.068, .0), (.07, .06), (.07, .17), (.03, .27), (.026, .34), (.034, .34), (.032, .365)]),
    "wide": (.06, .19, [(.08, 0), (.084, .06), (.084, .19), (.076, .24), (.045, .275), (.052, .275), (.052, .32)]),
    "sport": (.08, .2, [(.074, 0), (.08, .08), (.07, .2), (.08, .27), (.05, .3), (.028, .31), (.028, .36)]),
    "shot": (.045, .13, [(.054, 0), (.058, .045), (.058, .13), (.05, .15), (.034, .16), (.04, .16), (.04, .2)]),
}


def jar(colour, label, lid):
    return Pack(turned([(.08, 0), (.09, .045), (.09, .17), (.072, .205), (.084, .205), (.084, .25)],
                       [colour, label, colour, lid, lid]), .108)


def tube(colour, lid, band):
    """A round box, for example for stacked chips."""
    return Pack(turned([(.076, 0), (.076, .03), (.076, .3), (.08, .3), (.08, .34)], [band, colour, lid, lid]), .17)


def cup(paper, sleeve, lid):
    """A paper cup for coffee to go."""
    return Pack(turned([(.056, 0), (.062, .05), (.076, .165), (.08, .2), (.088, .2), (.088, .222), (.07, .245)],
                       [paper, sleeve, paper, lid, lid, lid], 7), .108)


def tub(colour, lid):
    return Pack(turned([(.094, 0), (.108, .165), (.118, .165), (.118, .21), (.1, .222)], [colour, lid, lid, lid], 10, 56), .088)


def gable(colour, roof, crimp):
    """A carton with a gable top."""
    top = Shape([(x, y, 0) for x, y in rect(.15, .14)] + [(-.075, 0, .07), (.075, 0, .07)],
                [(f, roof) for f in ((0, 1, 5, 4), (2, 3, 4, 5), (1, 2, 5), (3, 0, 4))])
    return Pack(box(.15, .14, .265, colour, .01) + top.at(z=.263) + box(.15, .016, .04, crimp, 0).at(z=.325), .135)


def brick(colour, band, straw):
    """A small carton with a bent straw."""
    drinking = box(.016, .016, .07, straw, 0).at(.035, 0, .25) + box(.06, .016, .016, straw, 0).at(.058, 0, .318)
    return Pack(box(.15, .11, .255, colour, .01) + box(.154, .114, .05, band, 0).at(z=.19) + drinking, .1)


def carton(colour, width=.22, height=.3, depth=.09):
    return Pack(box(width, depth, height, colour, .01), height * .42)


def wrapper(colour, ends, width=.13, height=.29, depth=.09, bare=None):
    """A bar in paper with crimped ends. bare: the colour of the bar, if the top is torn open."""
    crimp = box(width * .94, depth * .3, .03, ends, 0)
    piece = width * .86 / round(width / .06)
    bar = box(piece - .006, depth * .7, .09, bare, 0).row(round(width / .06), x=piece).at(z=height - .09)
    top = bar.at(x=-(width * .86 - piece) / 2) if bare else crimp.at(z=height - .03)
    return Pack(box(width, depth, height - (.085 if bare else .05), colour, .014).at(z=.025) + crimp + top, height * .42)


def flow_pack(colour, ends, width=.23, height=.15, depth=.075):
    """A wide wrapper with crimped ends on the left and right."""
    return Pack(box(width - .04, depth, height, colour, .016) + box(.03, depth * .3, height * .94, ends, 0).at(x=width / 2 - .015, z=.004).both_sides(), height / 2)


def canister(colour, cap):
    """A flat canister with sloping shoulders and a cap next to the middle."""
    side = [(-.115, 0), (.115, 0), (.115, .23), (.08, .305), (-.02, .305), (-.115, .24)]
    return Pack(slab(side, .13, colour, .014).at(z=-.065).upright() + turned([(.04, 0), (.04, .055)], cap, 7).at(-.03, 0, .302), .115)


def card(colour, width=.17, height=.3, cord=None):
    """A cardboard card on a small foot, to which products are fixed. cord: the colour of a loop at the top."""
    sheet = slab([(-width / 2, 0), (width / 2, 0), (width / 2, height - .05), (.035, height), (-.035, height), (-width / 2, height - .05)],
                 .02, colour, 0).at(z=-.01).upright()
    loop = flat(rect(.03, .03), "white").upright().at(y=.01 + LIFT, z=height - .032)      # the hole to hang it up
    if cord:
        loop = line(arc(.034, -50, 230, 6, (0, height + .02)), .014, cord).two_sided().upright()
    return Pack(sheet + loop + box(width * .8, .07, .016, colour, 0), height * .44)


def squeeze_tube(colour, cap):
    """A tube that stands on its cap. Its top is a flat seam."""
    cuts = [(0, .062, .038), (.055, .062, .038), (.055, .078, .045), (.12, .082, .045), (.34, .088, .008)]
    return Pack(ringed(cuts, PILLOW, [cap, cap, colour, colour]), .19)


def spray(colour, head, trigger):
    """A spray bottle. It points to the side, so that the trigger is visible from the front."""
    body = turned([(.074, 0), (.08, .03), (.08, .16), (.034, .25), (.034, .28)], [colour, colour, colour, head])
    return Pack(body + box(.15, .05, .05, head, 0).at(x=.022, z=.28) + box(.022, .03, .075, trigger, 0).turn(y=-18).at(x=.07, z=.215), .095)


def on_stick(cuts, colours):
    """An ice lolly on a wooden stick. cuts: (height, width)."""
    edge = [(1, .5), (.8, 1), (-.8, 1), (-1, .5), (-1, -.5), (-.8, -1), (.8, -1), (1, -.5)]
    ice = ringed([(z, w / 2, .038 if w > .07 else .026) for z, w in cuts], edge, colours)
    return Pack(ice.at(z=.07) + box(.034, .022, .08, "wood_light", 0), .17)


CHOCOLATE = [(0, .12), (.015, .135), (.17, .135), (.17, .12), (.215, .105), (.235, .06)]       # with a bite missing at the top
ROCKET = [(0, .11), (.015, .125), (.09, .125), (.17, .115), (.22, .08), (.25, .03)]


def sandwich():
    """Ice cream between two wafers."""
    wafer = box(.22, .13, .045, "brown", .008)
    return Pack(wafer + box(.21, .12, .07, "cream", 0).at(z=.04) + wafer.at(z=.105), .128)


def roll(tape, core):
    """An upright roll of tape."""
    outer, hole = circle(.115, 12), circle(.06, 12)
    rings = [[(x, y, z) for x, y in ring] for z, ring in ((0, hole), (0, outer), (.1, outer), (.1, hole), (0, hole))]
    return Pack(loft(rings, [tape, tape, tape, core], caps=(False, False)).upright().at(y=-.05, z=.115), .2)
