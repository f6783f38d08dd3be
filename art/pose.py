"""A pose of the skeleton. The trunk is turned by angles. Hands and feet are put at points, and their joints follow.

Points are in metres in the person's space (right, forward, up). Angles are in degrees.
"""

from math import radians, sqrt

from mathutils import Euler, Matrix, Quaternion, Vector

from skeleton import ARM, BONES, SIDES

UP, FORWARD = Vector((0, 0, 1)), Vector((0, 1, 0))
SOLE = .11              # height of the ankle above the ground


class Pose:
    def __init__(self):
        self.turns = {}                 # bone: rotation relative to the rest pose, around the person's axes
        self.hips = Vector((0, 0, 0))   # how far the hips have moved

    def turn(self, bone, x=0, y=0, z=0):
        """x swings hanging limbs forward and tips the trunk and head back, y leans to the right, z turns to the left."""
        self.turns[bone] = Euler((radians(x), radians(y), radians(z)), "YXZ").to_quaternion()

    def move(self, right=0, forward=0, up=0):
        self.hips = Vector((right, forward, up))

    def foot(self, side, right, forward, up=SOLE, pitch=0, out=8, toes=0, knee=None):
        """Puts the ankle at a point. pitch: lifts the toes. knee: the direction in which the knee points, if not straight ahead."""
        x = SIDES[side]
        bend = Vector((x * .12, 1, 0)) if knee is None else Vector(knee)
        self._limb(side + "UpLeg", side + "Leg", side + "Foot", Vector((right, forward, up)), bend)
        self._hold(side + "Foot", Euler((radians(pitch), 0, radians(-x * out))).to_quaternion())
        self.turn(side + "ToeBase", toes)

    def swing(self, side, forward=3, elbow=14, out=6, inward=12):
        """Lets an arm hang from the shoulder, with a swing and a bent elbow."""
        x, shoulder = SIDES[side], side + "Shoulder"
        way = Euler((radians(forward), radians(-x * out), 0)).to_matrix() @ -UP
        hinge = Euler((0, 0, radians(x * inward))).to_matrix() @ Vector((1, 0, 0))
        body = self.place(shoulder)[1]
        upper = _between(_rest(side + "Arm"), Vector((1, 0, 0)), way, hinge)
        hinge = (hinge - way * hinge.dot(way)).normalized()
        self._hold(side + "Arm", body @ upper)
        self._hold(side + "ForeArm", body @ Quaternion(hinge, radians(elbow)) @ upper)
        self.turns.pop(side + "Hand", None)

    def hand(self, side, right, forward, up, fingers=None, palm=None, elbow=(.35, -.6, -1)):
        """Puts the wrist at a point. fingers, palm, elbow: the directions in which they point. The elbow's first number is
        outwards, so it is the same for both arms."""
        x = SIDES[side]
        self._limb(side + "Arm", side + "ForeArm", side + "Hand", Vector((right, forward, up)),
                   Vector((elbow[0] * x, elbow[1], elbow[2])))
        self.turns.pop(side + "Hand", None)
        if fingers:
            self.aim(side, fingers, palm)

    def aim(self, side, fingers, palm):
        """Turns the hand. The forearm takes half of the twist, like a real one."""
        x, along = SIDES[side], _rest(side + "ForeArm")
        wanted = _between(along, Vector((ARM.z * x, 0, -ARM.x)), Vector(fingers), Vector(palm))
        twist = (self.place(side + "ForeArm")[1].inverted() @ wanted)
        half = Quaternion((twist.w, *(along * Vector((twist.x, twist.y, twist.z)).dot(along)))).normalized()
        self.turns[side + "ForeArm"] = self.turns[side + "ForeArm"] @ Quaternion().slerp(half, .5)
        self._hold(side + "Hand", wanted)

    def grip(self, side, amount=.2):
        """Closes the hand, from 0 (flat) to 1 (a fist)."""
        x = SIDES[side]
        for i, share in ((1, 62), (2, 78), (3, 55)):
            self.turn(f"{side}HandIndex{i}", 0, x * share * amount)
        self.turn(side + "HandThumb1", -14 * amount, x * 34 * amount)
        self.turn(side + "HandThumb2", -30 * amount)

    def upright(self, *places, lean=0, heading=0):
        """Keeps carried things upright, however the arms move."""
        for name in places:
            self._hold(name, Euler((radians(lean), 0, radians(heading))).to_quaternion())

    def place(self, bone):
        """Returns where a bone starts and how it is turned, in the person's space."""
        parent, start, _ = BONES[bone]
        own = self.turns.get(bone, Quaternion())
        if not parent:
            return start + self.hips, own
        at, turned = self.place(parent)
        return at + turned @ (start - BONES[parent][1]), turned @ own

    def _hold(self, bone, turned):
        """Gives a bone a rotation in the person's space, whatever its parents do."""
        self.turns[bone] = self.place(BONES[bone][0])[1].inverted() @ turned

    def _limb(self, upper, lower, end, target, bend):
        """Turns two bones so that the second one ends at the target. The joint between them points towards bend."""
        first, second = ((BONES[b][1] - BONES[a][1]).length for a, b in ((upper, lower), (lower, end)))
        start = self.place(upper)[0]
        way = target - start
        far = min(way.length, (first + second) * .999)
        way.normalize()
        side = (bend - way * bend.dot(way)).normalized()
        lead = max(-1, min(1, (first ** 2 + far ** 2 - second ** 2) / (2 * first * far)))
        one = way * lead + side * sqrt(1 - lead ** 2)
        two = (way * far - one * first).normalized()
        hinge, rest = side.cross(way), (-FORWARD if "Arm" in upper else FORWARD)
        self._hold(upper, _between(_rest(upper), rest.cross(_rest(upper)), one, hinge))
        self._hold(lower, _between(_rest(lower), rest.cross(_rest(lower)), two, hinge))


def _rest(bone):
    _, start, end = BONES[bone]
    return (end - start).normalized()


def _between(way, side, new_way, new_side):
    """The rotation from one pair of directions to another."""
    return (_frame(new_way, new_side) @ _frame(way, side).transposed()).to_quaternion()


def _frame(way, side):
    way = way.normalized()
    side = (side - way * side.dot(way)).normalized()
    return Matrix((way, side, way.cross(side))).transposed()
