"""Makes the game's sounds and music: python3 make.py [name ...]

Without names, it makes all of them. Needs python3-numpy, and oggenc from vorbis-tools.
"""

import subprocess
import sys
import wave
from pathlib import Path

import cafes        # this and the following modules add their sounds to EFFECTS and MUSIC
import casino
import harbour_market
import murmur
import slots
import staff
import synth
import wash
from effects import EFFECTS
from music import MUSIC

HERE = Path(__file__).parent
TARGET = HERE.parent.parent / "assets" / "sounds"
LOUDNESS = -15      # decibels in the loudest tenth of a second


def save(name, sound):
    """Writes out/<name>.wav and assets/sounds/<name>.ogg"""
    file = HERE / "out" / f"{name}.wav"
    file.parent.mkdir(exist_ok=True)
    with wave.open(str(file), "wb") as out:
        out.setnchannels(sound.ndim)
        out.setsampwidth(2)
        out.setframerate(synth.RATE)
        out.writeframes((sound * 32767).astype("<i2").tobytes())
    TARGET.mkdir(parents=True, exist_ok=True)
    # With a fixed serial number, the same sound always gives the same file.
    subprocess.run(["oggenc", "-Q", "-q", "4", "--serial", "1", "-o", TARGET / f"{name}.ogg", file], check=True)


for name in sys.argv[1:] or [*EFFECTS, *MUSIC]:
    synth.seed(name)
    if name in MUSIC:
        save(name, MUSIC[name]())
    else:
        recipe, volume = EFFECTS[name]
        save(name, synth.level(recipe(), LOUDNESS + volume))
