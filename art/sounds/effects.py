"""The station's sound effects. A function's name is the name of its file.

All notes are from the scale C D E G A, so that they always fit the music.
"""

import numpy as np

import synth
from synth import (band, bell, curve, hz, marimba, mix, noise, paper, reverb, soft_ends, string, struck, sweep,
                   thump, time, wood)

EFFECTS = {}


def effect(volume=0):
    """Adds a sound to EFFECTS. volume: decibels above or below the others. Sounds that play all the time are quieter."""
    def add(recipe):
        EFFECTS[recipe.__name__] = recipe, volume
        return recipe
    return add


def notes(instrument, names, step, strength=.7):
    """Plays notes one after the other, each a little louder or softer than the last. step: seconds between two notes."""
    return mix(*((i * step, instrument(name, strength * synth.chance.uniform(.88, 1.05)))
                 for i, name in enumerate(names.split())))


def laps(seconds, sound):
    """Makes a seamless loop: everything after the end is added to the beginning."""
    length = round(seconds * synth.RATE)
    sound = np.pad(sound, (0, -len(sound) % length))
    return sound.reshape(-1, length).sum(axis=0)


def breathing(seconds, times, low, high):
    """A volume that changes randomly and ends as it began, for loops. times: number of changes."""
    points = synth.chance.uniform(low, high, times)
    return np.interp(time(seconds) * times / seconds, np.arange(times + 1), np.append(points, points[0]))


# money

@effect()
def coin():
    return reverb(mix((0, bell("A5", .6, .5)), (.055, bell("E6", .7, .7)), (0, wood(1500, .25, .03))), .12, .3)


@effect()
def tipCoin():
    """A coin drops into the tip jar."""
    glass = [(0, .7), (.085, .4), (.15, .25), (.195, .15)]
    jar = [(start, struck(1660 * synth.chance.uniform(.99, 1.01), ((1, .5, .28), (1.53, .3, .2), (2.7, .1, .1)), .3), volume)
           for start, volume in glass]
    return reverb(mix(*jar, (.01, bell("A5", .35, .5)), (0, wood(700, .3, .04))), .12, .3)


@effect()
def getMoney():
    return reverb(mix((0, notes(bell, "G5 C6 E6 G6", .06)), (0, marimba("C5", .5)), (.02, coin(), .3)), .15, .4)


@effect()
def cash():
    """Somebody counts banknotes, then a bright chord."""
    flick = mix(*((i * .05, soft_ends(paper(.045), .004, .03), .5) for i in range(4)))
    return reverb(mix((0, flick), (.19, notes(bell, "E5 A5 E6", .035)), (.19, marimba("A4", .6))), .15, .4)


@effect()
def moneyCollectFromCustomer():
    """A knock and three rising bells."""
    return reverb(mix((0, wood(620, .5)), (.02, bell("E5", .5, .5)), (.11, bell("G5", .5, .5)), (.2, bell("C6", .7, .9)),
                      (.2, marimba("C5", .4))), .15, .4)


@effect()
def paymentChime():
    return reverb(mix((0, bell("G5", .6, .7)), (.13, bell("C6", .7, 1)), (.13, marimba("E5", .4))), .2, .5)


@effect()
def purchase():
    return reverb(mix((0, thump(110, .4)), (0, notes(marimba, "G4 C5 E5", .075)), (.225, bell("G5", .5, .8))), .15, .4)


# boxes, goods and furniture

@effect()
def boxOpen():
    """The tape tears, and two flaps fall back."""
    tape = paper(.17, .8, 700, 3800) * curve(.17, (0, .2), (.12, .8), (.17, 0))
    return mix((0, soft_ends(tape)), (.15, wood(230, .6, .08)), (.235, wood(270, .5, .08)), (.15, thump(120, .35)))


@effect()
def boxClose():
    return mix((0, wood(290, .5, .07)), (.09, wood(230, .65, .08)), (.09, thump(110, .45)),
               (.17, soft_ends(paper(.1, .6, 600, 3000), .03, .05), .4))


@effect()
def boxDrop():
    return mix((0, thump(78, .9, .2)), (0, wood(170, .6, .1)), (.012, soft_ends(paper(.12, .5, 400, 2400), .002, .1), .5),
               (.13, thump(90, .25, .12)))


@effect()
def boxPickUp():
    """Cardboard brushes against sleeves, then two rising notes."""
    rub = paper(.14, .5, 500, 3200) * curve(.14, (0, 0), (.05, .7), (.14, 0))
    return mix((0, rub), (.05, wood(330, .35)), (.06, marimba("G4", .4)), (.12, marimba("C5", .35)))


@effect(-2)
def productPlaced():
    """The game changes the pitch, so that unpacking a box plays a tune."""
    return mix((0, wood(hz("C5") * .75, .6)), (0, thump(140, .3, .09)), (.004, marimba("C5", .55)))


@effect()
def furniturePlaced():
    return reverb(mix((0, thump(70, .9, .22)), (0, wood(180, .6, .12)), (.07, marimba("C4", .5)), (.14, marimba("G4", .5))), .12, .3)


# the register

@effect(-4)
def scanBeep():
    """A soft beep."""
    t = time(.1)
    return soft_ends(sweep(np.full(len(t), hz("A5")), (1, .12, .1)) * np.exp(-t * 7), .006, .04)


@effect(-5)
def keypad():
    return mix((0, wood(520, .5, .04)), (.002, soft_ends(sweep(np.full(2600, hz("E5")), (1, .2)), .003, .045), .35))


@effect()
def drawerOpen():
    """The latch opens, a little bell rings, and the drawer rolls out."""
    roll = noise(.2, 180, 1600) * curve(.2, (0, .1), (.05, .6), (.17, .35), (.2, 0))
    return reverb(mix((0, wood(480, .5, .05)), (.015, bell("E6", .45, .8)), (.03, roll), (.22, wood(210, .5)),
                      (.225, coinsShift(), .35)), .1, .3)


@effect()
def drawerClose():
    roll = noise(.16, 180, 1500) * curve(.16, (0, .1), (.12, .6), (.16, .2))
    return mix((0, soft_ends(roll)), (.15, thump(105, .7, .13)), (.15, wood(260, .7)), (.165, coinsShift(), .3))


def coinsShift():
    """Coins slide in their tray."""
    return mix(*((synth.chance.uniform(0, .09), struck(synth.chance.uniform(1700, 3100), ((1, .5, .07), (1.6, .3, .05)), .08),
                  synth.chance.uniform(.2, .6)) for _ in range(9)))


# buttons and news

@effect(-5)
def uiClick():
    return mix((0, wood(640, .7, .05)), (0, marimba("G5", .25)[:3500] * np.linspace(1, 0, 3500)))


@effect(-7)
def tick():
    return wood(880, .7, .035)


@effect()
def star():
    return reverb(mix((0, notes(bell, "E5 A5 C6", .045, .5)), (.135, bell("E6", .7, .9)), (.2, bell("G6", .25, .7))), .2, .5)


@effect()
def levelUp():
    tune = mix((0, marimba("C5")), (.12, marimba("E5")), (.24, marimba("G5")), (.42, marimba("E5", .5)), (.54, marimba("C6", .9)))
    chord = mix(*((i * .018, string(name, 1.6, .6)) for i, name in enumerate("C3 G3 C4 E4 G4 C5".split())))
    sparkle = notes(bell, "G5 C6 D6 E6 G6 C7", .055, .35)
    return reverb(mix((0, tune), (.54, chord, .6), (.56, sparkle, .6), (.54, thump(85, .4))), .2, .7)


@effect()
def gift():
    """Somebody pulls the ribbon and opens the paper, then some happy notes."""
    ribbon = paper(.2, .6, 900, 4600) * curve(.2, (0, 0), (.14, .6), (.2, 0))
    return reverb(mix((0, ribbon), (.16, wood(300, .5)), (.2, notes(marimba, "G4 C5 D5 G5", .07, .6)),
                      (.42, notes(bell, "E6 G6", .07, .45))), .2, .5)


@effect()
def orderDeliveredSound():
    return reverb(mix((0, thump(85, .5, .2)), (.05, notes(marimba, "G4 E5", .15)), (.35, marimba("C5", .8)),
                      (.35, bell("C6", .35, .9))), .2, .5)


@effect()
def harbourDeliveredSound():
    """The harbour's bell rings twice, with waves in the background."""
    stroke = struck(hz("G4"), ((1, .4, 1.3), (2.003, .35, 1), (2.99, .15, .6), (4.1, .07, .3)), 1.3)
    return reverb(mix((0, stroke, .8), (.24, stroke), (0, wood(300, .3)), (.24, wood(300, .3)),
                      (0, soft_ends(noise(1.2, 200, 1100), .4, .6), .12)), .25, .7)


@effect()
def dayStart():
    """The first bar of the station's music, with a chord on the guitar."""
    chord = mix(*((i * .03, string(name, 1.8, .55)) for i, name in enumerate("C3 G3 C4 E4 G4".split())))
    return reverb(mix((0, chord, .7), (.3, marimba("G4", .6)), (.48, marimba("C5", .65)), (.8, marimba("E5", .7)),
                      (1.12, marimba("D5", .6)), (1.44, marimba("C5", .7)), (1.44, bell("G5", .3))), .2, .7)


@effect()
def dayEnd():
    chord = mix(*((i * .045, string(name, 2.2, .5)) for i, name in enumerate("F3 C4 E4 A4".split())))
    home = mix(*((i * .05, string(name, 2.2, .5)) for i, name in enumerate("C3 G3 D4 E4 G4".split())))
    return reverb(mix((0, chord, .7), (.2, marimba("E5", .55)), (.5, marimba("D5", .5)), (.8, marimba("A4", .5)),
                      (1.15, home, .7), (1.15, marimba("C5", .6)), (1.3, bell("G5", .25))), .22, .8)


# doors and people

@effect()
def marketEntranceBell():
    """A small bell on a spring above the door, which rings five times and gets quieter."""
    strokes = ((0, "E6", .7), (.11, "C6", .5), (.25, "E6", .4), (.36, "C6", .26), (.52, "E6", .16))
    return reverb(mix(*((start, bell(note, volume, .8)) for start, note, volume in strokes), (0, wood(900, .2, .04))), .2, .5)


@effect(-5)
def doorSlide():
    slide = noise(.5, 140, 1300) * curve(.5, (0, 0), (.08, .5), (.3, .45), (.46, .15), (.5, 0))
    return mix((0, slide), (0, wood(240, .25)), (.46, thump(120, .35, .12)))


def hum(*pitch):
    """Somebody hums with closed lips. pitch: points (seconds, frequency)."""
    seconds = pitch[-1][0]
    pitches = curve(seconds, *pitch) * (1 + .012 * np.sin(2 * np.pi * 5.2 * time(seconds)))
    voice = sweep(pitches, [1 / (n ** 1.15) for n in range(1, 16)])
    mouth = band(voice, 90, 420, 1) + .35 * band(voice, 800, 1300, 2)
    breath = noise(seconds, 300, 1600) * .03
    return soft_ends(mouth + breath, .05, .12)


@effect(-3)
def grumble1():
    """An impatient customer: "Hm-hmm?"."""
    return mix((0, hum((0, 150), (.14, 138), (.17, 136))), (.2, hum((0, 142), (.12, 150), (.34, 176))))


@effect(-3)
def grumble2():
    """An impatient customer: "Hmmm …"."""
    return hum((0, 160), (.15, 172), (.6, 122))


@effect(-3)
def grumble3():
    """An impatient customer: "Hm. Hm-hm."."""
    return mix((0, hum((0, 150), (.17, 128))), (.27, hum((0, 152), (.14, 140))), (.43, hum((0, 136), (.24, 112))))


# cars and pumps

@effect(-3)
def nozzleClick():
    return mix((0, wood(760, .5, .04)), (.035, wood(430, .7, .07)), (.035, struck(1900, ((1, .3, .06), (1.5, .2, .05)), .07), .35))


@effect()
def carDoor():
    """The door shuts, and its latch clicks."""
    return mix((0, thump(110, .45, .14)), (0, wood(310, .8, .12)), (0, wood(470, .5, .08)), (.03, wood(900, .4, .04)))


def horn(seconds):
    """Two friendly notes at the same time."""
    t = time(seconds)
    wobble = 1 + .004 * np.exp(-t * 20)
    tones = sum(sweep(hz(note) * wobble, [1 / n ** .9 for n in range(1, 9)]) for note in ("E4", "G4"))
    return reverb(soft_ends(band(tones, 200, 1900), .015, .07), .12, .3)


@effect()
def carHorn():
    return mix((0, horn(.14)), (.21, horn(.38)))


@effect()
def carHornShort():
    return horn(.16)


def engine(seconds, strokes, low, high, air):
    """A loop of regular puffs, each a little different. strokes has to be a whole number, so that the loop is seamless.
    The overtones are the loudest part, because small speakers can't play the low tones."""
    puff = struck(low, ((1, .22, .09), (2.3, .45, .07), (3.3, .5, .06), (5.2, .3, .04), (7.4, .14, .03)), .12)
    puffs = mix(*((i * seconds / strokes, puff, synth.chance.uniform(.8, 1) * (1, .86, .95, .82)[i % 4]) for i in range(strokes)))
    return band(laps(seconds, puffs), 85, high) + air * noise(seconds, 150, 900)


@effect(-7)
def engineDrive():
    return engine(2.4, 136, 124, 950, .16)


@effect(-8)
def fuelFlow():
    """Fuel flows through the hose, with a bubble now and then."""
    seconds = 3
    flow = noise(seconds, 180, 1100) * breathing(seconds, 24, .7, 1)
    bubbles = []
    for _ in range(60):
        pitch, length = synth.chance.uniform(260, 620), synth.chance.uniform(.03, .07)
        drop = sweep(pitch * (1 + 5 * time(length)), (1,)) * np.exp(-time(length) * 45)
        bubbles.append((synth.chance.uniform(0, seconds), soft_ends(drop, .004), synth.chance.uniform(.1, .35)))
    return flow * .6 + laps(seconds, mix(*bubbles, (0, np.zeros(len(flow)))))


@effect(-7)
def brush():
    """A brush scrubs to and fro, twice a second."""
    seconds = 2
    strokes = np.abs(np.sin(np.pi * 4 * time(seconds))) ** .7
    to_and_fro = np.where(np.sin(np.pi * 4 * time(seconds)) > 0, 1, .72)
    return noise(seconds, 500, 3000) * strokes * to_and_fro * breathing(seconds, 90, .65, 1)


@effect(-4)
def whoosh():
    seconds = .42
    low, high = noise(seconds, 200, 900), noise(seconds, 700, 2800)
    return low * curve(seconds, (0, 0), (.2, .9), (.42, 0)) + high * curve(seconds, (0, 0), (.24, .7), (.36, 0), (.42, 0))
