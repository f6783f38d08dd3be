"""The pictures on the tablet's cards: one thing in daylight, without a background, with an outline like the icons.

Also makes the portraits of the casino's dealers.
"""

from importlib import import_module
from math import cos, hypot, radians, sin
from pathlib import Path

import bpy
import numpy
from mathutils import Matrix, Vector

import light
import stage
import view
from figure import Figure
from products import PRODUCTS, product

PICTURES = Path(__file__).parents[1] / "assets" / "pictures"
SIZE = 256
LINE = 4                # pixels
DOWN = radians(14)      # how far the camera looks down


def maker(module, name):
    """Loads the script only when its card is drawn. Prefers its PICTURED models, such as shelves with goods on them."""
    def make():
        found = import_module(module)
        return (found.MODELS | getattr(found, "PICTURED", {}))[name]()
    return make


# card: (function that makes the model, how many degrees it is turned)
CARDS = {f"products/{name}": (lambda name=name: product(name), 20) for name in PRODUCTS} | {
    "furniture/Shelf1": (maker("shelf", "shelf_car_care"), 28),
    "furniture/Shelf2": (maker("shelf", "shelf_snacks"), 28),
    "furniture/Shelf3": (maker("fridge", "drinks_cooler"), 28),
    "furniture/Shelf4": (maker("fridge", "ice_cream_freezer"), 28),
    "furniture/StarterBeverageCooler": (maker("fridge", "starter_cooler"), 28),
    "furniture/FuelStorage": (maker("yard", "fuel_tank"), 35),
    "furniture/GusPump": (maker("pump", "pump"), 28),
    "furniture/HarbourGasPump": (maker("pump", "pump_on_pier"), 28),
    "furniture/EvCharger": (maker("equipment", "ev_charger"), 28),
    "furniture/SelfCheckout": (maker("equipment", "self_checkout"), 28),
    "fuel/Barrel": (maker("carried", "fuel_barrel"), 15),
} | {f"coffeeshop/{key}{stars}": (maker(module, f"{key}{stars}"), turn) for stars in (1, 2, 3) for key, module, turn in (
    ("Room", "coffee_room", 20), ("Counter", "coffee_bar", 24), ("Coffee", "coffee_bar", 24), ("Case", "coffee_bar", 114))
} | {f"bakery/{key}{stars}": (maker(f"bakery_{key.lower()}", f"{key}{stars}"), turn) for stars in (1, 2, 3) for key, turn in (
    ("Room", 20), ("Oven", 24), ("Counter", 24), ("Bread", 24))
} | {f"clothes/{key}{stars}": (maker(f"clothes_{key.lower()}", f"{key}{stars}"), turn) for stars in (1, 2, 3) for key, turn in (
    ("Room", 20), ("Racks", -36), ("Beach", 10), ("Desk", 24))
} | {f"casino/table/{name}": (maker("guests", f"guest_{name}"), -16) for name in ("dealer", "croupier")}


def draw(card):
    make, turn = CARDS[card]
    stage.clear()
    model = make()
    model.stands = False
    placed = Matrix.Rotation(radians(180 - turn), 3, "Z")
    if isinstance(model, Figure):
        model.posed("Idle", .1).rotation_euler.z = radians(180 - turn)
        points = [(x, 0, z * model.size) for x in (-.34, .34) for z in (1.6, 2.28)]      # head and shoulders
    else:
        points = [placed @ (node.world @ p) for node in model.nodes if node.name != "Shadow" for p in node.shape.flat().points]
        stage.put(model, turn=180 - turn, paint="coral")
    light.use("day", fog=0)
    view.fit(points, Vector((0, cos(DOWN), -sin(DOWN))), 14, 1, 1.06)
    scene = bpy.context.scene
    scene.render.film_transparent, scene.render.dither_intensity = True, 0
    scene.render.image_settings.color_mode, scene.render.image_settings.compression = "RGBA", 100
    view.render(PICTURES / f"{card}.png", SIZE, SIZE, 64)
    outline(PICTURES / f"{card}.png")


def outline(path):
    """Draws a line around the thing, in a dark tone of the nearest colour."""
    image = bpy.data.images.load(str(path))
    pixels = numpy.array(image.pixels).reshape(SIZE, SIZE, 4)
    colour, solid = pixels[..., :3], pixels[..., 3:]
    around = numpy.pad(numpy.dstack((colour * solid, solid)), [(2 * LINE,) * 2] * 2 + [(0, 0)])
    near, line = numpy.zeros_like(pixels), numpy.zeros_like(solid)
    for y, x in numpy.ndindex(4 * LINE + 1, 4 * LINE + 1):
        moved, far = around[y:y + SIZE, x:x + SIZE], hypot(x - 2 * LINE, y - 2 * LINE)
        near += moved * max(0, 2 * LINE - far)
        line = numpy.maximum(line, numpy.clip(moved[..., 3:] + min(0, LINE - far), 0, 1))
    tone = (near[..., :3] / numpy.maximum(near[..., 3:], 1e-6)) ** 1.5 * (.5, .44, .52)     # shadows here are plum
    image.pixels = numpy.dstack((colour * solid + tone * (1 - solid), line)).ravel()
    image.save_render(str(path))
