"""Animation clips that only workers have. They are written like those in motion.py."""

from motion import *


def lift(p, t):
    """Squats down to a box on the floor (hands at the box from .35 to .45) and gets up again. Also used to put a box down."""
    low = path(t, (0, 0), (.35, 1), (.45, 1), (1, 0))
    stand(p, t, down=.42 * low)
    p.turn("Hips", -20 * low)
    p.turn("Spine", 3 - 15 * low)
    p.turn("Spine1", -8 * low)
    for side, x in SIDES.items():
        p.foot(side, x * (HIP + .06 * low), -.01, out=9 + 12 * low, knee=(x * .5, 1, 0))
    box_arms(p)
    for side, x in SIDES.items():
        steer(p, side, p.place(side + "Hand")[0].lerp(Vector((x * .46, .78, .45)), low), (0, 1, -.4), (-x, 0, .2), low)
    look(p, 0, 6 * low)


def stock(p, t):
    """Holds a box on the left arm. The right hand takes things out of it and puts them on a shelf."""
    out = .5 - .5 * cos(2 * pi * t)
    stand(p, 0, .25 * out - .1)
    p.turn("Spine", 2 - 3 * out, 0, 4 * out)
    box_arms(p)
    at = Vector((.16, .42, 1.56)).lerp(Vector((.2, .66, 1.74)), out) + Vector((.05 * wave(t), 0, .04 * wave(t)))
    p.hand(RIGHT, *at, tuple(Vector((-.3, .7, -.8)).lerp(Vector((0, 1, .4)), out)), (0, .3, -1), elbow=(1, -.3, -.3))
    p.grip(RIGHT, .55 - .5 * out)
    look(p, -4 * out, -16 + 12 * out)


def serve(p, t):
    """Leans over a counter with the left hand on its edge. The game moves the right hand."""
    stand(p, t, .2 * wave(t), breaths=2)
    p.turn("Hips", -4)
    p.turn("Spine", -7)
    p.turn("Spine1", -4)
    feet(p, 0)
    for side, x in SIDES.items():
        p.hand(side, x * .24, .46, 1.37 if x < 0 else 1.44, (-x * .25, 1, -.15), (0, -.1, -1), elbow=(.8, -.5, -.6))
        p.grip(side, .2)
    look(p, 4 * wave(t, .2), 2 * wave(t, 0, 2), 3 * wave(t, .1))


def hold_nozzle(p, t):
    """Only for the right arm: holds a nozzle with the spout forward."""
    stand(p, t)
    p.hand(RIGHT, .27, .3, 1.24, (0, 1, .1), (-1, 0, 0))
    p.grip(RIGHT, .9)
    p.upright("RightHold")


def stretch(p, t):
    """Stretches both arms up, lowers them again and shakes the head."""
    up = path(t, (0, 0), (.3, 1), (.62, 1), (1, 0))
    stand(p, t, .3 * up * wave(t))
    p.turn("Spine", 5 * up, 5 * up * wave(t))
    p.turn("Spine1", 6 * up)
    for side, x in SIDES.items():
        hang(p, side, t)
        at = p.place(side + "Hand")[0].lerp(Vector((x * .36, .25, 1.5)), min(1, up * 1.7)).lerp(Vector((x * .46, -.1, 2.05)), up ** 1.5)
        steer(p, side, at, (x * .3, 0, 1), (0, 1, 0), up)
        p.grip(side, .28 + .6 * up)
    look(p, 12 * path(t, (0, 0), (.65, 0), (.75, 1), (.9, 1), (1, 0)) * wave(t, 0, 6), 16 * up)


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


def bake(p, t):
    """Slides a baking sheet into the oven with both hands, and pulls it out again."""
    deep = path(t, (0, 0), (.3, 1), (.55, 1), (.85, 0), (1, 0))
    stand(p, t, .3 * deep)
    p.turn("Hips", -7 * deep)
    p.turn("Spine", -5 - 7 * deep)
    p.turn("Spine1", -3 - 4 * deep)
    feet(p, deep)
    for side, x in SIDES.items():
        p.hand(side, x * .2, .42 + .3 * deep, 1.32 - .06 * deep, (-x * .1, 1, 0), (-x * .3, 0, 1), elbow=(.8, -.4, -.6))
        p.grip(side, .7)
    look(p, 0, -14 + 6 * deep)


# name in the game: (function, seconds)
WORK_CLIPS = {"Lift": (lift, 1), "Stock": (stock, .45), "Serve": (serve, 4), "HoldNozzle": (hold_nozzle, 4), "Stretch": (stretch, 1.5),
              "HoldTray": (hold_tray, 4), "Brew": (brew, 1.3), "Bake": (bake, 2.6)}
