"""Parts of the harbour's houses: boarded walls, striped roofs, portholes and sign boards."""

from building import wall
from lettering import text
from props import *


def boarded(width, height, colours, holes=(), thick=.2):
    """A wall of horizontal boards in two tones. Its outer face is at y = 0."""
    cuts = [(width / 2, width / 2, .38 * i, .38 * i) for i in range(1, int(height / .38) + 1)]     # empty holes, only to cut the faces
    shape = wall(width, height, [*holes, *cuts], colours[0], "cream", thick, 1.2)
    return shape.tint(colours[1], lambda centre, normal: normal.y > .5 and int(centre.z / .38) % 2)


def roof(length, depth, rise, colours, out=.5, seams=14):
    """A gable roof with stripes down its slopes. The ridge runs along x, and the walls end at z = 0."""
    half, step = depth / 2 + out, (length + 2 * out) / seams
    low = -rise * out / (depth / 2)
    # Keeps the corners of the slopes out of the trim. Their shade would darken the whole stripe.
    top = rise * (1 - .2 / (depth / 2)) + .2
    profile = [(half, low), (half, low + .2), (.2, top), (-.2, top), (-half, low + .2), (-half, low), (0, rise)]
    rings = [[(step * (i - seams / 2), y, z) for y, z in profile] for i in range(seams + 1)]
    barge = tube([(0, half, low + .08), (0, 0, rise + .12), (0, -half, low + .08)], .17, "white", 4).at(x=length / 2 + out).both_sides()
    trim = (rod((-length / 2 - out, 0, top + .05), (length / 2 + out, 0, top + .05), .16, "white")
            + box(length + 2 * out, .1, .24, "white", 0).at(y=half + .05, z=low - .05).ring(2))
    return loft(rings, [colours[i % 2] for i in range(seams)], (False, False)) + barge + trim


def gable(depth, rise, colour):
    return flat([(-depth / 2, 0), (depth / 2, 0), (0, rise)], colour).upright()


def porthole(radius, rim="gold", glass="lamp"):
    return (hoop(radius, radius * .2, (rim,), 12, 4) + flat(circle(radius, 12), glass).at(z=.02)).upright()


def board(words, height, back, letters="lamp_white"):
    word = text(words, height, letters)
    plate = lambda more, colour: slab(rect(word.width() + height * 1.2 + more, height * 1.7 + more, height * .5, 3), .1, colour, 0)
    return (plate(.18, "gold") + plate(0, back).at(z=.03) + word.at(z=.14)).upright()
