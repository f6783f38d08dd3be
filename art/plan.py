"""The site plan, read by name. The plan's z (north) is Blender's y, its y (up) is Blender's z."""

import json
from pathlib import Path

SHEETS = sorted((Path(__file__).parents[1] / "assets" / "station" / "plan").glob("*.json"))
ITEMS = {item["id"]: item for sheet in SHEETS for group in json.loads(sheet.read_text())["groups"].values() for item in group}


def spot(name):
    """Place and turn of a thing, ready for stage.put."""
    item = ITEMS[name]
    return (*item["at"], item["y"]), -item.get("yaw", 0)


def pivot(name):
    """The same for the model that an entry names, whose origin may lie elsewhere."""
    item = ITEMS[name]
    if "pivot" not in item:
        return spot(name)
    x, up, y = item["pivot"]
    return (x, y, up), -item.get("yaw", 0)


def area(name):
    """Width, depth and middle (x, y) of a rectangle."""
    (west, east), (south, north) = ITEMS[name]["x"], ITEMS[name]["z"]
    return east - west, north - south, ((west + east) / 2, (south + north) / 2)


def floors(kinds):
    """What one walks and drives on from the first day."""
    return [item for item in ITEMS.values() if item["kind"] in kinds and "x" in item and "when" not in item]
