"""Draws the bakery: `SPOTS=inside,street ./art/art scene bakery_views`. STARS=0 to 3 changes how far it is renovated,
and HOUR=dusk or HOUR=night the light outdoors."""

from os import environ

import light
import place
import stage
import view
from bakery import *
from bakery_baker import baker
from bakery_bread import MODELS as BREADS
from bakery_counter import MODELS as COUNTERS
from bakery_house import house
from bakery_oven import MODELS as OVENS
from bakery_room import MODELS as ROOMS, TERRACE, seating
from cafe_service import CLIPS as AT_TABLE, tray
from customer import LOOKS, customer
from motion import CLIPS, LEFT
from work_motion import hold_tray

PLACE = Vector((-25.5, -72.9, .28))           # of the bakery's origin in the town
SPOTS = {"inside": ((-2.1, -.75, 2.2), (.75, -8.5, 1.5), 82), "street": ((-3.6, 18, 2.2), (0, 0, 4.6), 55)}
GUESTS = ("lena", 0, 0, .2), ("ruby", 0, 1, .4), ("greta", 1, 0, .3), ("sami", 1, 1, 0), ("otto", 3, 0, .6)     # look, table, seat, moment
OUTDOORS = (("pearl", (TERRACE[0] - .95, TERRACE[1], SEAT), -80, "AtTable", .2),
            ("jonas", (TERRACE[0] + .95, TERRACE[1], SEAT), 100, "AtTable", .5),
            ("aiko", (-.45, 2.3, 0), 172, "Walk", .1), ("finn", (-3.1, 2.65, 0), 172, "Idle", .3))
BAKER, FACING = Vector((.55, -5.9, 0)), 25


def welcome(p, t):
    """Holds a tray on one hand, and invites with the other."""
    hold_tray(p, t)
    p.hand(LEFT, -.52, .3, 1.2, (-.7, .7, .1), (.3, .2, 1), elbow=(-.3, -1, -.6))
    p.grip(LEFT, .1)


def person(model, at, turn, clip, moment):
    body = model.posed(clip, moment)
    body.location, body.rotation_euler.z = PLACE + Vector(at), radians(turn)


def people(stars):
    tables = seating(stars)
    plate = lathe([(.1, 0), (.19, .025), (0, .012)], "aqua", 12) + croissant().turn(z=30).at(z=.02)
    snack = Model("snack", plate.at(.1, -.24) + cup("gold").turn(z=40).at(.3, .2) + cup("pink").turn(z=200).at(-.28, .16), False)
    for look_, number, seat, moment in GUESTS:
        if number < len(tables) and seat < len(tables[number][3]):
            x, y, turn, _ = tables[number][3][seat]
            person(customer(look_, LOOKS[look_]), (x, y, SEAT), turn, "AtTable", moment)
            if seat == 0:
                stage.put(snack, PLACE + Vector((*tables[number][:2], TABLE)))
    person(baker(), BAKER, FACING, "Welcome", 0)
    load = tray().root.shape + croissant().size(1.1).at(.15, 0, .02).ring(4)
    stage.put(Model("tray", load, False), PLACE + BAKER + Matrix.Rotation(radians(FACING), 3, "Z") @ Vector((.27, .42, 1.4)))


def render(folder):
    CLIPS.update(AT_TABLE, Welcome=(welcome, 1))
    stars, hour, spots = int(environ.get("STARS", 3)), environ.get("HOUR", "day"), environ.get("SPOTS", ",".join(SPOTS)).split(",")
    place.scenery() if "street" in spots else stage.clear()
    models = ROOMS | OVENS | COUNTERS | BREADS
    for make in (house, *(models[f"{key}_{stars}"] for key in ("room", "oven", "counter", "bread"))):
        stage.put(make, PLACE)
    if stars:
        people(stars)
    if stars > 2:
        for look_, *more in OUTDOORS:
            person(customer(look_, LOOKS[look_]), *more)
    inside = PLACE + Vector((-HALF - .02, BACK - .02, -.02)), PLACE + Vector((HALF + .02, STREET - .25, HIGH + .02))
    light.use(hour, rooms=(inside,), lamps=() if hour == "day" else light.lamp_marks())
    for name in spots:
        eye, target, lens = SPOTS[name]
        view.camera(Vector(eye) + PLACE, Vector(target) + PLACE, lens)
        view.render(folder / f"bakery_{name}_{stars}{hour.replace('day', '')}.png", 1280, 720, int(environ.get("SAMPLES", 12)))
