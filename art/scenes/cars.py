"""Draws all cars from the front and the back, with drivers."""

import light
import place
import stage
import view
from car import BODIES, car
from customer import LOOKS
from lettering import text
from model import Model
from palette import CAR_PAINTS
from shapes import *


def render(folder):
    stage.clear()
    stage.put(Model("floor", flat(rect(900, 900), "concrete"), stands=False))
    for i, (kind, who, paint) in enumerate(zip(BODIES, LOOKS, CAR_PAINTS)):
        for turn, row in ((180 - 35, 0), (-40, 1)):
            at = (i % 5 * 5 - 10, -(i // 5) * 11 - row * 5.5, 0)
            place.traffic(kind, at, turn, paint, who)
        label = text(f"{kind}  {car(kind).triangles()}", .4, "ink").at(at[0], at[1] - 2.2, .01)
        stage.put(Model("label", label, stands=False))
    light.use("day", fog=0)
    view.fit([(x, y, 0) for x in (-12.5, 12.5) for y in (3, -20)], (0, .82, -.57), 24, 1.7)
    view.render(folder / "cars.png", 1800, 1060, 24)
