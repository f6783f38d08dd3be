"""Draws the station at dusk for the window at the end of a day: assets/pictures/ApprovedUI/DayEndStation.png"""

from pathlib import Path

import light
import place
import view
from station import CARS

PICTURE = Path(__file__).parents[2] / "assets" / "pictures" / "ApprovedUI" / "DayEndStation.png"


def render(folder):
    place.scenery()
    place.station((1, 2, 3, 4), True)
    for each in CARS:
        place.traffic(*each)
    place.person("finn", (-4.6, -18.7, .12), 200, "Wave", .4)
    light.use("dusk", rooms=place.ROOMS, lamps=light.lamp_marks())
    view.camera((-19.5, -48.5, 2.6), (-1, -20, 3.5), 62)
    view.render(PICTURE, 666, 202, 64)
