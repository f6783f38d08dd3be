"""The instruments: small functions that return a sound, which is an array of samples between -1 and 1.

All sounds of the station are made of wood, felt, paper, strings and small bells.
mix() puts sounds together. It takes pairs of a start in seconds and a sound:

    door_bell = mix((0, bell("E5")), (.18, bell("C5")))
"""

from zlib import crc32

import numpy as np

RATE = 44100
chance = np.random.default_rng()


def seed(name):
    """Makes random numbers depend on the sound's name, so that each sound is always the same."""
    global chance
    chance = np.random.default_rng(crc32(name.encode()))


def hz(note):
    """Converts a note such as "A4" to a frequency (440). Numbers are already frequencies."""
    if not isinstance(note, str):
        return note
    step = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}[note[0]]
    step += note.count("#") - note.count("b")
    return 440 * 2 ** (int(note[-1]) - 4 + step / 12)


def time(seconds):
    return np.arange(round(seconds * RATE)) / RATE


# joining and shaping

def mix(*parts):
    """Adds up sounds. parts: (start in seconds, sound) or (start, sound, volume)."""
    end = max(round(start * RATE) + len(sound) for start, sound, *_ in parts)
    whole = np.zeros(end)
    for start, sound, *volume in parts:
        first = round(start * RATE)
        whole[first:first + len(sound)] += sound * (volume[0] if volume else 1)
    return whole


def curve(seconds, *points):
    """Interpolates between points (seconds, value), for volumes and pitches that change."""
    times, values = zip(*points)
    return np.interp(time(seconds), times, values)


def soft_ends(sound, start=.002, end=.02):
    """Fades the sound in and out within these seconds, so that it doesn't click."""
    sound = sound.copy()
    for edge, length in ((sound, start), (sound[::-1], end)):
        count = min(round(length * RATE), len(sound))
        edge[:count] *= .5 - .5 * np.cos(np.pi * np.arange(count) / count)
    return sound


def band(sound, low=0, high=20000, steep=2):
    """Keeps the frequencies between low and high. The end still continues at the start, so loops stay seamless."""
    frequency = np.fft.rfftfreq(len(sound), 1 / RATE) + 1e-9
    keep = 1 / np.sqrt((1 + (low / frequency) ** (2 * steep)) * (1 + (frequency / high) ** (2 * steep)))
    return np.fft.irfft(np.fft.rfft(sound) * keep, len(sound))


def noise(seconds, low, high):
    """Noise between two frequencies, for air, water, cloth and paper."""
    sound = band(chance.standard_normal(round(seconds * RATE)), low, high)
    return sound / (3 * sound.std())


def sweep(pitches, partials=(1,)):
    """A tone whose pitch follows a curve(). partials: volumes of the overtones."""
    phase = 2 * np.pi * np.cumsum(pitches) / RATE
    return sum(volume * np.sin(phase * (i + 1)) for i, volume in enumerate(partials)) / sum(partials)


# things that are struck

def struck(pitch, partials, seconds):
    """A struck thing that rings. partials: (frequency ratio, volume, seconds to fade out)."""
    t = time(seconds)
    sound = sum(volume * np.sin(2 * np.pi * pitch * ratio * t) * np.exp(-t * 5 / fading)
                for ratio, volume, fading in partials if pitch * ratio < 9000)
    return soft_ends(sound, .0015, .03)


def marimba(note, strength=.7):
    """A soft mallet on a wooden bar. Harder strokes sound brighter."""
    pitch = hz(note)
    length = 1.5 * (262 / pitch) ** .45
    bar = struck(pitch, ((1, .8, length), (3.98, .16 * strength, length * .3), (9.4, .05 * strength, length * .12)), length)
    felt = soft_ends(noise(.03, 200, 1400) * np.exp(-time(.03) * 160), .002)
    return strength * mix((0, bar), (0, felt, .35))


def bell(note, strength=.7, length=1.1):
    """A small warm bell, more like a celesta than an alarm."""
    pitch = hz(note)
    length *= (1047 / pitch) ** .3
    return strength * struck(pitch, ((1, .5, length), (1.003, .25, length), (2.002, .16, length * .5),
                                     (3.01, .07 * strength, length * .25), (5.4, .03 * strength, length * .1)), length)


def vibes(note, strength=.7, length=2.4):
    """A vibraphone: long metal bars with a slow tremolo."""
    tone = struck(hz(note), ((1, .8, length), (2, .1, length * .6), (3.99, .12 * strength, length * .2)), length)
    return strength * tone * (1 - .22 * (1 + np.sin(2 * np.pi * 4.3 * time(length)[:len(tone)])) / 2)


def wood(pitch, strength=.7, length=.09):
    """A knock on a board."""
    knock = struck(pitch, ((1, .7, length), (2.41, .3, length * .6), (4.2, .12, length * .35)), length * 1.3)
    tick = soft_ends(noise(.012, 600, 3500), .001, .009)
    return strength * mix((0, knock), (0, tick, .35))


def thump(pitch=90, strength=.8, length=.16):
    """Something heavy and soft is put down."""
    t = time(length)
    body = sweep(pitch * (1 + .9 * np.exp(-t * 45)), (1, .35, .15)) * np.exp(-t * 5 / length)
    cloth = noise(length, 120, 900) * np.exp(-t * 9 / length)
    return strength * soft_ends(mix((0, body), (0, cloth, .7)), .003, .03)


def paper(seconds, crackle=.6, low=900, high=5200):
    """Cardboard and paper that rub and crackle."""
    moments = np.arange(0, seconds + .01, .004)
    grains = np.interp(time(seconds), moments, chance.random(len(moments)) ** 3)
    return noise(seconds, low, high) * (1 - crackle + crackle * 2.2 * grains)


# strings

def string(note, seconds=2.2, strength=.7, bright=.5):
    """A plucked nylon string, after Karplus and Strong: each period is a softer copy of the one before."""
    pitch = hz(note)
    period = round(RATE / pitch)
    bent = np.where(np.arange(period) < period * .21, 1., 0)    # the finger plucks at .21 of the length
    bent += chance.uniform(-.18, .18, period)
    bent = band(bent - bent.mean(), 0, 1500 + 6500 * bright * strength, 1)
    rounds = int(seconds * pitch) + 2
    wave = np.zeros(period * rounds)
    wave[1:period + 1] = bent / np.abs(bent).max()
    keep = .5 ** (1 / (pitch * .36 * (220 / pitch) ** .35))     # half as loud after about a third of a second
    for first in range(period + 1, len(wave) - period, period - 1):
        old = wave[first - period - 1:first]
        wave[first:first + period - 1] = keep * (.06 * old[:-2] + .88 * old[1:-1] + .06 * old[2:])
    # A period had to be a whole number of samples. This stretches the result to the exact pitch.
    true = np.interp(np.arange(round(seconds * RATE)) * (pitch * period / RATE), np.arange(len(wave)), wave)
    return strength * soft_ends(band(true, 70, 5000, 1), .001, .12)


def bass(note, seconds=1, strength=.7):
    """A soft bass with enough overtones for small speakers."""
    t = time(seconds + .08)
    pitch = hz(note)
    tone = sum(volume * np.sin(2 * np.pi * pitch * n * t) * np.exp(-t * fading)
               for n, volume, fading in ((1, .7, 1.1), (2, .34, 2.2), (3, .14, 4), (4, .05, 7)))
    return strength * soft_ends(tone, .008, .08)


def pad(notes, seconds, strength=.5):
    """Slow chords, like a harmonium far away."""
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
    """The echo of a clap in a room."""
    t = time(seconds)
    answer = band(chance.standard_normal(len(t)), 250, dark, 1) * np.exp(-t * 7 / seconds)
    answer[:round(.012 * RATE)] = 0
    return answer / np.sqrt((answer ** 2).sum())


def reverb(sound, amount=.2, seconds=.7):
    """Adds the echo of a room(), which makes the sound longer."""
    length = len(sound) + round(seconds * RATE)
    wet = np.fft.irfft(np.fft.rfft(sound, length) * np.fft.rfft(room(seconds), length), length)
    return soft_ends(np.pad(sound, (0, length - len(sound))) + amount * wet, 0, .1)


def loudness(sound):
    """How loud the loudest tenth of a second seems to an ear, in decibels."""
    heard = band(sound if sound.ndim == 1 else sound.mean(axis=1), 220, 9000, 1)
    window = min(round(.1 * RATE), len(heard))
    power = np.convolve(heard ** 2, np.full(window, 1 / (.1 * RATE)), "valid")
    return 10 * np.log10(power.max() + 1e-12)


def level(sound, decibels):
    """Gives a sound this loudness()."""
    return rounded(sound * 10 ** ((decibels - loudness(sound)) / 20))


def rounded(sound, ceiling=.84):
    """Softly limits samples that would be above the ceiling."""
    knee = ceiling * .6
    bent = knee + (ceiling - knee) * np.tanh((np.abs(sound) - knee) / (ceiling - knee))
    return np.where(np.abs(sound) > knee, np.sign(sound) * bent, sound)
