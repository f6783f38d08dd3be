"""The workers of the businesses. Each has a look as in customer.py, and clothes that show the job from far away."""

from customer import SPINE, Look, customer
from emblems import anchor, bolt, drop
from props import *
from skeleton import SIDES


def badge(f, drawing, y=.185, z=1.4, size=.15):
    f.skin(drawing.size(size, size, 1).upright().at(y=y, z=z), *SPINE, soft=.1)


def boots(f, colour):
    for side, x in SIDES.items():
        f.skin(lathe([(.105, .06), (.108, .4), (.125, .41), (.125, .48)], [colour, "white", "white"], 8).at(x * .124), side + "Leg")


def hat(f, profile, colours, more=Shape()):
    f.skin(lathe(profile, colours, 12).size(1, 1.04, 1) + more, "Head")


def washer(f):
    """Wears rubber boots."""
    boots(f, "gold")
    badge(f, drop("white"), .205, 1.3, .2)


def ev_attendant(f):
    """Wears a headband and a bright waistcoat with a bolt on it."""
    f.skin(hoop(.25, .04, ("lime",), 12, 4).turn(x=10).at(z=2.02), "Head")
    badge(f, layered(flat(circle(.62, 10), "leaf_shade"), bolt("gold")), .175, 1.37, .17)


def dock_attendant(f):
    """Wears a captain's cap and a life jacket."""
    peak = slab(arc(.19, 0, 180, 6), .025, "ink", 0).turn(x=-8).at(y=.15, z=2.04)
    hat(f, [(.225, 2.03), (.23, 2.11), (.29, 2.2), (.26, 2.25), (0, 2.27)], ["green", "white", "white", "white"],
        peak + ball(.04, "gold", 0).at(y=.25, z=2.12))
    pads = box(.18, .1, .46, "orange", .04).at(.11, .18, 1.1).both_sides() + box(.4, .09, .46, "orange", .04).at(y=-.18, z=1.1)
    collar = tube([(.12, .17, 1.52), (.15, 0, 1.61), (0, -.14, 1.62), (-.15, 0, 1.61), (-.12, .17, 1.52)], .055, "orange", 5)
    f.skin(pads + collar + box(.42, .12, .045, "white", 0).at(y=.18, z=1.24), *SPINE, soft=.1)


def harbour_stocker(f):
    """Wears a woollen hat and oilskin dungarees."""
    hat(f, [(.28, 2.03), (.28, 2.13), (.255, 2.135), (.22, 2.24), (.11, 2.32), (0, 2.33)], ["blue_shade"] + ["blue"] * 4,
        ball(.06, "white", 0).at(z=2.37))
    boots(f, "ink")
    badge(f, anchor("ink"), .225, 1.28, .2)


CREW = {
    "washer": (Look("skin_3", ("cap", "teal"), ("overalls", "teal", "white"), ("trousers", "teal"), "gold", 1.1, 1.0, 1,
                    ("moustache",)), washer),
    "ev_attendant": (Look("skin_6", ("curls", "hair_black"), ("safety", "white", "lime"), ("trousers", "leaf_shade"), "white", .94, 1.0,
                          .92, ("lashes",)), ev_attendant),
    "dock_attendant": (Look("skin_2", ("fringe", "hair_grey"), ("tee", "green", "green"), ("shorts", "ink"), "white", 1.04, 1.0, 1,
                            ("beard",)), dock_attendant),
    "harbour_stocker": (Look("skin_1", ("bob", "hair_red"), ("overalls", "gold", "blue"), ("trousers", "gold"), "ink", 1.1, .99, 1,
                             ("lashes",)), harbour_stocker),
}


def worker(name, look, dress):
    f = customer(f"worker_{name}", look)
    dress(f)
    return f


MODELS = {f"worker_{name}": lambda name=name: worker(name, *CREW[name]) for name in CREW}
