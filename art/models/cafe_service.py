"""The barista, her tray and cups, and the animation clips for cafés."""

from crew import badge
from customer import Look, customer, oval
from emblems import bean
from figure import Figure
from model import Model
from motion import LEFT, RIGHT, look, path, seated, stand, wave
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


def coffee_cup():
    """The handle is on the drinker's right. The game tints cup and saucer, and hides the coffee when the cup is empty."""
    m = Model("coffee_cup", lathe([(.07, 0), (.12, .016), (.124, .024), (.08, .014), (0, .012)], ["paint"] * 3 + ["white"], 16),
              stands=False, reach=0)
    bowl = lathe([(.04, 0), (.072, .045), (.082, .115), (.072, .115), (.06, .045), (0, .025)],
                 ["paint", "paint", "white", "cream_shade", "wood"], 16)
    handle = tube([(.068 + x, 0, .066 + z) for x, z in arc(.04, -95, 75, 6)], .012, "paint", 5, caps=False)
    heart = flat([(0, -.036), *arc(.018, -30, 170, 5, (.017, .008)), *arc(.018, 10, 210, 5, (-.017, .008))], "cream")
    coffee = layered(flat(circle(.069, 16), "brown"), flat(circle(.056, 16), "wood"), heart).size(1, 1, .3).at(z=.094)
    m.node("Cup", bowl + handle, at=(0, 0, .012)).node("Coffee", coffee)
    return m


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


# at work

def hold_tray(p, t):
    """Only for the right arm: holds a tray on the flat hand."""
    stand(p, t)
    p.hand(RIGHT, .27, .38, 1.33, (-.05, 1, .05), (0, 0, 1))
    p.grip(RIGHT, 0)
    p.upright("RightHold")


def brew(p, t):
    """Pulls the coffee machine's lever with one hand and swirls the milk with the other."""
    pull = path(t, (0, 0), (.2, 0), (.4, 1), (.8, 1), (1, 0))
    stand(p, t, .25 * wave(t))
    p.turn("Spine", -6)
    p.turn("Spine1", -3, 0, 5 * pull)
    p.hand(RIGHT, .24 - .12 * pull, .54, 1.58 - .04 * pull, (-.3, 1, .1), (0, 0, -1), elbow=(.9, -.3, -.7))
    p.grip(RIGHT, .8)
    p.hand(LEFT, -.2 + .03 * wave(t, 0, 3), .46 + .03 * wave(t, .25, 3), 1.42, (.3, 1, 0), (1, 0, 0))
    p.grip(LEFT, .6)
    look(p, 10 - 20 * pull, -12)


CLIPS = {"AtTable": (at_table, 4), "HoldCup": (hold_cup, 4), "Talk": (talk, 1.4), "HoldTray": (hold_tray, 4), "Brew": (brew, 1.3)}

FOLDER = "cafes"
MODELS = {"barista": barista, "coffee_cup": coffee_cup, "tray": tray, "clips": lambda: Figure("clips", clips=CLIPS)}
