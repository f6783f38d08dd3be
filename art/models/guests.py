"""The townspeople in evening dress, and the casino's staff. In the casino, the game scales everybody by 0.8."""

import customer as body
from customer import LOOKS, SPINE, oval
from deco import *
from figure import Figure, chain
from skeleton import SIDES

# (customer's look, suit or waistcoat or gown, its colour, its trim, accessory)
EVENING = {
    "lena": ("lena", "gown", "gold", "white", "feather"), "theo": ("theo", "suit", "sky", "night", "coral"),
    "ines": ("ines", "gown", "pink", "gold", "pearls"), "otto": ("otto", "suit", "blue_shade", "gold", "red"),
    "mila": ("mila", "gown", "coral", "gold", "feather"), "kenji": ("kenji", "suit", "gold", "night_deep", "berry"),
    "greta": ("greta", "gown", "aqua", "white", "pearls"), "omar": ("omar", "suit", "orange", "night_deep", "night_deep"),
    "regular": ("ruby", "gown", "mint", "white", "feather"),
    "croupier": ("sami", "waistcoat", "berry", "gold", "night_deep"), "dealer": ("rosa", "waistcoat", "berry", "gold", "night_deep"),
    "barkeeper": ("jonas", "waistcoat", "teal", "gold", "coral"),
}


def on_chest(f, trunk, colour, lift, *rows):
    """A strip of cloth on both sides of the chest. rows: (height, inner x, outer x), from the bottom up."""
    strip = loft([[(x, 0, z) for x in (outer, (inner + outer) / 2, inner)] for z, inner, outer in rows], colour, (False, False), closed=False)
    f.skin(strip.both_sides().onto(trunk, (0, -1, 0)).at(y=lift), *SPINE, soft=.1)


def bow_tie(colour):
    wing = tube([(0, 0, 0), (.085, -.01, 0)], [.014, .046], colour, 4).size(1, .5, 1)
    return (wing.both_sides() + bead(.026, colour)).at(y=.138, z=1.565)


def suit(f, look, trunk, lapel, tie):
    on_chest(f, trunk, "white", .004, (1.22, 0, .012), (1.36, 0, .05), (1.47, 0, .07), (1.55, 0, .075), (1.6, 0, .06))
    on_chest(f, trunk, lapel, .01, (1.2, 0, .014), (1.36, .042, .09), (1.47, .062, .145), (1.55, .068, .115))
    for z in (1.14, 1.05):
        f.skin(bulb(.017, "gold").upright().at(z=z).onto(trunk, (0, -1, 0)).at(y=.005), *SPINE, soft=.1)
    f.skin(bow_tie(tie) + open_lathe([(.108, 1.585), (.098, 1.64)], "white", 8), *SPINE, soft=.1)


def gown(f, look, colour, trim, waist):
    """A gown down to the ankles. It follows the thighs, and further down the shins. waist: the trunk's lowest ring."""
    wide = .8 + .2 * look.build
    rings = [oval(width * wide, depth * wide, z, 0, 12, 2.2)
             for z, width, depth in ((.14, .35, .27), (.22, .32, .24), (.5, .26, .17), (.66, .26, .17), (.92, .25, .185))] + [waist]

    def shares(p):
        if p.z > 1:
            return chain(p, SPINE, .1)
        legs, shins, right = (min(1, max(0, t)) for t in ((1.06 - p.z) / .14, (.66 - p.z) / .16, p.x / .3 + .5))
        if p.z > .8 and p.y < 0:        # the back of the gown stays on the seat while the guest sits
            legs *= .15
        found = {"Hips": 1 - legs} | {side + bone: legs * part * half for side, half in (("Left", 1 - right), ("Right", right))
                                      for bone, part in (("UpLeg", 1 - shins), ("Leg", shins))}
        return {bone: share for bone, share in found.items() if share > .01}

    f.cloth(loft(rings, [trim] + [colour] * 4, (False, False)), shares)
    f.skin(together(bead(.024, "white").at(x * .125, y * .14 * look.build + .015, 1.585 - .075 * max(0, y)) for x, y in arc(1, -10, 190, 8)),
           *SPINE, soft=.1)


def feather(colour):
    plume = tube(smooth([(.2, .1, 2.06), (.25, .08, 2.25), (.22, .02, 2.42), (.12, -.04, 2.46)], 2), [.012, .035, .052, .06, .052, .035, 0], colour, 4)
    return loft([oval(.252, .256, 2.04), oval(.243, .247, 2.09)], "gold", (False, False)) + plume + bead(.045, "sign_teal").at(.21, .15, 2.07)


def dressed(name, look, style, colour, trim, extra):
    f, long = Figure(name, look.size), style == "gown"
    look = look._replace(top=("dress" if long else "plain", colour, trim), legs=("gown" if long else "trousers", colour if long else "night_deep"),
                         shoes="gold" if long else "night_deep", face=tuple(thing for thing in look.face if thing != "shades"))
    rings = body.torso(f, look)
    trunk = f.root.shape
    body.head(f, look)
    body.hair(f, *look.hair)
    for side in SIDES:
        body.arm(f, side, look if long else look._replace(top=("jacket", "white" if style == "waistcoat" else colour, trim)))
        body.leg(f, side, look)
    if long:
        gown(f, look, colour, trim, rings[0])
    else:
        suit(f, look, trunk, trim, extra)
    if extra == "feather":
        f.skin(feather("white" if trim == "white" else "pink"), "Head")
    return f


def guest(name):
    who, *clothes = EVENING[name]
    look = LOOKS[who]
    return dressed("guest_" + name, look._replace(size=1.12) if name == "croupier" else look, *clothes)      # the roulette table is high


FOLDER = "casino"
MODELS = {"guest_" + name: (lambda name=name: guest(name)) for name in EVENING}
