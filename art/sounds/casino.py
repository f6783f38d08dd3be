"""Sounds of the casino: wins, chips, cards, the roulette's ball, the guests in the hall, and the band.

They use the same instruments as the station.
"""

import numpy as np

import synth
from effects import EFFECTS, breathing, effect, laps, notes
from music import CHORDS, MUSIC, Song, chords, guitar, melody
from synth import (band, bass, bell, curve, marimba, mix, noise, pad, paper, reverb, soft_ends, string, struck, sweep,
                   thump, time, vibes, wood)


# wins: the bigger the win, the longer and fuller the sound

def strum(names, strength=.6):
    return mix(*((i * .018, string(name, 1.8, strength, .8)) for i, name in enumerate(names.split())))


def shower(seconds, count):
    """A rain of coins that gets thinner."""
    tones = "G5 A5 C6 D6 E6 G6 A6 C7".split()
    return mix(*((seconds * (i / count) ** 1.4, bell(synth.chance.choice(tones), .4 * (1 - .7 * i / count), .45)) for i in range(count)))


def fanfare(call, step, chord, coins, instrument=marimba, roll=0):
    """A drum roll, then a call of rising notes. On its last note, all other instruments join in. roll: seconds of the drum roll."""
    names = call.split()
    top = roll + step * (len(names) - 1)
    drum = [(t, thump(140, .12 + .3 * t / roll, .07)) for t in np.arange(0, roll, .055)]
    return reverb(mix(*drum, (roll, notes(instrument, call, step, .8)), (top, bell(names[-1], .6, 1.4)), (top, strum(chord), .6),
                      (top, thump(80, .55, .25)), (top, bass(chord.split()[0], 1, .5)), (top + .06, shower(coins / 14, coins), .8)), .22, .8)


@effect(-1)
def SmallWin():
    return reverb(mix((0, notes(bell, "E5 G5 C6", .07)), (.14, marimba("C5", .5)), (.2, shower(.15, 3), .6)), .15, .4)


@effect()
def NiceWin():
    return fanfare("G4 C5 E5 G5", .09, "C3 G3 E4 G4", 7)


@effect(.5)
def BigWin():
    return fanfare("C5 E5 G5 E5 G5 C6", .1, "C3 G3 C4 E4 A4", 13)


@effect(1)
def SuperWin():
    return fanfare("G4 C5 E5 A4 D5 G5 A5 C6", .1, "C3 G3 D4 E4 G4 C5", 19, roll=.3)


@effect(1.5)
def MegaWin():
    return fanfare("C5 C5 E5 G5 D5 D5 G5 A5 E5 G5 C6 E6", .1, "C3 G3 C4 E4 G4 C5 E5", 28, roll=.55)


@effect()
def MiniJackpot():
    return fanfare("E5 G5 A5 C6", .11, "A2 E3 C4 E4", 8, vibes)


@effect(.5)
def MinorJackpot():
    return fanfare("A4 C5 E5 G5 A5 D6", .11, "G2 D3 G3 D4 A4", 14, vibes)


@effect(1)
def MajorJackpot():
    return fanfare("G5 E5 G5 A5 G5 A5 C6 E6", .115, "C3 G3 C4 E4 A4 D5", 22, vibes, roll=.4)


@effect(2)
def GrandJackpot():
    opening = mix((0, strum("A2 E3 A3 C4 E4")), (.45, strum("G2 D3 G3 D4 G4")), (0, notes(marimba, "A4 C5 E5 G4 D5 G5", .15)))
    return mix((0, reverb(opening, .2, .7), .7), (.5, fanfare("C5 E5 G5 C6 G5 C6 E6 G6", .11, "C3 G3 C4 E4 G4 C5 E5", 40, vibes, roll=.45)))


# the same wins when other guests have them, further away
for name in "NiceWin BigWin SuperWin MegaWin MiniJackpot MinorJackpot MajorJackpot GrandJackpot".split():
    EFFECTS[name + "Far"] = (lambda near=EFFECTS[name][0]: band(near(), 0, 3200)), 0


# the owner

@effect(-2)
def dialogueOpen():
    """A card slides out of its envelope."""
    return reverb(mix((0, paper(.12, .3), .35), (.04, vibes("G4", .5, .5)), (.11, vibes("D5", .55, .6))), .12, .3)


@effect()
def invitationChime():
    return reverb(mix((0, notes(bell, "G5 C6 E6 G6", .085)), (.255, strum("C4 G4 D5 E5", .45), .6), (.34, shower(.4, 5), .5)), .22, .7)


# at the tables

def clay(pitch, strength=.7):
    return strength * mix((0, struck(pitch, ((1, .6, .035), (1.62, .4, .025), (2.3, .2, .02)), .06)), (0, wood(pitch / 3, .35, .03)))


@effect(-2)
def RouletteChip():
    return reverb(mix((0, clay(2300)), (.042, clay(2650, .45)), (.07, clay(2500, .2)), (0, thump(170, .2, .06))), .08, .2)


@effect(-3)
def CardDeal():
    """A card slides over the felt and stops."""
    slide = paper(.16, .35, 1100, 5600) * curve(.16, (0, .2), (.03, 1), (.09, .45), (.16, 0))
    return mix((0, soft_ends(slide)), (0, wood(1300, .2, .02)), (.13, thump(190, .25, .05)))


@effect(3)
def RouletteRoll():
    """The ball rolls round and round in its wooden track."""
    seconds = 2
    round_ = 1 + .3 * np.sin(2 * np.pi * 2.5 * time(seconds))
    return (noise(seconds, 260, 620) + .5 * noise(seconds, 1300, 2300) * breathing(seconds, 160, .4, 1)) * round_


def fret(pitch):
    return reverb(mix((0, clay(pitch * 2.1, .5)), (0, wood(pitch, .7, .05)), (.06, wood(pitch * 1.1, .25, .03))), .1, .2)


for i, pitch in enumerate((980, 1130, 870)):
    EFFECTS[f"RouletteTick{i}"] = (lambda pitch=pitch: fret(pitch)), 2


@effect(3)
def RoulettePocket():
    hops = ((0, .9), (.11, .55), (.19, .35), (.245, .2), (.28, .1))
    return reverb(mix((0, thump(160, .4, .08)), *((start, wood(720, strength, .06)) for start, strength in hops)), .12, .3)


# the hall

def phrase():
    """Somebody talks, too far away to be understood."""
    pitch, parts, start = synth.chance.uniform(105, 235), [], 0
    for _ in range(synth.chance.integers(4, 11)):
        length = synth.chance.uniform(.1, .24)
        tone = pitch * synth.chance.uniform(.88, 1.16)
        voice = sweep(curve(length, (0, tone), (length, tone * synth.chance.uniform(.9, 1.08))), [1 / n for n in range(1, 14)])
        jaw, tongue = synth.chance.uniform(330, 780), synth.chance.uniform(950, 1900)
        vowel = band(voice, jaw * .8, jaw * 1.2) + .5 * band(voice, tongue * .9, tongue * 1.1)
        parts.append((start, soft_ends(vowel, .03, .06), synth.chance.uniform(.5, 1)))
        start += length * synth.chance.uniform(.85, 1.3)
    return mix(*parts)


@effect(-4)
def casinoMurmur():
    """A full hall: people talk, and there are some chips and glasses."""
    seconds = 20
    sometime = lambda: synth.chance.uniform(0, seconds)
    talk = [(sometime(), phrase(), synth.chance.uniform(.4, 1)) for _ in range(150)]
    chips = [(sometime(), mix(*((i * .05, clay(synth.chance.uniform(2100, 2800))) for i in range(synth.chance.integers(2, 6)))), .1) for _ in range(16)]
    glasses = [(sometime(), struck(synth.chance.uniform(1700, 2400), ((1, .5, .5), (1.53, .2, .3)), .5), .08) for _ in range(7)]
    return band(laps(seconds, reverb(mix(*talk, *chips, *glasses), 1.1, 1.6)), 140, 3400, 1)


# the band

CHORDS.update(C6=("C3 G2", "G3 A3 C4 E4"), E7=("E2 B2", "G#3 B3 D4 E4"), D9=("D3 A2", "F#3 C4 E4 A4"), F6=("F2 C3", "A3 C4 D4 F4"))


def walking_bass(song, first_bar, harmony):
    """A note on every beat. The last one is a semitone above or below the next chord."""
    line = list(chords(first_bar, harmony))
    for (beat, beats, (root, fifth), strings), (_, _, (coming, _), _) in zip(line, line[1:] + line[:1]):
        lead_in = synth.hz(coming) * 2 ** (synth.chance.choice((-1, 1)) / 12)
        steps = (root, synth.hz(strings[0]) / 2, fifth, lead_in) if beats == 4 else (root, fifth)
        for i, note in enumerate(steps):
            song.play("bass", beat + i, bass(note, .85 * song.beat, .7 if i % 2 == 0 else .58))


def brushes(song, first_bar, count):
    """A swing rhythm on the cymbal, and a brush on the second and fourth beat."""
    for bar in range(first_bar, first_bar + count):
        for beat, accent in ((0, .6), (1, 1), (1.5, .45), (2, .6), (3, 1), (3.5, .45)):
            ring = noise(.22, 4200, 7800) * np.exp(-time(.22) * 17)
            song.play("cymbal", bar * 4 + beat, soft_ends(ring, .003) * accent * synth.chance.uniform(.8, 1.1), .35)
        for beat in (1, 3):
            song.play("brush", bar * 4 + beat, soft_ends(noise(.16, 900, 4000) * np.exp(-time(.16) * 22), .015), -.15)


def casinoMusic():
    song = Song(bars=48, tempo=116, swing=.65)

    verse = "C6 | A7 | Dm7 | G13 | Em7 | A7 | Dm7 G13 | C6"
    bridge = "E7 | E7 | Am7 | Am7 | D9 | D9 | Dm7 | G13"
    lull = "F6 | Fm6 | Em7 | A7 | Dm7 | G13 | C6 A7 | Dm7 G13"

    # A jazz version of the station's tune.
    tune = ("- G4 C5 E5 . D5 C5 . | C#5 . . A4 - - - - | - A4 D5 F5 . E5 D5 . | E5 . . B4 - - - - |"
            "- B4 E5 G5 . E5 D5 . | C#5 . E5 . A5 . G5 . | F5 . D5 A4 B4 . D5 . | C5 . . . - - - -")
    again = ("- G4 C5 E5 . G5 A5 . | G5 . . E5 - - C#5 E5 | F5 . A5 . F5 E5 D5 . | E5 . . . - - - - |"
             "G5 . E5 B4 . D5 E5 . | G5 . E5 C#5 . A4 - - | D5 F5 A5 . G5 . B4 . | C5 . - A4 C5 . - -")
    climb = ("B4 . . E5 . . G#5 . | E5 . D5 B4 . . - - | C5 . . E5 . . A5 . | G5 . E5 C5 . . - - |"
             "A4 . . D5 . . F#5 . | E5 . C5 A4 . . - - | F5 . E5 . D5 . C5 . | B4 . D5 . G5 . - -")
    long_notes = ("A5 . . . . . F5 . | Ab5 . . . . . - - | G5 . . . . . E5 . | C#5 . . . . . - - |"
                  "F5 . . . A5 . . . | E5 . . . D5 . . . | C5 . E5 . C#5 . E5 . | D5 . F5 . B4 . - -")
    answers = ("- - - - - - - - | - - - - - E5 G5 A5 | - - - - - - - - | - - - - - D5 E5 G5 |"
               "- - - - - - - - | - - - - - - - - | - - - - - - - - | - - - G5 A5 . C6 .")
    four = ("012 - 0123 - 012 - 0123 -", "012 - 0123 - 012 - 0123 23")
    plucked = lambda note, strength: string(note, 1.2, strength, .8)

    for bar, harmony, text, instrument in ((0, verse, tune, vibes), (8, verse, again, vibes), (16, bridge, climb, marimba),
                                           (24, verse, tune, plucked), (32, lull, long_notes, vibes), (40, verse, again, marimba)):
        guitar(song, "guitar", bar, harmony, four, .45, side=-.35)
        walking_bass(song, bar, harmony)
        brushes(song, bar, 8)
        melody(song, "lead", bar, text, instrument, side=.12)
        if text == tune:
            melody(song, "far", bar, answers, bell, .5, side=.4)
        if harmony != verse:
            for beat, beats, _, strings in chords(bar, harmony):
                song.play("pad", beat - .25, pad(strings[1:], (beats + .75) * song.beat))

    return song.mixed({"guitar": (-25, .18), "bass": (-25, .04), "lead": (-21, .32), "far": (-32, .7), "pad": (-33, .3),
                       "cymbal": (-38, .15), "brush": (-37, .12)})


MUSIC["casinoMusic"] = casinoMusic
