"""Finds torn clothes: places that clothes cover at rest, but that come through them in an animation."""

from collections import defaultdict

from mathutils import Vector
from mathutils.bvhtree import BVHTree

from motion import CLIPS, posed
from skeleton import BONES

NEAR = .09          # metres between clothes and what they cover
WORTH = .0012       # square metres. Smaller tears are too small for the player to see
MOMENTS = 8         # checked in each clip
BODY = "Hips", "Spine", "Spine1", "Leg"     # on other bones, parts are meant to overlap


def tears(figure):
    """Describes each tear: what comes through, how much of it, and at which moment of which clip."""
    shape = figure.root.shape
    faces, parts = [corners for corners, _ in shape.faces], _parts(shape)
    still = BVHTree.FromPolygons(shape.points, faces)
    main = [max(figure.weights[corners[0]].items(), key=lambda share: share[1])[0] for corners in faces]
    covered = []        # (face, the part that covers it)
    for i, (corners, colour) in enumerate(shape.faces):
        if not main[i].endswith(BODY):
            continue
        middle, normal, _ = _look(shape.points, corners)
        _, facing, over, _ = still.ray_cast(middle + normal * .0015, normal, NEAR)
        if over is not None and facing.dot(normal) > 0 and shape.faces[over][1] != colour and main[over].endswith(BODY):
            covered.append((i, parts[over]))
    worst = {}
    for clip in CLIPS if covered else ():
        for moment in range(MOMENTS):
            points = moved(figure, posed(clip, moment / MOMENTS))
            tree, torn = BVHTree.FromPolygons(points, faces), defaultdict(float)
            for i, cover in covered:
                middle, normal, area = _look(points, faces[i])
                _, _, above, _ = tree.ray_cast(middle + normal * .0015, normal, NEAR)
                _, facing, below, _ = tree.ray_cast(middle - normal * .0015, -normal, NEAR)
                if above is None and below is not None and parts[below] == cover and facing.dot(normal) > 0:
                    torn[main[i], shape.faces[i][1]] += area
            for what, area in torn.items():
                worst[what] = max(worst.get(what, (0, "")), (area, f"{clip} {moment / MOMENTS:g}"))
    return [f"{colour} on {bone}, {area * 1e4:.0f} cm² in {when}" for (bone, colour), (area, when) in worst.items() if area > WORTH]


def _look(points, corners):
    """Returns a face's centre, normal and area."""
    first, *others = (points[c] for c in corners)
    total = sum(((a - first).cross(b - first) for a, b in zip(others, others[1:])), Vector())
    return sum(others, first) / len(corners), total.normalized(), total.length / 2


def _parts(shape):
    """Returns for each face the number of its part. Faces with common points are in the same part."""
    joined = list(range(len(shape.points)))

    def end(point):
        while joined[point] != point:
            joined[point] = point = joined[joined[point]]
        return point

    for corners, _ in shape.faces:
        for corner in corners[1:]:
            joined[end(corner)] = end(corners[0])
    return [end(corners[0]) for corners, _ in shape.faces]


def moved(figure, pose):
    places = {bone: pose.place(bone) for bone in BONES}
    moves = {bone: (turn.to_matrix(), at - turn @ BONES[bone][1]) for bone, (at, turn) in places.items()}
    points = []
    for point, shares in zip(figure.root.shape.points, figure.weights):
        moved = sum((share * (moves[bone][0] @ point + moves[bone][1]) for bone, share in shares.items()), Vector())
        points.append(moved / sum(shares.values()))
    return points
