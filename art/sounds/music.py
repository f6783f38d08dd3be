"""The station's music: three sunny pieces that take turns during the day, and a quiet one for the night.

Chords are written by name. Melodies are written in bars of eight quavers, where "." holds the last note and "-" is silence.
"""

import numpy as np

import synth
from synth import RATE, band, bass, bell, marimba, mix, noise, pad, rounded, soft_ends, string, thump, vibes

# name: (root and fifth for the bass, notes of the four guitar strings)
CHORDS = {
    "Cmaj7": ("C3 G2", "G3 B3 E4 G4"), "C69": ("C3 G2", "E3 A3 D4 G4"),
    "Cadd9": ("C3 G2", "G3 D4 E4 G4"), "Dm7": ("D3 A2", "F3 C4 D4 A4"),
    "Em7": ("E2 B2", "G3 B3 D4 G4"), "Fmaj9": ("F2 C3", "A3 C4 E4 G4"), "Fm6": ("F2 C3", "Ab3 C4 D4 F4"),
    "G13": ("G2 D3", "F3 B3 E4 G4"), "Am7": ("A2 E3", "G3 C4 E4 G4"), "A7": ("A2 E3", "G3 C#4 E4 A4"),
    "Gm7": ("G2 D3", "F3 Bb3 D4 G4"), "C9": ("C3 G2", "E3 Bb3 D4 G4"), "Bbmaj7": ("Bb2 F2", "F3 A3 D4 F4"),
    "G6": ("G2 D3", "G3 B3 D4 E4"), "Bm7": ("B2 F#2", "F#3 A3 D4 F#4"), "D9": ("D3 A2", "F#3 C4 E4 A4"), "Cm6": ("C3 G2", "G3 A3 Eb4 G4"),
}


class Song:
    """A seamless loop: notes that are still ringing at the end continue at the beginning."""

    def __init__(self, bars, tempo, swing):
        self.beat = round(60 / tempo * RATE / 512) * 512 / RATE     # seconds. Multiples of 512 samples are much faster to filter
        self.swing = swing      # when the second quaver of a beat begins: .5 is without swing
        self.length = round(bars * 4 * self.beat * RATE)
        self.tracks = {}

    def play(self, track, beat, sound, side=0):
        """Adds a sound to a track. side: from -1 (left) to 1 (right)."""
        whole, part = divmod(beat, 1)
        part = part * 2 * self.swing if part < .5 else self.swing + (part - .5) * 2 * (1 - self.swing)
        start = (whole + part) * self.beat + synth.chance.normal(0, .004)   # people never play exactly in time
        place = (round(start * RATE) + np.arange(len(sound))) % self.length
        both = self.tracks.setdefault(track, np.zeros((self.length, 2)))
        both[place, 0] += sound * np.sqrt((1 - side) / 2)
        both[place, 1] += sound * np.sqrt((1 + side) / 2)

    def mixed(self, balance):
        """Mixes all tracks. balance: {track: (decibels, amount of reverb)}."""
        whole = np.zeros((self.length, 2))
        rooms = [np.fft.rfft(synth.room(1.5, 2600), self.length) for _ in range(2)]
        for track, (decibels, share) in balance.items():
            dry = self.tracks[track]
            dry = dry * 10 ** (decibels / 20) / np.sqrt((band(dry.mean(axis=1), 200, 9000, 1) ** 2).mean())
            for side in range(2):
                wet = np.fft.irfft(np.fft.rfft(dry.mean(axis=1)) * rooms[side], self.length)
                whole[:, side] += dry[:, side] + share * wet
        whole = np.stack([band(whole[:, side], 45, 8500, 1) for side in range(2)], 1)
        return rounded(whole * .1 / np.sqrt((whole ** 2).mean()))    # -20 dB


def bars(text):
    return [bar.split() for bar in text.split("|")]


def melody(song, track, first_bar, text, instrument, strength=.7, side=0):
    for i, bar in enumerate(bars(text)):
        assert len(bar) == 8, bar
        for quaver, note in enumerate(bar):
            if note not in ".-":
                accent = 1 if quaver % 2 == 0 else .86
                song.play(track, (first_bar + i) * 4 + quaver / 2,
                          instrument(note, strength * accent * synth.chance.uniform(.88, 1.04)), side)


def chords(first_bar, harmony):
    """Returns (beat, length in beats, bass notes, guitar notes) for every chord."""
    for i, bar in enumerate(bars(harmony)):
        for j, name in enumerate(bar):
            roots, strings = CHORDS[name]
            yield (first_bar + i) * 4 + j * 4 / len(bar), 4 / len(bar), roots.split(), strings.split()


def guitar(song, track, first_bar, harmony, patterns, strength=.6, side=0):
    """patterns: the strings to pluck in each quaver, where 0 is the lowest. They take turns bar by bar."""
    for beat, beats, _, strings in chords(first_bar, harmony):
        pattern = patterns[int(beat // 4) % len(patterns)].split()
        for quaver, fingers in enumerate(pattern[:int(beats * 2)]):
            if fingers == "-":
                continue
            left = (beats - quaver / 2) * song.beat     # notes end when the chord changes
            touch = strength * (1 if quaver % 4 == 0 else .8) * synth.chance.uniform(.85, 1.05)
            strum = [(.013 * i, string(strings[int(finger)], left + .1, touch)) for i, finger in enumerate(fingers)]
            song.play(track, beat + quaver / 2, mix(*strum) / len(fingers) ** .5, side)


def bass_line(song, first_bar, harmony, busy=True):
    for beat, beats, (root, fifth), _ in chords(first_bar, harmony):
        if beats < 4 or not busy:
            song.play("bass", beat, bass(root, beats * .9 * song.beat))
            continue
        song.play("bass", beat, bass(root, 1.4 * song.beat))
        if synth.chance.random() < .4:
            song.play("bass", beat + 1.5, bass(root, .4 * song.beat, .4))
        song.play("bass", beat + 2, bass(fifth, 1.4 * song.beat, .6))
        if synth.chance.random() < .5:
            song.play("bass", beat + 3.5, bass(fifth, .4 * song.beat, .42))


def shaker(song, first_bar, count):
    """A shaker, and a hand on the guitar's body on the second and fourth beat."""
    for quaver in range(count * 8):
        beat = first_bar * 4 + quaver / 2
        length = .07 if quaver % 2 else .1
        grain = noise(length, 2600, 6500) * np.exp(-synth.time(length) * 38)
        accent = (.55, .4, 1, .5)[quaver % 4] * synth.chance.uniform(.75, 1.1)
        song.play("shaker", beat, soft_ends(grain, .012) * accent, .35)
        if quaver % 4 == 2:
            song.play("hand", beat, thump(150, .5 * synth.chance.uniform(.7, 1), .1), -.1)


WALKING = ("0 - 2 1 3 - 2 -", "0 - 23 - 1 3 2 -", "0 - 2 1 3 - 2 1", "0 - 23 - 1 - 23 -")
ROLLING = ("0 1 2 3 - 2 1 2", "0 - 1 2 3 2 1 -")
STRUMS = ("- - 123 - - 3 123 -", "- - 123 - - - 123 3")


def plucked(note, strength):
    return string(note, 1.6, strength, .7)


def band_plays(song, parts, quiet):
    """Plays and mixes a whole piece. parts: (first bar, chords, guitar patterns, melodies as (notes, instrument, track)).
    quiet: the chords of the part that has no ukulele and no percussion."""
    for bar, harmony, picking, voices in parts:
        guitar(song, "guitar", bar, harmony, picking, side=-.3)
        bass_line(song, bar, harmony, busy=harmony != quiet)
        if harmony != quiet:
            guitar(song, "ukulele", bar, harmony, STRUMS, .45, side=.45)
            shaker(song, bar, 8)
        for text, instrument, track in voices:
            melody(song, track, bar, text, instrument, side=.1 if track == "lead" else -.35)

    return song.mixed({"guitar": (-21, .16), "ukulele": (-29, .2), "bass": (-27, .03), "lead": (-21, .3),
                       "far": (-30, .7), "shaker": (-37, .15), "hand": (-33, .1)})


def stationDay():
    song = Song(bars=56, tempo=94, swing=.57)

    verse = "Cadd9 | Am7 | Dm7 | G13 | Cadd9 | Am7 | Dm7 G13 | C69"
    bridge = "Fmaj9 | Em7 | Dm7 | Cmaj7 | Fmaj9 | Fm6 | Em7 A7 | Dm7 G13"
    rest = "Am7 | Em7 | Fmaj9 | Cmaj7 | Am7 | Em7 | Fmaj9 | G13"

    tune = ("- G4 C5 . E5 . D5 . | C5 . . . - - A4 C5 | - A4 D5 . F5 . E5 . | D5 . . . - - - - |"
            "- G4 C5 . E5 . G5 . | E5 . . C5 . . - - | D5 . F5 . E5 . D5 . | C5 . . . - - - -")
    again = ("- G4 C5 . E5 . D5 . | C5 . . . - - - - | - A4 D5 . F5 . A5 . | G5 . . . - - E5 D5 |"
             "- G4 C5 . E5 . D5 . | E5 . . A4 . . - - | F5 . E5 . D5 . B4 . | C5 . . . - G4 A4 C5")
    sparse = ("- G4 C5 . E5 . D5 . | C5 . . . - - - - | - - - - - - - - | - - B4 D5 G5 . . . |"
              "- - - - E5 . G5 . | E5 . . . - - - - | D5 . F5 . E5 . D5 . | C5 . . . - - - -")
    long_notes = ("A5 . . . G5 . E5 . | G5 . . . . . - - | F5 . . . E5 . C5 . | E5 . . . . . - - |"
                  "E5 . G5 . A5 . . . | Ab5 . . . F5 . . . | G5 . . . E5 . . . | F5 . . . D5 . B4 .")
    answers = ("- - - - - - - - | - - D5 . G5 . . . | - - - - - - - - | - - E5 . G5 . B5 . |"
               "- - - - - - - - | - - G5 . D5 . . . | - - - - - - - - | - - D5 . G5 . . .")
    under = ("- - - - - - - - | - - - - E4 . G4 . | - - - - - - - - | - - B4 . G4 . . . |"
             "- - - - - - - - | - - - - G4 . E4 . | - - - - - - - - | - - E4 G4 . . . .")

    parts = ((0, verse, WALKING, ((tune, marimba, "lead"),)),
             (8, verse, WALKING, ((again, marimba, "lead"), (under, vibes, "far"))),
             (16, bridge, ROLLING, ((long_notes, vibes, "lead"),)),
             (24, verse, WALKING, ((tune, marimba, "lead"), (under, bell, "far"))),
             (32, rest, ROLLING, ((answers, bell, "far"),)),
             (40, bridge, WALKING, ((long_notes, plucked, "lead"),)),
             (48, verse, WALKING, ((sparse, marimba, "lead"), (under, vibes, "far"))))
    return band_plays(song, parts, rest)


def stationBreeze():
    """A light bossa nova in F, mostly for the vibraphone."""
    song = Song(bars=56, tempo=108, swing=.5)

    verse = "Fmaj9 | Fmaj9 | Gm7 | C9 | Am7 | Dm7 | Gm7 C9 | Fmaj9"
    bridge = "Bbmaj7 | Bbmaj7 | Am7 | Dm7 | Gm7 | A7 | Dm7 G13 | Gm7 C9"
    rest = "Dm7 | Bbmaj7 | Fmaj9 | Am7 | Dm7 | Bbmaj7 | Gm7 | C9"

    tune = ("A5 . . G5 . . E5 . | G5 . F5 . C5 . - - | - D5 . F5 . A5 . . | G5 . . . - - - - |"
            "G5 . . E5 . . C5 . | E5 . D5 . A4 . - - | Bb4 . D5 . E5 . G5 . | F5 . . . - - - -")
    again = ("A5 . . G5 . . E5 . | G5 . A5 . C6 . - - | - Bb5 . A5 . F5 . . | E5 . . . - - D5 E5 |"
             "G5 . . E5 . . C5 . | F5 . E5 . D5 . - - | D5 . Bb4 . G4 . E5 . | F5 . . . - - - -")
    bridge_tune = ("- - D5 F5 A5 . . . | G5 . F5 . D5 . - - | - - C5 E5 G5 . . . | F5 . E5 . D5 . - - |"
                   "Bb4 . D5 . F5 . . . | E5 . . C#5 . . A4 . | D5 . F5 . E5 . . . | D5 . . . E5 . G5 .")
    answers = ("- - - - A5 . F5 . | D5 . . . - - - - | - - - - G5 . E5 . | C5 . . . - - - - |"
               "- - - - A5 . C6 . | A5 . . . - - - - | - - F5 . D5 . . . | - - E5 . G5 . . .")
    bossa = ("0 - 123 - - 123 - -", "0 123 - - 123 - 123 -")

    return band_plays(song, ((0, verse, bossa, ((tune, vibes, "lead"),)),
                             (8, verse, bossa, ((again, vibes, "lead"),)),
                             (16, bridge, ROLLING, ((bridge_tune, plucked, "lead"),)),
                             (24, verse, bossa, ((tune, marimba, "lead"),)),
                             (32, rest, ROLLING, ((answers, bell, "far"),)),
                             (40, bridge, bossa, ((bridge_tune, vibes, "lead"),)),
                             (48, verse, bossa, ((again, plucked, "lead"), (again, bell, "far")))), rest)


def stationStroll():
    """A slow, relaxed piece in G with a lot of swing, mostly for the guitar."""
    song = Song(bars=48, tempo=84, swing=.63)

    verse = "G6 | Bm7 | Cmaj7 | D9 | G6 | Em7 | Am7 D9 | G6"
    bridge = "Cmaj7 | Cm6 | Bm7 | Em7 | A7 | A7 | Am7 | D9"
    rest = "Em7 | Cmaj7 | G6 | Bm7 | Em7 | Cmaj7 | Am7 | D9"

    tune = ("B4 D5 E5 D5 . . B4 . | A4 . F#4 . - - - - | G4 B4 C5 E5 . . C5 . | A4 . . . - - - - |"
            "B4 D5 E5 G5 . . E5 . | D5 . B4 . - - G4 A4 | C5 . A4 . F#4 . A4 . | G4 . . . - - - -")
    again = ("- - G5 E5 D5 . B4 . | D5 . . . - - F#5 . | E5 . G5 E5 C5 . B4 . | A4 . . . - - - - |"
             "B4 D5 E5 G5 . . A5 . | G5 . E5 . - - D5 B4 | C5 . E5 . D5 . F#4 . | G4 . . . - - - -")
    bridge_tune = ("E5 . . . G5 . E5 . | Eb5 . . . C5 . - - | D5 . . . F#5 . D5 . | B4 . . . - - - - |"
                   "C#5 . E5 . A5 . . . | G5 . E5 . C#5 . - - | C5 . E5 . G5 . . . | F#5 . . . E5 . D5 .")
    answers = ("- - B4 . E5 . . . | - - - - G5 . E5 . | D5 . . . - - - - | - - - - - - - - |"
               "- - B4 . G5 . . . | - - - - E5 . G5 . | A5 . . . - - - - | - - F#5 . D5 . . .")

    return band_plays(song, ((0, verse, WALKING, ((tune, plucked, "lead"),)),
                             (8, verse, WALKING, ((again, plucked, "lead"),)),
                             (16, bridge, ROLLING, ((bridge_tune, marimba, "lead"),)),
                             (24, rest, ROLLING, ((answers, vibes, "far"),)),
                             (32, bridge, WALKING, ((bridge_tune, vibes, "lead"),)),
                             (40, verse, WALKING, ((tune, marimba, "lead"), (tune, bell, "far")))), rest)


def stationNight():
    song = Song(bars=32, tempo=66, swing=.52)

    verse = "Am7 | Fmaj9 | Cmaj7 | G13 | Am7 | Fmaj9 | Dm7 | Em7"
    bridge = "Fmaj9 | G13 | Em7 | Am7 | Dm7 | G13 | Cmaj7 | Em7"

    # The tune of stationDay, in minor and half as fast.
    tune = ("- - E4 . A4 . . . | C5 . . . B4 . . . | G4 . . . . . - - | - - - - - - - - |"
            "- - E4 . A4 . . . | C5 . . . E5 . . . | D5 . . . . . C5 . | B4 . . . . . - -")
    again = ("- - E4 . A4 . . . | C5 . . . A4 . . . | G4 . . . . . - - | - - - - D5 . E5 . |"
             "C5 . . . . . - - | - - A4 . C5 . . . | F5 . . . E5 . C5 . | B4 . . . . . - -")
    bridge_tune = ("E5 . . . D5 . C5 . | D5 . . . . . - - | D5 . . . B4 . G4 . | C5 . . . . . - - |"
                   "A4 . . . C5 . F5 . | E5 . . . . . - - | E5 . . . G5 . . . | D5 . . . B4 . . .")
    stars = ("- - - - - - - - | - - - - - - - - | - - - - - - E5 . | G5 . . . - - - - |"
             "- - - - - - - - | - - - - - - - - | - - - - - - - - | - - - - G5 . D5 .")
    slow = ("0 1 2 3 - 2 1 -", "0 - 1 2 3 - 2 -", "0 1 2 - 3 - - -", "0 - 2 1 3 - - -")

    for bar, harmony, text in ((0, verse, tune), (8, verse, again), (16, bridge, bridge_tune), (24, verse, tune)):
        guitar(song, "guitar", bar, harmony, slow, .42, side=-.25)
        bass_line(song, bar, harmony, busy=False)
        melody(song, "lead", bar, text, vibes, .55, side=.12)
        if text != bridge_tune:
            melody(song, "far", bar, stars, bell, .4, side=.4)
        for beat, beats, _, strings in chords(bar, harmony):
            song.play("pad", beat - .5, pad(strings[:3], (beats + 1.5) * song.beat))

    return song.mixed({"guitar": (-22, .25), "bass": (-29, .04), "lead": (-24, .4), "far": (-33, .9), "pad": (-27, .3)})


MUSIC = {"stationDay": stationDay, "stationBreeze": stationBreeze, "stationStroll": stationStroll, "stationNight": stationNight}
