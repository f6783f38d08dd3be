"""The blackjack table, a half circle. The player is at +y, and the dealer at the straight side."""

from deco import *
from lettering import text
from roulette import stack

FOLDER = "casino"
FELT, BET = .8065, (0, .5)
SHOE, TRAY = (-.78, -.16, .93), (.78, -.22, .9)


def outline(less):
    return [(x * (1.1 - less), y * (.9 - less) - .1) for x, y in arc(1, 0, 180, 24)] + [(less - 1.1, less - .46), (1.1 - less, less - .46)]


def on_curve(drawing, radius):
    """Bends a drawing into an arc around the dealer."""
    return drawing.bend(lambda p: Vector((*polar(radius - p.y, 90 + 57.3 * p.x / radius), p.z))).at(y=-1.3)


def card_back():
    return layers(flat(rect(.13, .18), "white"), flat(rect(.114, .164), "velvet"), sparkle(.045, "gold").size(1, 1.4, 1), lift=.001)


def blackjack():
    m = Lit("CasinoBlackjackTable", dusk=(.62, .62, .76), reach=.35)
    ring = lambda less, z: [(x, y, z) for x, y in outline(less)]
    print_ = layers(band(1.395, 1.485, "gold", 62, 118, 24).at(y=-1.3), band(1.402, 1.478, "night", 62.3, 117.7, 24).at(y=-1.3),
                    on_curve(text("BLACKJACK PAYS 3 TO 2", .046, "pearl", fine=2, spacing=1.25), 1.44), lift=.001)
    print_ += band(.068, .076, "gold", steps=28).at(*BET) + shell(.15, ("felt_light",), 7, 170, 4).turn(z=180).at(.5, .44).both_sides()
    shoe = slab([(-.14, 0), (.12, 0), (.12, .06), (.04, .15), (-.14, .15)], .17, "berry", .01).bend(lambda p: Vector((p.z - .085, p.x, p.y)))
    shoe += card_back().size(1, .62, 1).turn(x=-48).at(y=.084, z=.108) + shell(.04, ("gold",), 5, 160, 5).upright().at(y=.122, z=.01)
    stacks = together(stack(value, 3 + (3 * i + row) % 3, .03).at(.066 * (2 * i + side - 4.5), -.265 - .066 * row, .018)
                      for i, value in enumerate(CHIPS) for side in (0, 1) for row in (0, 1))
    rack = box(.7, .165, .016, "gold", .006).at(y=-.298) + flat(rect(.68, .145), "velvet").at(y=-.298, z=.018) + stacks
    tray = box(.17, .22, .05, "gold", .01) + box(.13, .18, .088, "white", 0) + card_back().at(z=.089)
    leg = open_lathe([(.3, 0), (.3, .06), (.18, .14), (.25, .6)], ["gold", "gold", "velvet"], 10)
    m.add(loft([ring(.1, .6), ring(.03, .62), ring(.03, .65), ring(.03, .74), ring(0, .76), ring(0, .82), ring(.03, .85), ring(.07, .845), ring(.095, .8)],
               ["gold", "gold", "velvet", "gold", "berry", "berry", "berry", "berry"], (True, False)),
          loft([ring(.08, FELT - .004), ring(.25, FELT - .004), [(0, .15, FELT - .004)] * len(outline(0))], "felt", (False, False)),
          leg.at(.5, .02).both_sides())
    m.node("Dealer's things", rack + shoe.at(SHOE[0], SHOE[1] - .06) + tray.at(*TRAY[:2]), at=(0, 0, FELT - .004)).shades = False
    m.node("Print", print_, at=(0, 0, FELT - .002)).shades = False
    m.solid(2.2, 1.26, .86, at=(0, .17, 0))
    m.lamp((0, .25, 1.5), 2, 2.2)
    m.lamp((0, 1.5, .8), 2, .8)
    return m


MODELS = {"blackjack": blackjack}
