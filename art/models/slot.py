"""The casino's slot machines."""

import emblems
from deco import *
from lettering import text

# (colour of the body, colour of its lights, name, symbols of the three reels)
THEMES = {"coral": ("coral", "sign_coral", "LUCKY", "bws swb lwb"), "teal": ("teal", "sign_teal", "WAVES", "sbl wbs lbw"),
          "plum": ("plum", "sign_pink", "PEARL", "rch dcr hcd")}
SIDE = (-.3, .1), (.25, .1), (.25, .72), (.46, .81), (.46, .9), (.255, .99), (.175, 1.68), (.3, 1.72), (.3, 1.99), (-.3, 1.99)
SCREEN, TILT = (0, .215, 1.335), 6.6


def pink_shell():
    return layers(shell(.88, ("sign_pink", "lit_rose"), 5, 125).at(y=-.42), emblems.dot(.13, "lamp_white", y=-.34))


def lifebuoy():
    return together(flat(arc(.46, 45 * i, 45 * i + 45, 2) + arc(.24, 45 * i + 45, 45 * i, 1), ("lit_red", "reel")[i % 2]) for i in range(8))


def sailboat():
    return (flat([(-.46, -.2), (-.3, -.44), (.32, -.44), (.48, -.2)], "moonlit") + flat([(-.42, -.13), (-.04, -.13), (-.04, .34)], "sign_gold")
            + flat([(.03, -.13), (.42, -.13), (.03, .48)], "reel"))


def sun():
    glasses = together(flat([(x - .11, .13), (x - .07, -.01), (x + .07, -.01), (x + .11, .13)], "lit_plum") for x in (-.115, .115))
    smile = flat([(-.11, -.1), (-.05, -.18), (.05, -.18), (.11, -.1)], "lit_red")
    return layers(emblems.star("lit_gold", 8, .33), emblems.dot(.29, "sign_gold", sides=8), glasses + smile)


def crown():
    pearls = together(emblems.dot(.09, "reel", x, y, sides=6) for x, y in ((-.45, .3), (0, .42), (.45, .3)))
    return layers(emblems.crown("sign_gold"), pearls + emblems.dot(.12, "lit_red", y=-.12, sides=4))


def diamond_ring():
    diamond = flat([(-.36, .28), (0, -.04), (.36, .28), (.2, .5), (-.2, .5)], "moonlit")
    return layers(band(.2, .35, "sign_gold", steps=8).at(y=-.15), diamond, flat([(-.16, .28), (0, -.04), (.16, .28)], "reel"))


def top_hat():
    hat = [(-.54, -.14), (-.32, -.38), (.32, -.38), (.54, -.14), (.28, -.22), (.36, .46), (-.36, .46), (-.28, -.22)]
    return layers(flat(hat, "sign_lilac"), flat([(-.28, -.22), (.28, -.22), (.3, -.04), (-.3, -.04)], "lit_red"))


def drink():
    glass = [(-.5, .46), (-.05, -.06), (-.05, -.34), (-.28, -.46), (.28, -.46), (.05, -.34), (.05, -.06), (.5, .46)]
    return layers(flat(glass, "reel"), flat([(-.32, .34), (0, -.02), (.32, .34)], "lit_gold"), emblems.dot(.11, "lit_red", y=.22))


SYMBOLS = {"s": pink_shell, "l": lifebuoy, "b": sailboat, "w": sun, "c": crown, "r": diamond_ring, "h": top_hat, "d": drink}


def reels(shown):
    """The picture on the screen while nobody plays. Otherwise, the game covers it."""
    picture = Shape()
    for i, reel in enumerate(shown.split()):
        strip = flat(rect(.205, .5), "night_sea") + flat(rect(.205, .17), "reel_lit").at(z=.002)
        symbols = together(SYMBOLS[kind]().size(.155, .155, .4).at(y=.167 * (1 - row)) for row, kind in enumerate(reel))
        picture += (strip + symbols.at(z=.004)).at(x=.222 * (i - 1))
    return picture


def slot(theme="coral", reserved=False):
    body, light, name, shown = THEMES[theme]
    m = Lit("slot_" + theme, dusk=(.8, .76, .86), reach=.45)
    on_screen = lambda drawing: drawing.upright().turn(x=TILT).at(*SCREEN)
    button = lambda radius, colour: open_lathe([(radius, 0), (radius * .85, .022), (0, .026)], colour, 6)
    deck = flat(rect(.7, .17), "night_deep").at(z=LIFT) + button(.04, "lamp").row(3, x=.105).at(x=.05) + button(.068, "sign_gold").at(x=-.2)
    crest = layers(shell(.5, ("gold",), 7, 170), shell(.45, (light, "lamp"), 7, 170, 3).at(y=.012))
    back = layers(flat(rect(.72, 1.7, .08, 1), "gold"), flat(rect(.66, 1.64, .06, 1), "night"),
                  shell(.3, ("gold",), 5, 150, 5).at(y=.22) + together(flat(rect(.44, .03), "gold").at(y=-.3 - .09 * i) for i in range(4)))
    m.add(
        box(.92, .66, .12, "night_deep", 0),
        slab(SIDE, .84, body, 0).bend(lambda p: Vector((p.z - .42, p.x, p.y))),
        tube([(.425, y, z) for y, z in SIDE[1:9]], .036, "gold", 4).both_sides(),
        on_screen(layers(flat(rect(.79, .66), "night_deep"), flat(rect(.72, .56, .04, 1), "sign_gold"), flat(rect(.68, .52), "lit_ink")).at(z=LIFT)),
        on_screen(bulb(.015).row(7, x=.1).row(2, y=.61).at(-.3, -.305, 2 * LIFT)),
        deck.turn(x=-23.7).at(y=.357, z=.945),
        layers(flat(rect(.62, .42, .06, 1), "night"), shell(.28, ("gold",), 5, 150, 5).at(y=-.14)).upright().at(y=.25 + LIFT, z=.43),
        flat(rect(.79, .21), "night_deep").upright().at(y=.3 + LIFT, z=1.85),
        together(flat(rect(.035, high), "gold").at(x, .3 + high / 2) for x, high in ((-.08, 1.1), (0, 1.35), (.08, 1.1))).upright().turn(z=-90).at(.42 + LIFT, -.06).both_sides(),
        box(.92, .66, .04, "gold", 0).at(z=1.97),
        crest.upright().at(y=.2, z=2) + crest.upright().turn(z=180).at(y=.17, z=2),
        back.upright().turn(z=180).at(y=-.3 - LIFT, z=1.04),
        pearl(.07, "lamp_white").at(y=.25, z=2.06),
        tube([(-.42, .1, 1.02), (-.51, .12, 1.05), (-.52, .22, 1.42)], .02, "gold", 4, caps=False) + pearl(.055, "red").at(-.52, .23, 1.46),
    )
    # On a reserved machine, the game hides the name and shows its own sign there.
    m.node("Name", text("RESERVED" if reserved else name, .115 if reserved else .14, "sign_gold", fine=2 - reserved).upright(), at=(0, .31, 1.85))
    m.node("Screen", reels(shown).at(z=4 * LIFT).upright().turn(x=TILT), at=SCREEN)
    m.mark("Close frame", at=(0, 1.1, 1.44), turn=180)
    m.mark("Look at", at=(0, .34, 1.2))
    m.mark("Sparkles", at=(0, .35, 1.7))
    m.solid(.94, .8, 2.45, at=(0, .07, 0))
    m.lamp((0, .7, 1.4), 1.7, 1.6)
    m.lamp((0, .6, 2.6), 1.6, 1.2)
    m.lamp((0, -.9, 1.5), 1.7, 1.2)
    return m


FOLDER = "casino"
MODELS = {"slot_" + theme: (lambda theme=theme: slot(theme)) for theme in THEMES}
