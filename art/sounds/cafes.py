"""Sounds of the coffee shop and the bakery."""

import synth
from effects import breathing, effect, laps
from synth import bell, curve, mix, noise, np, reverb, soft_ends, struck, sweep, time, wood


@effect(-8)
def espresso():
    """The handle locks, the pump hums, and the milk hisses."""
    pump = soft_ends(sweep(curve(1.3, (0, 92), (1.3, 104)), (1, .6, .4, .2)), .08, .2) * (.8 + .2 * np.sin(2 * np.pi * 25 * time(1.3)))
    steam = noise(1.2, 2200, 7000) * curve(1.2, (0, 0), (.15, 1), (.8, .7), (1.2, 0))
    return mix((0, wood(420)), (.1, wood(300)), (.25, pump, .12), (.4, soft_ends(noise(1.1, 500, 1500), .3, .3), .1), (1.3, steam, .3))


@effect(-9)
def cupDown():
    """A cup is put on a saucer."""
    clink = lambda pitch: struck(pitch, ((1, 1, .05), (1.58, .6, .035), (2.71, .3, .02)), .25)
    return mix((0, clink(2350)), (0, wood(700), .4), (.05, clink(2480), .35))


@effect(-6)
def shopBell():
    """The little bell above the door rings and gets quieter."""
    return reverb(mix((0, bell("E6", .8)), (.11, bell("G6", .6)), (.24, bell("E6", .4)), (.39, bell("G6", .25))), .15, .4)


@effect(-14)
def ovenFire():
    """A wood fire in an oven of bricks: it breathes, crackles, and now and then a log snaps."""
    seconds, sometime = 11, lambda: synth.chance.uniform(0, 11)
    air = noise(seconds, 70, 320) * breathing(seconds, 24, .4, 1) + .07 * noise(seconds, 900, 4200) * breathing(seconds, 40, .2, 1)

    def snap(length, low, high):
        return soft_ends(noise(length, low, high) * np.exp(-time(length) * 6 / length), .0004, length / 3)

    crackles = [(sometime(), snap(synth.chance.uniform(.003, .012), 1200, 6500), .1 + .8 * synth.chance.random() ** 4) for _ in range(150)]
    logs = [(sometime(), mix((0, snap(.03, 500, 3000)), (.004, wood(synth.chance.uniform(240, 420), length=.05), .35)),
             synth.chance.uniform(.5, .9)) for _ in range(7)]
    return .2 * air + laps(seconds, reverb(mix(*crackles, *logs), .25, .35))
