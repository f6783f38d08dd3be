"""Counts what the scenery costs: `python3 art/budget.py` looks all around from many places and names the
dearest views. A view may hold 80,000 triangles and 300 draws; people, cars and goods need their share."""

import json
import struct
from functools import lru_cache
from math import radians, tan
from pathlib import Path

import numpy

ASSETS = Path(__file__).parents[1] / "assets"
ANGLE, SHAPE, LEAST, NEAR = 52, 16 / 9, .0035, 25      # as the game looks
ROOMS = ((-9.3, 0, -9), (6.3, 4.7, 2.1)), ((-18.6, 0, -7.3), (-9, 4.2, 2.14))
PLACES = {"start": (-9, -15.5), "door": (-.9, -10), "register": (2.9, -4.4), "pump 1": (5.8, -20), "pump 4": (-7, -30),
          "tanks": (3.6, -40.2), "west street": (-38, -10), "street": (-24, -47), "street east": (70, -48), "street west": (-62, -48),
          "zebra": (12, -60), "café": (22, -66), "far pavement": (60, -64), "square": (5, 10), "promenade": (-30, 26),
          "quay": (3, 43), "dock": (27, 56), "casino": (36, 8), "wash lot": (37, -28), "charging lot": (-29, -12)}


@lru_cache(None)
def parts(name):
    """(name, box corners, triangles, draws) of every mesh of a model; the game's axes."""
    data = (ASSETS / "models" / f"{name}.glb").read_bytes()
    length, = struct.unpack_from("<I", data, 12)
    file, found = json.loads(data[20:20 + length]), []

    def walk(index, place):
        node = file["nodes"][index]
        x, y, z, w = node.get("rotation", (0, 0, 0, 1))
        turn = numpy.array([[1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
                            [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
                            [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)]])
        own = numpy.eye(4)
        own[:3, :3], own[:3, 3] = turn * node.get("scale", (1, 1, 1)), node.get("translation", (0, 0, 0))
        place = place @ own
        if "mesh" in node:
            pieces = file["meshes"][node["mesh"]]["primitives"]
            spans = [file["accessors"][piece["attributes"]["POSITION"]] for piece in pieces]
            low, high = (numpy.array(f([span[key] for span in spans], axis=0)) for f, key in ((numpy.min, "min"), (numpy.max, "max")))
            corners = numpy.array([[(low, high)[i][0], (low, high)[j][1], (low, high)[k][2], 1]
                                   for i in (0, 1) for j in (0, 1) for k in (0, 1)]) @ place.T
            corners[:, 2] *= -1
            found.append((node["name"], corners[:, :3], sum(file["accessors"][piece["indices"]]["count"] // 3 for piece in pieces),
                          len(pieces)))
        for child in node.get("children", ()):
            walk(child, place)

    for root in file["scenes"][0]["nodes"]:
        walk(root, numpy.eye(4))
    return found


def standing():
    """Every mesh of the scenery: model, part, lowest and highest corner, triangles, draws."""
    for entry in json.loads((ASSETS / "station" / "scenery.json").read_text()):
        a = radians(entry["yaw"])
        turn = numpy.array([[numpy.cos(a), 0, numpy.sin(a)], [0, 1, 0], [-numpy.sin(a), 0, numpy.cos(a)]])
        for name, corners, triangles, draws in parts(entry["model"]):
            there = corners * entry.get("scale", 1) @ turn.T + entry["at"]
            yield entry["model"], name, there.min(0), there.max(0), triangles, draws


def view(things, eye, yaw):
    """{model: triangles} and draws of what lies in the picture."""
    a, rise = radians(yaw), tan(radians(ANGLE) / 2)
    ahead, right = numpy.array([numpy.sin(a), 0, numpy.cos(a)]), numpy.array([numpy.cos(a), 0, -numpy.sin(a)])
    side, up = rise * SHAPE, numpy.array([0, 1, 0])
    planes = [ahead, ahead * side - right, ahead * side + right, ahead * rise - up, ahead * rise + up]
    cost, drawn = {}, {}
    for model, part, low, high, triangles, draws in things:
        if any(numpy.where(plane > 0, high - eye, low - eye) @ plane < 0 for plane in planes):
            continue
        middle, size = (low + high) / 2, numpy.linalg.norm(high - low)
        away = numpy.linalg.norm(numpy.clip(eye, low, high) - eye)
        in_room = any((low >= a).all() and (high <= b).all() for a, b in ROOMS)
        if size < numpy.linalg.norm(middle - eye) * rise * LEAST or away > NEAR and (in_room or part in ("Inside", "Shadow")):
            continue
        cost[model] = cost.get(model, 0) + triangles
        drawn[model, part] = draws
    return cost, sum(drawn.values())


if __name__ == "__main__":
    things, plan = list(standing()), json.loads((ASSETS / "station" / "site-plan.json").read_text())["groups"]
    start = next(item for group in plan.values() for item in group if item["id"] == "player-start")
    print(f"all together: {sum(thing[4] for thing in things):,} triangles")
    for name, (x, z) in PLACES.items():
        eye = numpy.array([x, 2.3, z])
        views = [(*view(things, eye, yaw), yaw) for yaw in ([start["yaw"]] if name == "start" else range(0, 360, 20))]
        cost, draws, yaw = max(views, key=lambda found: sum(found[0].values()))
        dearest = sorted(cost.items(), key=lambda item: -item[1])[:6]
        print(f"{name:13} {sum(cost.values()):7,} triangles {draws:4} draws, yaw {yaw:3}: "
              + ", ".join(f"{model} {triangles:,}" for model, triangles in dearest))
