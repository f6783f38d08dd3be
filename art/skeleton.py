"""The bones that all people share.

A person is 2.2 m tall, stands at the origin and looks towards +y, so their left is -x. In the files, bones are named "rig:Hips"
and so on. Some bones are places for things: "LeftHold" and "RightHold" in the hands, "Basket" on the left forearm, and "Carry"
between both hands. Clips keep them upright with Pose.upright(). No clip moves "Mouth", "LeftBrow" and "RightBrow". The game uses
them for faces: it turns a smile upside down and lowers the inner ends of the brows.
"""

from mathutils import Vector

SIDES = {"Left": -1, "Right": 1}
ARM = Vector((.5, 0, -.866))        # direction of the right arm at rest

BONES = {}      # name: (parent, start, end)


def _chain(parent, start, **links):
    """Adds a chain of bones. links: the name of each bone and the point where it ends."""
    start = Vector(start)
    for name, end in links.items():
        BONES[name] = parent, start, Vector(end)
        parent, start = name, Vector(end)


def _place(parent, name, at):
    """Adds a place for things. Its bone points up, so that things are as upright there as in their models."""
    BONES[name] = parent, Vector(at), Vector(at) + Vector((0, 0, .08))


def _limbs(side, x):
    at = lambda across, forward, up: Vector((across * x, forward, up))
    shoulder = at(.212, 0, 1.475)
    along = lambda far, forward=0: shoulder + at(*ARM) * far + Vector((0, forward, 0))
    named = lambda **links: {side + name: end for name, end in links.items()}
    _chain("Spine1", at(.05, 0, 1.5), **named(Shoulder=shoulder, Arm=along(.33), ForeArm=along(.63), Hand=along(.73)))
    _chain(side + "Hand", along(.73), **named(HandIndex1=along(.77), HandIndex2=along(.81), HandIndex3=along(.85)))
    _chain(side + "Hand", along(.66, .03), **named(HandThumb1=along(.688, .048), HandThumb2=along(.716, .066),
                                                   HandThumb3=along(.744, .084), HandThumb4=along(.772, .102)))
    _chain("Hips", at(.115, 0, 1.06), **named(
        UpLeg=at(.122, 0, .58), Leg=at(.13, 0, .11), Foot=at(.135, .14, .03), ToeBase=at(.135, .22, .03)))
    _place(side + "Hand", side + "Hold", along(.76) - at(.043, 0, .025))


_chain(None, (0, 0, 1.08), Hips=(0, 0, 1.2), Spine=(0, 0, 1.36), Spine1=(0, 0, 1.58),
       Neck=(0, .01, 1.68), Head=(0, .01, 2.15))
for _side, _x in SIDES.items():
    _limbs(_side, _x)
_place("LeftForeArm", "Basket", Vector((-.212, 0, 1.475)) + Vector((-ARM.x, 0, ARM.z)) * .45)
_place("Spine1", "Carry", (0, .56, 1.12))
_place("Head", "Mouth", (0, .2, 1.809))
_place("Head", "LeftBrow", (-.127, .2, 1.975))
_place("Head", "RightBrow", (.127, .2, 1.975))
