"""Sounds of the slot machine's reels."""

import numpy as np

import synth
from effects import effect, laps
from synth import marimba, mix, noise, reverb, thump, wood


@effect(3)
def reelsSpin():
    """Purring ratchets and a little tune, as a loop. The game changes the pitch with the reels' speed."""
    seconds, tune = 1.6, "C5 E5 G5 E5 A5 G5 E5 G5 D5 G5 A5 G5 C6 A5 G5 E5".split()
    step = seconds / len(tune)
    ratchet = [(i * step / 2, wood(900 + 260 * (i % 2), synth.chance.uniform(.3, .42), .03)) for i in range(2 * len(tune))]
    bars = [(i * step, marimba(note, .32 if i % 4 else .42), .55) for i, note in enumerate(tune)]
    air = noise(seconds, 180, 900)
    return laps(seconds, mix(*ratchet, *bars)) + air * .02 / np.std(air)


@effect()
def reelLands():
    """The pawl drops, and the reel bounces back against it."""
    return reverb(mix((0, thump(125, .8, .13)), (0, wood(620, .8, .06)), (.004, marimba("G3", .45), .6), (.085, wood(840, .25, .04))), .1, .25)
