"""Draws the station as players see it from different places: `SPOTS=start,quay ./art/art scene station`.
Without SPOTS, it draws all of them. HOUR=dusk or HOUR=night changes the light, and BUSY=1 adds cars and people."""

from math import cos, radians, sin
from os import environ

import light
import place
import plan
import view

SPOTS = {       # x, y, yaw, pitch down
    "start": None, "door": (-.9, -12.4, 0, 0), "inside": (4.6, -7.6, 325, 4), "register": (2.9, -4.4, 190, 4),
    "quay": (3, 40, 190, 0), "square": (14, 22, 225, 0), "street": (-24, -47, 40, 0), "zebra": (12, -60, 350, 0),
    "west": (-38, 6, 150, 0), "along": (30, -50, 90, 0), "casino": (33, 3, 62, -4), "pier": (26, 50, 170, 0),
    "dock": (33, 58, 215, 0), "shore west": (-50, 26, 275, 0), "shore east": (62, 26, 95, 0), "yard": (3, -43, 10, 0),
}
CARS = (("hatchback", (5.48, -21.5, 0), 90, "coral", "theo"), ("pickup", (-7.28, -21.5, 0), 90, "teal", "finn"),
        ("van", (5.48, -30.4, 0), 90, "gold", "aiko"), ("hatchback", (20.5, -34, 0), 4, "sky", "rosa"),
        ("van", (38, -46.4, 0), 90, "white", "otto"), ("pickup", (-34, -50.4, 0), -90, "orange", "finn"))
PEOPLE = (("rosa", (.6, -18.63, .12), 90, "HoldOut", .3), ("mila", (-.2, -12.4, .2725), 8, "Walk", .02),
          ("finn", (4.6, -12.8, .2725), 60, "Walk", .55), ("otto", (-8.4, -19.7, .12), 150, "Idle", .6),
          ("aiko", (-16, -12, .2725), -95, "Walk", .1), ("sami", (-24.5, -37, 0), -8, "Walk", .5))


def render(folder):
    place.scenery()
    busy, hour = "BUSY" in environ, environ.get("HOUR", "day")
    place.station((1, 2, 3, 4) if busy else (1,), busy)
    if busy:
        for each in CARS:
            place.traffic(*each)
        for each in PEOPLE:
            place.person(*each)
    light.use(hour, rooms=place.ROOMS, lamps=() if hour == "day" else light.lamp_marks())
    for name in environ.get("SPOTS", ",".join(SPOTS)).split(","):
        start = plan.ITEMS["player-start"]
        x, y, yaw, down = SPOTS[name] or (*start["at"], start["yaw"], 0)
        floor = .42 if -9 < x < 6 and -8.7 < y < 1.8 else .14 if y > 24 else 0
        eye, way = (x, y, floor + 2.1), radians(yaw)
        view.camera(eye, (x + sin(way), y + cos(way), eye[2] - sin(radians(down))), 82)
        view.render(folder / f"{name}.png", 1280, 720, 12)
