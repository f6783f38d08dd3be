"""Draws every animation clip at eight moments, with things in the hands, to show how people move."""

import light
import stage
import view
from customer import LOOKS, customer
from lettering import text
from model import Model
from mathutils import Matrix, Vector
from motion import CLIPS, posed
from shapes import *

MOMENTS, ROWS = 8, 4
HELD = {
    "Basket": box(.5, .34, .26, "coral", .03).at(z=-.42) + tube([(-.2, 0, -.2), (-.18, 0, 0), (.18, 0, 0), (.2, 0, -.2)], .012, "charcoal", 4),
    "Carry": box(.5, .4, .36, "card", .02),
    "RightHold": box(.06, .06, .14, "red", .01).at(z=-.07),
}
SIDEWAYS = "Walk", "Reach", "Carry", "PutDown", "HoldOut", "Drive", "Sit", "Sleep", "Take", "Fuel", "Wipe"


def render(folder):
    names = list(CLIPS)
    for page in range(0, len(names), ROWS):
        _page(names[page:page + ROWS], folder / f"clips_{page // ROWS + 1}.png")


def _page(names, path):
    stage.clear()
    for row, name in enumerate(names):
        who = ("mila", "lena", "bruno", "ines")[row]
        someone = customer(who, LOOKS[who])
        turn = 180 - 62 if name.startswith(SIDEWAYS) else 180 - 20
        z = -2.75 * row
        board = Model("board", box(MOMENTS * 1.5 + .5, 2.4, .05, "white", 0).at(z=-.05), stands=False)
        low = -.66 if name in ("Sit", "Drive") else 0
        stage.put(board, (0, 0, z + low))
        sign = text(f"{name}  {CLIPS[name][1]:g} s", .16, "ink", fine=2).turn(x=90)
        stage.put(Model("label", sign, stands=False), (0, -1.25, z - .16))
        for i in range(MOMENTS):
            at = Vector(((i - (MOMENTS - 1) / 2) * 1.5, 0, z))
            body = someone.posed(name, i / MOMENTS)
            body.location, body.rotation_euler.z = at, radians(turn)
            pose = posed(name, i / MOMENTS)
            for place, thing in HELD.items():
                if place in pose.turns:
                    spot, turned = pose.place(place)
                    held = Model(place, thing.moved(Matrix.LocRotScale(spot, turned, None)), stands=False)
                    stage.put(held, at, turn)
    light.use("day", fog=0, heading=200, height=30, strength=.8)
    seen = [(x, 0, z) for x in (-6.1, 6.1) for z in (2.3, -2.75 * len(names) + 2.3)]
    view.fit(seen, (0, 1, -.12), 20, 12.2 / 11)
    view.render(path, 1600, 1443, 12)
