"""Stains on the floor, which the player scrubs away."""

from random import Random

from model import Model
from shapes import *


def blob(radius, colour, chance, sides=14, rough=.16):
    ring = [(x * wide, y * wide) for x, y, wide in
            ((x, y, 1 + chance.uniform(-rough, rough)) for x, y in circle(radius, sides))]
    return flat(ring, colour)


def stain(name, seed, dark, light, sheen):
    """Three layers of blobs (the edge, the puddle and a reflection in it) with splashes around them."""
    chance = Random(seed)
    m = Model(name, stands=False, reach=0)
    splashes = together(blob(chance.uniform(.04, .1), dark, chance, 7).at(x=chance.uniform(.46, .54)).turn(z=i * 51 + chance.uniform(0, 30))
                        for i in range(7))
    m.add((blob(.42, dark, chance) + blob(.24, dark, chance, 10).at(.2, .18, .0005) + splashes).at(z=.005))
    m.add((blob(.32, light, chance) + blob(.15, light, chance, 9).at(.22, .2, .0005)).at(z=.008))
    m.add((blob(.09, sheen, chance, 8).size(1.7, .7, 1).turn(z=25).at(-.1, .12) + blob(.04, sheen, chance, 7).at(.1, -.1)).at(z=.011))
    return m


MODELS = {
    "dirt_1": lambda: stain("dirt_1", 3, "wood_shade", "brown", "wood"),            # spilt coffee
    "dirt_2": lambda: stain("dirt_2", 8, "charcoal", "rubber", "plum"),             # oil
    "dirt_3": lambda: stain("dirt_3", 5, "gold_shade", "orange", "gold"),            # orange juice
}
