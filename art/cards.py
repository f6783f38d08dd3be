"""The pictures on the tablet's cards: each thing alone, on nothing, in daylight."""

from importlib import import_module
from math import cos, radians, sin
from pathlib import Path

import bpy
from mathutils import Matrix, Vector

import light
import stage
import view
from products import PRODUCTS, product

PICTURES = Path(__file__).parents[1] / "assets" / "pictures"
SIZE = 256
DOWN = radians(14)      # how steeply the camera looks


def maker(module, name):
    """Picked up only when wanted, with goods on the shelves where the file has such models."""
    def make():
        found = import_module(module)
        return (found.MODELS | getattr(found, "PICTURED", {}))[name]()
    return make


# what stands on a card: the model and how far it turns
CARDS = {f"products/{name}": (lambda name=name: product(name), 20) for name in PRODUCTS} | {
    "furniture/Shelf1": (maker("shelf", "shelf_car_care"), 28),
    "furniture/Shelf2": (maker("shelf", "shelf_snacks"), 28),
    "furniture/Shelf3": (maker("fridge", "drinks_cooler"), 28),
    "furniture/Shelf4": (maker("fridge", "ice_cream_freezer"), 28),
    "furniture/StarterBeverageCooler": (maker("fridge", "starter_cooler"), 28),
    "furniture/FuelStorage": (maker("yard", "fuel_tank"), 35),
    "furniture/GusPump": (maker("pump", "pump"), 28),
    "furniture/EvCharger": (maker("equipment", "ev_charger"), 28),
    "furniture/SelfCheckout": (maker("equipment", "self_checkout"), 28),
    "fuel/Barrel": (maker("carried", "fuel_barrel"), 15),
}


def draw(card):
    make, turn = CARDS[card]
    stage.clear()
    model = make()
    model.stands = False
    placed = Matrix.Rotation(radians(180 - turn), 3, "Z")
    points = [placed @ (node.world @ p) for node in model.nodes if node.name != "Shadow" for p in node.shape.flat().points]
    stage.put(model, turn=180 - turn, paint="coral")
    light.use("day", fog=0)
    view.fit(points, Vector((0, cos(DOWN), -sin(DOWN))), 14, 1, 1.03)
    scene = bpy.context.scene
    scene.render.film_transparent, scene.render.dither_intensity = True, 0
    scene.render.image_settings.color_mode, scene.render.image_settings.compression = "RGBA", 100
    view.render(PICTURES / f"{card}.png", SIZE, SIZE, 64)
