"""The barista, what is served in cafés and on which tray, and the guests' animation clips."""

from math import cos, sin

from bakery import BAKED, GOLDEN
from crew import badge
from customer import Look, customer, oval
from emblems import bean
from figure import Figure
from model import Model
from motion import LEFT, RIGHT, seated, wave
from props import *
from skeleton import SIDES


def barista():
    """A barista with a beret, a neckerchief and an apron down to the knees."""
    f = customer("barista", Look("skin_3", ("bob", "hair_black"), ("apron", "white", "brown"), ("trousers", "ink"), "wood_shade",
                                 .96, 1.0, .92, ("lashes",)))
    beret = lathe([(.2, 0), (.27, .06), (.22, .13), (0, .16)], "red", 12) + rod((0, 0, .15), (0, 0, .21), .018, "red")
    f.skin(beret.turn(y=13).at(.02, 0, 2.11), "Head")
    f.skin(hoop(.1, .035, ("gold",), 8, 4).at(z=1.61) + lathe([(0, -.12), (.06, 0)], "gold", 4).at(y=.14, z=1.6), "Spine1")
    apron = loft([oval(width, depth, z)[:6] for z, width, depth in ((.62, .27, .2), (1.0, .25, .2))], "brown", (False, False), closed=False)
    f.cloth(apron.two_sided(), lambda p: {"Hips": 1} if p.z > .9 else {"Hips": .3, "LeftUpLeg" if p.x < 0 else "RightUpLeg": .7})
    badge(f, bean(), .186, 1.415, .08)
    return f


def served(name, held, portion, lips, grip):
    """Something to eat or drink on its saucer. The game tints the saucer, and cups with it.
    held: what the guest lifts. portion: the part of it that is gone afterwards. lips, grip: where mouth and right hand touch it."""
    saucer = lathe([(.07, 0), (.12, .016), (.124, .024), (.08, .014), (0, .012)], ["paint"] * 3 + ["white"], 16)
    m = Model(name, saucer, stands=False, reach=0)
    lifted = m.node("Held", held, at=(0, 0, .012))
    lifted.node("Portion", portion)
    lifted.mark("Lips", lips)
    lifted.mark("Grip", grip)
    return m


def coffee_cup():
    bowl = lathe([(.04, 0), (.072, .045), (.082, .115), (.072, .115), (.06, .045), (0, .025)],
                 ["paint", "paint", "white", "cream_shade", "wood"], 16)
    handle = tube([(.068 + x, 0, .066 + z) for x, z in arc(.04, -95, 75, 6)], .012, "paint", 5, caps=False)
    heart = flat([(0, -.036), *arc(.018, -30, 170, 5, (.017, .008)), *arc(.018, 10, 210, 5, (-.017, .008))], "cream")
    coffee = layered(flat(circle(.069, 16), "brown"), flat(circle(.056, 16), "wood"), heart).size(1, 1, .3).at(z=.094)
    return served("coffee_cup", bowl + handle, coffee, (0, -.082, .115), (.1, -.02, .06))


def pastry():
    """A sweet bun with icing."""
    bun = lathe([(.075, 0), (.094, .03), (.09, .052), (.055, .082), (0, .092)], [GOLDEN, GOLDEN, BAKED, BAKED], 14)
    icing = tube([(.0045 * i * cos(i), .0045 * i * sin(i), .097 - .00007 * i * i) for i in range(12)], .009, "white", 3)
    return served("pastry", None, bun + icing, (0, -.088, .07), (.085, 0, .02))


def tray():
    profile = [(0, 0), (.28, 0), (.3, .012), (.3, .036), (.285, .036), (.275, .02), (0, .02)]
    return Model("tray", lathe(profile, ["gold_shade", "gold", "gold", "gold", "gold", "wood_shade"], 20), stands=False, reach=0)


# sitting at a table whose top is .335 above the seat, with the feet on the chair's rung

def at_table(p, t):
    seated(p, t, (.3, -.43))
    for side, x in SIDES.items():
        p.hand(side, x * .25 - .03, .33 + .01 * x, .395, (-x * .55, 1, -.1), (-x * .2, 0, -1), elbow=(.8, -.4, -.6))
        p.grip(side, .15)


def hold_cup(p, t):
    """Only for the right arm: holds a cup. The game moves the hand to it."""
    at_table(p, t)
    p.hand(RIGHT, .27, .32, .44, (-.5, .85, .15), (-.85, -.5, 0), elbow=(.7, -.3, -.9))
    p.grip(RIGHT, .55)


def talk(p, t):
    """Only for the left arm: gestures with an open hand."""
    at_table(p, t)
    p.hand(LEFT, -.27 - .05 * wave(t), .36, .53 + .04 * wave(t, .1, 2), (-.35 * wave(t), 1, .45), (.6, -.2, 1), elbow=(.6, -.4, -1))
    p.grip(LEFT, .12 + .08 * wave(t, 0, 2))


CLIPS = {"AtTable": (at_table, 4), "HoldCup": (hold_cup, 4), "Talk": (talk, 1.4)}

FOLDER = "cafes"
MODELS = {"barista": barista, "coffee_cup": coffee_cup, "pastry": pastry, "tray": tray, "clips": lambda: Figure("clips", clips=CLIPS)}
