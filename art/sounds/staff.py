"""Sounds of the staff room."""

from effects import effect, hum, notes
from synth import bell, curve, marimba, mix, noise, np, reverb, soft_ends, sweep, time


@effect(-9)
def snore():
    """A rattling breath in, and a little whistle on the way out."""
    rattle = .55 + .45 * np.sin(2 * np.pi * 27 * time(1.1))
    inward = noise(1.1, 90, 520) * rattle * curve(1.1, (0, 0), (.7, 1), (1.1, 0))
    whistle = soft_ends(sweep(curve(.8, (0, 880), (.8, 587))), .25, .4) * .04
    return mix((0, inward), (1.45, whistle), (1.4, soft_ends(noise(1, 500, 1800), .3, .6), .12))


@effect(-3)
def wakeUp():
    """Somebody says "Hm? Oh!"."""
    return mix((0, hum((0, 150), (.1, 155), (.26, 215))), (.3, notes(marimba, "G4 C5", .08), .5))


@effect()
def hired():
    """The time clock stamps the worker's card."""
    return reverb(mix((0, notes(marimba, "C5 E5 G5", .075)), (.24, bell("C6", .8)), (.24, marimba("C5", .6))), .15, .4)
