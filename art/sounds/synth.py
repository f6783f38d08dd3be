"""The instruments: small functions that return a sound, an array of samples between -1 and 1.

Everything in the station is made of wood, felt, paper, string and small bells.
Sounds are laid over each other with mix(), which takes pairs of start and sound:

    door_bell = mix((0, bell("E5")), (.18, bell("C5")))
"""

from zlib import crc32

import numpy as np

RATE = 44100
chance = np.random.default_rng()


def seed(name):
    """The same name gives the same sound, every time it is made."""
    global chance
    chance = np.random.default_rng(crc32(name.encode()))


def hz(note):
    """"A4" is 440; a number is already a frequency."""
    if not isinstance(note, str):
        return note
    step = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}[note[0]]
    step += note.count("#") - note.count("b")
    return 440 * 2 ** (int(note[-1]) - 4 + step / 12)


def time(seconds):
    return np.arange(round(seconds * RATE)) / RATE


# joining and shaping

def mix(*parts):
    """Pairs of start in seconds and sound; a third value is the volume."""
    end = max(round(start * RATE) + len(sound) for start, sound, *_ in parts)
    whole = np.zeros(end)
    for start, sound, *volume in parts:
        first = round(start * RATE)
        whole[first:first + len(sound)] += sound * (volume[0] if volume else 1)
    return whole


def curve(seconds, *points):
    """A line through pairs of time and value: for volumes and pitches that move."""
    times, values = zip(*points)
    return np.interp(time(seconds), times, values)


def soft_ends(sound, start=.002, end=.02):
    """No clicks: rises and falls within a moment."""
    sound = sound.copy()
    for edge, length in ((sound, start), (sound[::-1], end)):
        count = min(round(length * RATE), len(sound))
        edge[:count] *= .5 - .5 * np.cos(np.pi * np.arange(count) / count)
    return sound


def band(sound, low=0, high=20000, steep=2):
    """Keeps what lies between two frequencies. The end flows into the start, so loops stay seamless."""
    frequency = np.fft.rfftfreq(len(sound), 1 / RATE) + 1e-9
    keep = 1 / np.sqrt((1 + (low / frequency) ** (2 * steep)) * (1 + (frequency / high) ** (2 * steep)))
    return np.fft.irfft(np.fft.rfft(sound) * keep, len(sound))


def noise(seconds, low, high):
    """Air, water, cloth and paper."""
    sound = band(chance.standard_normal(round(seconds * RATE)), low, high)
    return sound / (3 * sound.std())


def sweep(pitches, partials=(1,)):
    """A tone whose pitch follows a curve."""
    phase = 2 * np.pi * np.cumsum(pitches) / RATE
    return sum(volume * np.sin(phase * (i + 1)) for i, volume in enumerate(partials)) / sum(partials)


# things that are struck

def struck(pitch, partials, seconds):
    """A body that rings: partials are triples of frequency ratio, volume and fading time."""
    t = time(seconds)
    sound = sum(volume * np.sin(2 * np.pi * pitch * ratio * t) * np.exp(-t * 5 / fading)
                for ratio, volume, fading in partials if pitch * ratio < 9000)
    return soft_ends(sound, .0015, .03)


def marimba(note, strength=.7):
    """A soft mallet on a wooden bar; a harder stroke is brighter."""
    pitch = hz(note)
    length = 1.5 * (262 / pitch) ** .45
    bar = struck(pitch, ((1, .8, length), (3.98, .16 * strength, length * .3), (9.4, .05 * strength, length * .12)), length)
    felt = soft_ends(noise(.03, 200, 1400) * np.exp(-time(.03) * 160), .002)
    return strength * mix((0, bar), (0, felt, .35))


def bell(note, strength=.7, length=1.1):
    """A small warm bell, nearer to a celesta than to an alarm."""
    pitch = hz(note)
    length *= (1047 / pitch) ** .3
    return strength * struck(pitch, ((1, .5, length), (1.003, .25, length), (2.002, .16, length * .5),
                                     (3.01, .07 * strength, length * .25), (5.4, .03 * strength, length * .1)), length)


def vibes(note, strength=.7, length=2.4):
    """Long metal bars with slowly turning fans above their pipes."""
    tone = struck(hz(note), ((1, .8, length), (2, .1, length * .6), (3.99, .12 * strength, length * .2)), length)
    return strength * tone * (1 - .22 * (1 + np.sin(2 * np.pi * 4.3 * time(length)[:len(tone)])) / 2)


def wood(pitch, strength=.7, length=.09):
    """A knuckle on a board."""
    knock = struck(pitch, ((1, .7, length), (2.41, .3, length * .6), (4.2, .12, length * .35)), length * 1.3)
    tick = soft_ends(noise(.012, 600, 3500), .001, .009)
    return strength * mix((0, knock), (0, tick, .35))


def thump(pitch=90, strength=.8, length=.16):
    """Something heavy and soft comes to rest."""
    t = time(length)
    body = sweep(pitch * (1 + .9 * np.exp(-t * 45)), (1, .35, .15)) * np.exp(-t * 5 / length)
    cloth = noise(length, 120, 900) * np.exp(-t * 9 / length)
    return strength * soft_ends(mix((0, body), (0, cloth, .7)), .003, .03)


def paper(seconds, crackle=.6, low=900, high=5200):
    """Card and paper that rubs and crackles."""
    moments = np.arange(0, seconds + .01, .004)
    grains = np.interp(time(seconds), moments, chance.random(len(moments)) ** 3)
    return noise(seconds, low, high) * (1 - crackle + crackle * 2.2 * grains)


# strings

def string(note, seconds=2.2, strength=.7, bright=.5):
    """A plucked nylon string: its bent shape runs round and grows softer (Karplus and Strong)."""
    pitch = hz(note)
    period = round(RATE / pitch)
    bent = np.where(np.arange(period) < period * .21, 1., 0)    # where the finger lets go
    bent += chance.uniform(-.18, .18, period)
    bent = band(bent - bent.mean(), 0, 1500 + 6500 * bright * strength, 1)
    rounds = int(seconds * pitch) + 2
    wave = np.zeros(period * rounds)
    wave[1:period + 1] = bent / np.abs(bent).max()
    keep = .5 ** (1 / (pitch * .36 * (220 / pitch) ** .35))     # halves in about a third of a second
    for first in range(period + 1, len(wave) - period, period - 1):
        old = wave[first - period - 1:first]
        wave[first:first + period - 1] = keep * (.06 * old[:-2] + .88 * old[1:-1] + .06 * old[2:])
    # A period is a whole number of samples; stretch the result to the true pitch.
    true = np.interp(np.arange(round(seconds * RATE)) * (pitch * period / RATE), np.arange(len(wave)), wave)
    return strength * soft_ends(band(true, 70, 5000, 1), .001, .12)


def bass(note, seconds=1, strength=.7):
    """A round, felted bass that small speakers can still follow."""
    t = time(seconds + .08)
    pitch = hz(note)
    tone = sum(volume * np.sin(2 * np.pi * pitch * n * t) * np.exp(-t * fading)
               for n, volume, fading in ((1, .7, 1.1), (2, .34, 2.2), (3, .14, 4), (4, .05, 7)))
    return strength * soft_ends(tone, .008, .08)


def pad(notes, seconds, strength=.5):
    """Slow, breathing chords, like a far harmonium."""
    t = time(seconds)
    chord = np.zeros(len(t))
    for note in notes:
        for detune in (-.0017, .0013):
            start = chance.random() * 6
            for n, volume in ((1, 1), (2, .28), (3, .12), (4, .04)):
                chord += volume * np.sin(2 * np.pi * hz(note) * (1 + detune) * n * t + start * n)
    return strength * soft_ends(chord / (3 * len(notes)), seconds * .35, seconds * .4)


# rooms and levels

def room(seconds, dark=3500):
    """What a room answers to a clap."""
    t = time(seconds)
    answer = band(chance.standard_normal(len(t)), 250, dark, 1) * np.exp(-t * 7 / seconds)
    answer[:round(.012 * RATE)] = 0
    return answer / np.sqrt((answer ** 2).sum())


def reverb(sound, amount=.2, seconds=.7):
    """Adds the room and leaves time for it to fade."""
    length = len(sound) + round(seconds * RATE)
    wet = np.fft.irfft(np.fft.rfft(sound, length) * np.fft.rfft(room(seconds), length), length)
    return soft_ends(np.pad(sound, (0, length - len(sound))) + amount * wet, 0, .1)


def loudness(sound):
    """How loud an ear finds the loudest tenth of a second, in decibels."""
    heard = band(sound if sound.ndim == 1 else sound.mean(axis=1), 220, 9000, 1)
    window = min(round(.1 * RATE), len(heard))
    power = np.convolve(heard ** 2, np.full(window, 1 / (.1 * RATE)), "valid")
    return 10 * np.log10(power.max() + 1e-12)


def level(sound, decibels):
    """Brings a sound to a loudness."""
    return rounded(sound * 10 ** ((decibels - loudness(sound)) / 20))


def rounded(sound, ceiling=.84):
    """Bends down softly what would stick out above the ceiling."""
    knee = ceiling * .6
    bent = knee + (ceiling - knee) * np.tanh((np.abs(sound) - knee) / (ceiling - knee))
    return np.where(np.abs(sound) > knee, np.sign(sound) * bent, sound)
