"""The voices. Nobody says words: everybody murmurs with almost closed lips.

Each voice is one file with a row of syllables at equal distances. The game joins them in the rhythm of a line and changes
their pitch. MurmurLine.cs relies on their order: first every opening with every vowel, then every ending.
"""

from typing import NamedTuple

import numpy as np

import synth
from effects import EFFECTS
from synth import RATE, band, curve, mix, noise, soft_ends, time


class Voice(NamedTuple):
    pitch: float
    throat: float       # above 1, it is smaller than a man's
    breath: float
    bright: float       # higher frequencies are quieter


VOICES = {
    "murmurHelper": Voice(pitch=168, throat=1.05, breath=.05, bright=1900),
    "murmurStoryteller": Voice(pitch=204, throat=1.15, breath=.09, bright=1700),
    "murmurOwner": Voice(pitch=112, throat=.93, breath=.07, bright=1750),
}

SLOT = .5           # seconds from one syllable to the next

# The shape of a mouth is described by the three frequencies at which it resonates.
VOWELS = (700, 1180, 2550), (500, 1650, 2500), (370, 1900, 2650), (490, 880, 2480), (360, 850, 2350)      # a e i o u
M, N, L, W = (260, 1000, 2300), (270, 1450, 2500), (340, 1150, 2700), (310, 700, 2300)
OPENINGS = M, N, L, W
LAZY = (470, 1250, 2450)    # the tongue at rest. A murmur is always close to this

# (seconds, how the pitch changes over this time in semitones)
ENDINGS = (
    (.30, (0, .2, .6, 1.4)),        # a comma
    (.40, (.6, -.4, -2.4, -3.4)),   # a full stop
    (.42, (1, 4, 2, -1.5)),         # an exclamation
    (.40, (-.8, -.6, 2, 5)),        # a question
)


def wander(seconds, times):
    """Wanders randomly between -1 and 1, because no voice is perfectly steady. times: changes per second."""
    points = synth.chance.uniform(-1, 1, int(seconds * times) + 3)
    return np.interp(time(seconds) * times, np.arange(len(points)), points)


def ringing(frequency, mouth):
    """How much of a frequency gets through the mouth. The resonances are wide, so that no overtone whistles."""
    gain = 1
    for ring, width in zip(mouth, (150, 200, 300)):
        gain = gain * ring ** 2 / np.hypot(ring ** 2 - frequency ** 2, width * frequency)
    return gain


def syllable(voice, opening, vowel, seconds, tune):
    """The lips open for a vowel and close again to a hum."""
    t = time(seconds)
    parted = curve(seconds, (0, 0), (.025, 0), (.075, 1), (seconds * .58, 1), (seconds * .9, 0))
    parted = parted * parted * (3 - 2 * parted)
    mouth = [voice.throat * (np.where(t < .08, start, end) * (1 - parted) + (.75 * middle + .25 * rest) * parted)
             for start, middle, rest, end in zip(opening, vowel, LAZY, M)]

    semitones = np.polyval(np.polyfit(np.linspace(0, seconds, len(tune)), tune, len(tune) - 1), t)
    pitch = voice.pitch * 2 ** (semitones / 12) * (1 + .008 * wander(seconds, 14) + .006 * wander(seconds, 90))
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    muffled = 600 + (voice.bright - 600) * parted
    overtones = [ringing(n * pitch, mouth) / n ** 1.25 / np.hypot(1, (n * pitch / muffled) ** 1.5)
                 for n in range(1, int(4500 / voice.pitch))]
    # Each overtone starts at a different phase. With equal phases, the voice would buzz.
    tone = sum(size * np.sin(n * phase + .35 * n * n) for n, size in enumerate(overtones, 1))
    tone /= np.sqrt(sum(size ** 2 for size in overtones))

    air = noise(seconds, 300, 3200)
    air = np.fft.irfft(np.fft.rfft(air) * ringing(np.fft.rfftfreq(len(air), 1 / RATE), np.array(vowel) * voice.throat), len(air))
    air *= voice.breath / air.std() * parted * (1 + .5 * np.sin(phase))
    swell = (.5 + .5 * parted) * (1 + .06 * wander(seconds, 30)) * (1 - .25 * t / seconds)
    return soft_ends((tone + air) * swell, .025, seconds * .25)


def syllables(voice):
    short = [syllable(voice, opening, vowel, .23, (-.5, .25, .1, -.4)) for opening in OPENINGS for vowel in VOWELS]
    long = [syllable(voice, OPENINGS[(i + j) % len(OPENINGS)], vowel, seconds, tune)
            for i, (seconds, tune) in enumerate(ENDINGS) for j, vowel in enumerate(VOWELS)]
    row = mix(*((i * SLOT + .01, sound) for i, sound in enumerate(short + long)))
    return band(np.pad(row, (0, round(len(short + long) * SLOT * RATE) - len(row))), 80, 5000)


for name, row in VOICES.items():
    EFFECTS[name] = (lambda voice=row: syllables(voice)), 0
