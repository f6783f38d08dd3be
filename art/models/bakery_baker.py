"""The baker, who also serves at the tables."""

from bakery import *
from crew import badge
from customer import Look, customer, oval

FOLDER = "bakery"


def baker():
    """A baker with a tall white hat, a neckerchief and a blue apron down to the knees."""
    f = customer("baker", Look("skin_5", ("short", "hair_black"), ("apron", "white", BLUE), ("trousers", "ink"), "white", 1.16, 1.03, 1,
                               ("moustache",)))
    hat = lathe([(.215, 0), (.2, .24)], "white", 12) + ball(.13, "white").at(.14, 0, .3).ring(6) + ball(.17, "white").at(z=.33)
    f.skin(hat.turn(x=5).at(0, -.01, 2.06), "Head")
    f.skin(hoop(.1, .035, ("coral",), 8, 4).at(z=1.61) + lathe([(0, -.12), (.06, 0)], "coral", 4).at(y=.14, z=1.6), "Spine1")
    apron = loft([oval(width, depth, z)[:6] for z, width, depth in ((.62, .29, .22), (1.0, .27, .22))], BLUE, (False, False), closed=False)
    f.cloth(apron.two_sided(), lambda p: {"Hips": 1} if p.z > .9 else {"Hips": .3, "LeftUpLeg" if p.x < 0 else "RightUpLeg": .7})
    badge(f, pretzel("gold").size(1, 1, .2), .2, 1.415, .14)
    return f


MODELS = {"baker": baker}
