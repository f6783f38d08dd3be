"""Sounds of the car wash."""

import synth
from effects import breathing, effect, laps, notes
from synth import bell, curve, mix, noise, np, reverb, soft_ends, sweep, thump, time, wood


def plop(pitch, length=.05):
    """A bubble bursts, or a drop falls into a puddle."""
    return soft_ends(sweep(pitch * (1 + 9 * time(length))) * np.exp(-time(length) * 3.5 / length), .002, .008)


def plops(seconds, count, low, high, length):
    between = synth.chance.uniform
    return mix((0, np.zeros(len(time(seconds)))),
               *((between(0, seconds), plop(between(low, high), length * between(.6, 1.4)), between(.2, 1)) for _ in range(count)))


def running(low, high, flutter, *bubbling):
    """A loop of three seconds of something that flows. bubbling: see plops()."""
    return noise(3, low, high) * breathing(3, flutter, .6, 1) + laps(3, plops(3, *bubbling)) * .3


@effect(-3)
def foamSpray():
    return running(350, 3200, 60, 70, 400, 1000, .03)


@effect(-8)
def waterJet():
    """A soft hiss, with the pump in the background. It is soft because it plays for several seconds in every rinse."""
    return noise(3, 700, 3600) * breathing(3, 90, .85, 1) + noise(3, 110, 380) * (.5 + .2 * np.sin(2 * np.pi * 24 * time(3)))


@effect(-4)
def foamSplat():
    return noise(3, 140, 900) * breathing(3, 48, .15, 1) + laps(3, plops(3, 130, 180, 520, .06)) * .5


@effect(-7)
def waterSplash():
    return running(300, 2800, 150, 260, 600, 2200, .025) + noise(3, 120, 320) * breathing(3, 70, .2, .7)


@effect(-9)
def foamFizz():
    return noise(3, 4000, 9000) * .05 + laps(3, plops(3, 420, 2200, 6000, .012))


@effect()
def bubbles():
    """Bubbles that play a scale upwards."""
    return reverb(mix(*((.06 * i, plop(synth.hz(note), .09)) for i, note in enumerate("C4 E4 G4 A4 C5 E5 G5 C6".split()))), .15, .4)


@effect()
def sparkle():
    return reverb(mix((0, notes(bell, "G5 C6 E6 G6 C7", .06)), (0, noise(.8, 6000, 11000) * curve(.8, (0, 0), (.2, .05), (.8, 0)))), .3, .9)


@effect(-5)
def drips():
    return reverb(mix(*((at, plop(pitch, .07), 1 - at / 2.2)
                        for at, pitch in ((0, 900), (.17, 1250), (.4, 760), (.72, 1100), (1.15, 850), (1.7, 1000)))), .25, .5)


@effect(-4)
def gunTrigger():
    return mix((0, wood(1300, length=.04)), (.015, thump(130, .5, .09)))


@effect(-6)
def gunRelease():
    return mix((0, wood(950, length=.04)), (.01, noise(.25, 1800, 6000) * curve(.25, (0, .3), (.25, 0))))
