"""The boat market's stocker: a woollen hat, oilskin dungarees with an anchor, and sea boots."""

from customer import SPINE, Look, customer
from emblems import anchor
from shapes import *
from skeleton import SIDES

LOOK = Look("skin_1", ("bob", "hair_red"), ("overalls", "gold", "blue"), ("trousers", "gold"), "ink", 1.1, .99, 1, ("lashes",))


def harbour_stocker():
    f = customer("worker_harbour_stocker", LOOK)
    hat = lathe([(.28, 2.03), (.28, 2.13), (.255, 2.135), (.22, 2.24), (.11, 2.32), (0, 2.33)], ["blue_shade"] + ["blue"] * 4, 12)
    f.skin(hat.size(1, 1.04, 1) + ball(.06, "white", 0).at(z=2.37), "Head")
    for side, x in SIDES.items():
        f.skin(lathe([(.105, .06), (.108, .4), (.125, .41), (.125, .48)], ["ink", "white", "white"], 8).at(x * .124), side + "Leg")
    f.skin(anchor("ink").size(.2, .2, 1).upright().at(y=.225, z=1.28), *SPINE, soft=.1)
    return f


MODELS = {"worker_harbour_stocker": harbour_stocker}
