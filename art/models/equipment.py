"""Equipment: order computer, rubbish bin, charger and self-checkout."""

from brand import emblem
from emblems import bolt
from lettering import text
from model import Model
from shapes import *


def order_computer():
    """The computer on the counter. Its user is in front (+y)."""
    m = Model("order_computer", reach=.3)
    keys = flat(rect(.045, .03), "white").row(8, x=.056).row(3, y=.042).at(-.196, -.042, .03 + LIFT)
    m.add(
        box(.34, .22, .03, "silver", .01).at(y=-.06),
        box(.08, .06, .18, "silver", .015).at(y=-.1, z=.02),
        box(.66, .07, .44, "white", .025).at(y=-.07, z=.15),
        slab(rect(.6, .385, .02, 1), .006, "ink", 0).upright().at(y=-.036, z=.37),
        emblem(.22).upright().turn(z=180).at(y=-.105 - LIFT, z=.37),
        (box(.5, .17, .03, "ink_soft", .01) + keys).at(y=.14),
        box(.06, .09, .03, "ink_soft", .012).at(-.32, .14),
    )
    # The screen shows a shopping cart, large enough to be seen from across the shop.
    cart = (line([(-.17, .085), (-.12, .085), (-.07, -.075), (.12, -.075)], .022, "ink")
            + flat([(-.085, -.04), (.125, -.04), (.155, .06), (-.115, .06)], "ink")
            + flat(circle(.023, 8), "ink").at(-.045, -.122).row(2, x=.14))
    goods = sum(flat(rect(.062, high), colour).at(x, .06 + high / 2) for x, high, colour in ((-.05, .055, "lamp_red"), (.022, .08, "sign_gold"), (.094, .045, "sign_teal")))
    page = flat(rect(.56, .35), "screen") + flat(rect(.44, .315, .04), "lamp_white").at(z=LIFT) + (cart + goods).at(z=2 * LIFT)
    m.node("Screen", page.upright(), at=(0, -.03 + LIFT, .37))
    m.solid(.66, .36, .6, at=(0, .04, 0))
    return m


def rubbish_bin():
    """Wide enough for a delivery box. "Drop" is its opening."""
    m = Model("rubbish_bin", reach=.6)
    wide, deep, high = 1.3, .95, 1.0
    ring = lambda w, d, z: [(x, y, z) for x, y in rect(w, d, .08, 2)]
    shell = loft([ring(wide - .16, deep - .16, .12), ring(wide, deep, high)], "leaf_shade", caps=(True, False))
    inside = loft([ring(wide - .22, deep - .22, .2), ring(wide - .07, deep - .07, high)], "ink", caps=(True, False))
    m.add(
        shell, Shape(inside.points, [(face[::-1], colour) for face, colour in inside.faces]),
        line(rect(wide + .02, deep + .02, .08, 2), .1, "leaf", closed=True).at(z=high + .012),
        loft([ring(wide + .08, deep + .08, high - .06), ring(wide + .08, deep + .08, high + .01)], "leaf", caps=(False, False)),
        (lathe([(.09, -.03), (.09, .03)], "rubber", 10).turn(y=90).at(wide / 2 - .2, deep / 2 - .16, .09)
         + lathe([(.09, -.03), (.09, .03)], "rubber", 10).turn(y=90).at(wide / 2 - .2, .16 - deep / 2, .09)).both_sides(),
        slab(rect(.5, .42, .06, 1), .014, "white", 0).upright().turn(x=-5).at(y=deep / 2 - .045, z=.56),
        arrows().size(.32, .32, 1).at(z=.014 + LIFT).upright().turn(x=-5).at(y=deep / 2 - .045, z=.56),
    )
    lid = box(wide + .06, deep + .04, .05, "leaf", .02).at(y=(deep + .04) / 2)
    m.node("Lid", lid.turn(x=91), at=(0, -deep / 2 - .01, high - .01))
    m.mark("Drop", at=(0, 0, .45))
    m.solid(wide + .08, deep + .08, high)
    return m


def arrows():
    """The recycling sign: three arrows in a circle."""
    arrow = flat(rect(.34, .15), "leaf") + flat([(.17, -.17), (.4, 0), (.17, .17)], "leaf").at(x=-.01, z=.0005)
    return together(arrow.at(y=.3).turn(z=120 * i) for i in range(3))


def ev_charger():
    """The plug hangs next to the screen. "Cable" is where its cable begins."""
    m = Model("ev_charger", reach=.8)
    m.add(
        box(1.1, .9, .12, "kerb", .03),
        box(.84, .5, 1.5, "white", .08, segments=2).at(z=.1),
        box(.88, .54, .3, "leaf", .08, segments=2).at(z=1.62),
        box(.9, .56, .05, "gold", .02).at(z=1.6),
        bolt("white").size(.24, .24, 1).upright().at(y=.27 + LIFT, z=1.78),
        slab(rect(.56, .42, .05), .03, "gloss_ink", .01).upright().at(y=.24, z=1.26),
        slab(rect(.62, .5, .07), .02, "leaf", .01).upright().at(y=.24, z=.5),
        emblem(.36).upright().at(y=.26 + LIFT, z=.49),
        box(.14, .2, .26, "ink_soft", .03).at(x=-.45, y=.08, z=.98),
        box(.12, .12, .14, "ink_soft", .03).at(x=-.46, y=-.1, z=.78),
    )
    m.node("Status light", slab(rect(.5, .05, .02, 1), .02, "sign_teal", 0).upright(), at=(0, .25, .94))
    m.mark("Screen", at=(0, .274, 1.26))
    m.add(slab(rect(.56, .42, .05), .03, "gloss_ink", .01).upright().turn(z=180).at(y=-.24, z=1.26))
    m.mark("Back screen", at=(0, -.274, 1.26), turn=180)
    # Like a nozzle, people hold the plug at its origin, and it points towards +x and down.
    barrel = lathe([(.04, -.07), (.075, -.02), (.08, .16), (.084, .17), (.084, .2), (.07, .21), (.06, .32), (.045, .32), (0, .3)],
                   ["leaf", "leaf", "white", "sign_teal", "white", "white", "ink", "ink"], 10).turn(y=90)
    grip = tube([(.02, 0, 0), (-.06, 0, -.08), (-.13, 0, -.22)], [.05, .047, .04], "ink", 8)
    plug = m.node("Plug", (barrel + grip).turn(y=38), at=(-.68, .08, 1.27))
    plug.mark("Tail", at=(-.23, 0, -.09))
    plug.node("Glow", lathe([(.075, .225), (.105, .235), (.105, .255), (.075, .265)], "sign_teal", 10).turn(y=128)).shades = False
    m.mark("Cable", at=(-.47, -.1, .8))
    m.solid(1.1, .9, 1.95)
    return m


def pictured_charger():
    """For pictures: adds the cable and the battery on the screen, which the game makes itself."""
    m = ev_charger()
    cable = smooth([(-.47, -.1, .8), (-.62, -.06, .62), (-.74, .02, .36), (-.92, .08, .42), (-.97, .08, .85), (-.91, .08, 1.19)])
    battery = flat(rect(.38, .2, .04), "white") + flat(rect(.32, .14, .02), "leaf").at(z=LIFT) + flat(rect(.04, .08), "white").at(x=.215)
    m.add(tube(cable, .036, "orange", 8), battery.upright().at(y=.275, z=1.26))
    return m


def self_checkout():
    """Shoppers stand in front (+y), scan in the middle and pack on their right."""
    m = Model("self_checkout", reach=.6)
    m.add(
        box(.98, .62, .1, "ink", .02),
        box(.62, .56, 1.08, "cream", .04).at(x=.19, z=.08),
        box(.66, .62, .06, "silver", .02).at(x=.19, z=1.14),
        slab(rect(.46, .7, .06), .02, "blue", .01).upright().at(x=.19, y=.27, z=.62),
        text("SCAN", .1, "white", fine=2).upright().at(x=.19, y=.29 + LIFT, z=.78),
        flat(rect(.22, .22, .03, 1), "gloss_ink").at(x=.19, y=.12, z=1.2 + LIFT), flat(rect(.18, .025), "lamp_red").at(x=.19, y=.12, z=1.2 + 2 * LIFT),
        # screen, a light on a pole, card reader
        box(.09, .08, .3, "ink", .015).at(x=.19, y=-.2, z=1.18),
        box(.5, .07, .4, "ink", .025).at(x=.19, y=-.18, z=1.42),
        tube([(.48, -.22, 1.15), (.48, -.22, 2.02)], .022, "silver", 6), lathe([(.055, 0), (.055, .13), (.03, .15)], "sign_teal", 8).at(.48, -.22, 2.02),
        (box(.13, .17, .05, "slate", .015) + flat(rect(.09, .07), "screen").at(y=.03, z=.05 + LIFT)).turn(x=-20).at(.41, .12, 1.23),
        # packing shelf
        box(.34, .56, .06, "silver", .02).at(x=-.32, z=.86),
        box(.08, .4, .8, "ink_soft", .015).at(x=-.32, z=.08),
    )
    bars = sum(flat(rect(wide, .13), "ink").at(x, .04) for x, wide in ((-.1, .02), (-.065, .01), (-.03, .03), (.01, .01), (.045, .02), (.09, .03)))
    page = flat(rect(.44, .33), "screen") + flat(rect(.3, .18, .03), "lamp_white").at(y=.04, z=LIFT)
    page += (bars + text("WELCOME", .04, "ink", fine=1).at(y=-.11)).at(z=2 * LIFT)
    m.node("Screen", page.upright(), at=(.19, -.145 + LIFT, 1.62))
    m.mark("Scan point", at=(.19, .12, 1.2))
    m.mark("Bag point", at=(-.32, 0, .92))
    m.solid(1.0, .64, 1.85)
    return m


MODELS = {"order_computer": order_computer, "rubbish_bin": rubbish_bin, "ev_charger": ev_charger, "self_checkout": self_checkout}
PICTURED = MODELS | {"ev_charger": pictured_charger}
