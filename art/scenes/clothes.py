"""Draws the clothing store from inside its door, for each number of stars, and from across the road.

LOOK=3,0,street chooses pictures, HOUR=dusk changes the light in the street, and DRAFT=1 draws quickly.
"""

from importlib import import_module
from os import environ

from mathutils import Matrix, Vector

import light
import motion
import place
import stage
import view
from clothes_house import house
from clothes_seller import seller
from clothes_wear import DRESS, beach_bag, hung
from customer import LOOKS
from model import Model
from shapes import Shape

STATIONS = "room", "racks", "beach", "desk"
SIZE = (800, 450, 6) if "DRAFT" in environ else (1280, 720, 64)
PLACE = Vector((-11.5, -68.7, .28))
# look, x, y, turn, clip, moment
INSIDE = ("ruby", -2.0, -5.7, 6, "HoldOut", .3), ("ines", -3.62, -4.9, -30, "IdleBag", .2), ("bruno", -2.4, -12.4, 10, "Wave", .4)
STREET = (("theo", -6.6, -66.4, 150, "HandOnHip", .3), ("mila", -7.5, -66.8, 165, "Idle", .6), ("lena", -14.6, -65.4, -75, "Walk", .1))
HELD = {"ruby": hung(DRESS, "coral", "flowers").size(.86).at(z=.03), "ines": beach_bag("teal").at(z=-.42)}


def furnish(stars, at=Vector()):
    models = [import_module(f"clothes_{station}").MODELS[f"{station}_{stars}"]() for station in STATIONS]
    print(f"{stars} stars:", *(f"{model.name} {model.triangles()}," for model in models), sum(model.triangles() for model in models), "triangles")
    for model in models:
        stage.put(model, at)


def people(rows, floor=0):
    for name, x, y, turn, clip, moment in rows:
        place.person(name, (x, y, floor), turn, clip, moment)
        if name in HELD and floor == 0:
            hand = motion.posed(clip, moment).place("RightHold")[0] * LOOKS[name].size
            spot = Vector((x, y, 0)) + Matrix.Rotation(turn * .0174533, 3, "Z") @ hand
            stage.put(Model("held", HELD[name], stands=False, reach=.25), spot, turn)


def inside(stars, path):
    stage.clear()
    furnish(stars)
    if stars:
        people(INSIDE)
        behind = next(node for node in house().nodes if node.name == "Keeper")
        seller().posed("Idle", .3).location = behind.place.translation
    light.use("day", rooms=[((-5, -15, -1), (5, 0, 5))], strength=0)
    view.camera((-3.1, -1.0, 2.15), (.6, -9, 1.65), 74)
    view.render(path, *SIZE)


def street(path):
    place.scenery()
    shop = house()
    shop.named("Locked").shape = Shape()
    stage.put(shop, PLACE)
    furnish(3, PLACE)
    people(STREET, .2725)
    hour = environ.get("HOUR", "day")
    lamps = [] if hour == "day" else [PLACE + Vector((x, 1.3, 2.6)) for x in (-2.3, 2.2)]
    light.use(hour, rooms=[(PLACE + Vector((-4.5, -14.5, 0)), PLACE + Vector((4.5, -.65, 4.2)))], lamps=lamps)
    view.camera((-9.6, -50.8, 2.6), (-11.4, -69, 4.9), 55)
    view.render(path, *SIZE)


def render(folder):
    for look in environ.get("LOOK", "3,2,1,0,street").split(","):
        if look == "street":
            street(folder / "clothes-street.png")
        else:
            inside(int(look), folder / f"clothes-{look}.png")
