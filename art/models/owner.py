"""The casino's owner with his gestures and his card. He is 2.4 m tall with his top hat."""

from customer import EYES, SPINE, Look, on_face
from deco import *
from figure import Figure
from guests import dressed
from lettering import text
from motion import LEFT, RIGHT, ease, hang, look, path, stand, steer, wave
from plants import blossom
from skeleton import BONES, SIDES

LOOK = Look("skin_2", ("fringe", "white"), None, None, None, 1.3, .985)


def whiskers():
    curl = smooth([(0, .228, 1.83), (.06, .228, 1.812), (.125, .205, 1.812), (.17, .18, 1.845), (.158, .18, 1.885)], 2)
    brow = tube([(.04, .208, 1.992), (.09, .205, 1.998), (.15, .17, 1.962)], [.014, .024, .008], "white", 5)
    tuft = ball(.075, "white", 1).size(.7, 1.1, 1).at(.2, -.035, 1.985)
    return (tube(curl, [.02, .03, .034, .031, .026, .02, .016, .012, 0], "white", 6) + brow + tuft).both_sides()


def top_hat():
    hat = lathe([(.3, .02), (.31, .045), (.19, .045), (.189, .15), (.215, .32), (.195, .34), (0, .34)],
                ["cream_shade", "cream", "velvet", "cream", "cream", "cream"], 16)
    hat = hat.bend(lambda p: p + Vector((0, 0, .5 * p.x ** 2 * (p.z < .05))))
    return (hat + shell(.12, ("gold",), 5, 130, 4).size(.8).upright().at(y=.2, z=.055)).turn(x=7, y=-8).at(-.005, -.01, 2.06)


def owner():
    f = dressed("casino_owner", LOOK, "suit", "cream", "velvet", "coral")
    f.reach = .1        # otherwise, the hat's brim would darken his face
    f.skin(whiskers() + top_hat() + ball(.044, "#F0A088", 1).at(y=.226, z=EYES - .04), "Head")
    f.skin(hoop(.062, .008, "gold", 12).upright().at(.086, .216, EYES), "Head")
    f.skin(blossom(.048, "coral").upright().turn(z=18).at(-.15, .205, 1.46), "Spine1")
    f.skin(tube(smooth([(0, .29, 1.14), (.08, .295, 1.07), (.17, .26, 1.13)], 2), .008, "gold", 3), *SPINE, soft=.1)
    f.skin(tube([(.11, -.18, 1.02), (.12, -.24, .8), (.09, -.25, .52)], [.12, .11, .02], "cream", 4).size(1, .9, 1).both_sides(), "Hips")
    return f


def mouth():
    """An open mouth, relative to the bone of the head. To close it, the game shrinks "Lips" towards their upper edge."""
    lips = on_face(flat(arc(.072, 180, 360, 8), "#7A2230"), 0, -.1).at(y=.012)
    tongue = on_face(flat(circle(1, 8), "blush").size(.032, .016), 0, -.15).at(y=.017)
    top = Vector((0, max(p.y for p in lips.flat().points), EYES - .1))
    m = Model("casino_owner_mouth", stands=False, reach=0)
    m.node("Lips", (lips + tongue).at(*-top), at=tuple(top - BONES["Head"][1]))
    return m


def invitation():
    """His business card, readable from +y."""
    words = (text("DAVOD URUZER", .028, "lamp").at(y=-.016) + text("GRAND CASINO", .016, "sign_gold").at(y=-.048)
             + text("BE MY GUEST", .014, "sign_coral").at(y=-.074))
    face = layers(flat(rect(.3, .19, .015), "night_deep"), shell(.075, ("sign_gold",), 7, 170, 4).at(y=.008) + words, lift=.002)
    m = Model("invitation", (slab(rect(.32, .21, .02), .006, "sign_gold", 0) + face.at(z=.008)).upright(), stands=False, reach=0)
    m.node("Seal glint", sparkle(.04, "lamp_white").upright(), at=(0, .017, .03))
    return m


def offering(p, t, out=1):
    """Bows slightly, with the card in the left hand, and points at the casino with the right hand."""
    stand(p, t, -.4 * out)
    p.turn("Spine", -5 * out, 0, -5 * out)
    p.turn("Spine1", -2 * out, 0, -5 * out)
    look(p, 9 * out, 7 * out, 5 * out)
    shows = .56 + .04 * wave(t), .24, 1.34 + .04 * wave(t, 0, 2)
    for side, goal, fingers, palm, grip in ((LEFT, (-.36, .48, 1.42), (.05, 1, .35), (.5, -.3, 1), .4),
                                            (RIGHT, shows, (1, .15, .55), (-.3, .7, .8), .05)):
        hang(p, side, t)
        steer(p, side, p.place(side + "Hand")[0].lerp(Vector(goal), out), fingers, palm, min(1, out * 1.5))
        p.grip(side, grip)
    p.upright("LeftHold", lean=8)


def speak(p, t):
    """Gestures with open hands, which take turns."""
    stand(p, t, .35 * wave(t))
    for side, x in SIDES.items():
        out = .5 + .5 * x * wave(t)
        at = Vector((x * .32, .34, 1.24)).lerp(Vector((x * .54, .3, 1.44 + .025 * wave(t, 0, 4))), out)
        steer(p, side, at, (x * (.1 + .8 * out), 1 - .6 * out, .45), (-x * .4, .3 * out, 1))
        p.grip(side, .3 - .25 * out)
    look(p, -3 * wave(t), 2, 4 * wave(t, .1))


def beckon(p, t):
    """Beckons with the right hand three times, and lowers it."""
    up, scoop = path(t, (0, 0), (.15, 1), (.6, 1), (.78, 0), (1, 0)), .5 + .5 * wave(t, 0, 6)
    stand(p, t, -.4 * up)
    at = Vector((.5, .42, 1.56)).lerp(Vector((.42, .26, 1.76)), scoop)
    steer(p, RIGHT, p.place("RightHand")[0].lerp(at, up), (.1, 1 - 1.3 * scoop, .4 + scoop), (0, -scoop, 1 - scoop), up)
    p.grip(RIGHT, .2 + .3 * scoop * up)
    look(p, 0, 4 * up, 7 * up)


CLIPS = {"Offer": (lambda p, t: offering(p, 0, ease(t)), .9), "Offering": (offering, 3.6), "Speak": (speak, 3.2), "Beckon": (beckon, 3.4)}

MODELS = {"casino_owner": owner, "casino_owner_mouth": mouth, "invitation": invitation,
          "casino_owner_clips": lambda: Figure("casino_owner_clips", clips=CLIPS)}
