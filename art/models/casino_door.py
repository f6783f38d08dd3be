"""The casino's entrance. The origin is in the wall, 1.585 m above the ground."""

from model import Model
from shapes import *


def casino_door():
    """Two leaves of glowing glass under a row of bulbs, with a sun behind their handles. The door is flat, so that the game's outline is in
    front of it."""
    sun = (.03, 1.45)
    rays = together(flat([(sun[0], sun[1]), *arc(far, angle - 3, angle + 3, 1, sun)], "sign_gold")
                    for angle, far in ((-22, 1.4), (0, 1.3), (22, 1.4), (44, 1.7), (66, 1.35), (84, 1.25)))
    half_disc = lambda radius, colour: flat(arc(radius, -90, 90, 8, sun), colour)
    layers = (flat(rect(1.55, 2.95), "gold_shade").at(.8, 1.475),
              flat(rect(1.36, 2.1), "lamp").at(.8, 1.76) + flat(rect(1.36, .5), "plum").at(.8, .36),
              rays + flat([(.8, .19), (1.02, .36), (.8, .53), (.58, .36)], "gold"),
              half_disc(.48, "gold_shade"), half_disc(.41, "plum"), flat(rect(.06, .46), "sign_gold").at(.17, sun[1]))
    leaf = together(layer.at(z=LIFT * (i + 1)) for i, layer in enumerate(layers))
    bulbs = flat(circle(.075, 8), "lamp_white").row(11, x=.35).at(-1.75, 3.18, LIFT)
    door = flat(rect(3.22, 2.98), "ink").at(y=1.49) + leaf.both_sides() + bulbs
    return Model("casino_door", door.upright().at(y=.135, z=-1.585), stands=False, reach=0)


MODELS = {"casino_door": casino_door}
