"""The seller, who stands behind the clothing store's desk."""

from clothes_wear import *
from customer import SPINE, customer

FOLDER = "clothes"


def seller():
    """A seller in the store's own summer shirt, with sunglasses in her hair and a measuring tape around her neck."""
    f = customer("seller", Look("skin_4", ("bun", "hair_black"), ("dots", "teal", "gold"), ("shorts", "white"), "gold", .96, 1.0, .92,
                                ("lashes",)))
    f.skin(sunglasses("ink", "coral", 12).size(.17, .17, .3).upright().turn(x=38).at(y=.185, z=2.13), "Head")
    half = smooth([(.105, .15, 1.15), (.115, .162, 1.38), (.12, .125, 1.53), (.105, 0, 1.595), (0, -.11, 1.605)], 3)
    tape = half + [Vector((-p.x, p.y, p.z)) for p in half[-2::-1]]
    f.skin(sweep(tape, rect(.05, .016), [("white", "coral")[i % 2] for i in range(len(tape) - 1)], caps=False), *SPINE, soft=.1)
    return f


MODELS = {"seller": seller}
