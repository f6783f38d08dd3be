"""Reads the site plan. The plan's z (north) is Blender's y, and the plan's y (up) is Blender's z."""

import json
from pathlib import Path

SHEETS = sorted((Path(__file__).parents[1] / "assets" / "station" / "plan").glob("*.json"))
ITEMS = {item["id"]: item for sheet in SHEETS for group in json.loads(sheet.read_text())["groups"].values() for item in group}


def spot(name):
    """Place and turn of an entry, for stage.put()."""
    item = ITEMS[name]
    return (*item["at"], item["y"]), -item.get("yaw", 0)


def area(name):
    """Width, depth and centre (x, y) of a rectangle."""
    (west, east), (south, north) = ITEMS[name]["x"], ITEMS[name]["z"]
    return east - west, north - south, ((west + east) / 2, (south + north) / 2)


def floors():
    """The names of all rectangles that people walk and drive on."""
    return [name for name, item in ITEMS.items() if "floor" in item]
