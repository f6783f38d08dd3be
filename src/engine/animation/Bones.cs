using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// The pose of one figure. It starts from the clip again in every frame, so changes made in LateUpdate needn't be undone.
/// Rotations are relative to the resting pose: a resting bone faces ahead, in whichever direction it extends.
/// </summary>
public sealed class Bones(Skeleton skeleton) : Component
{
    readonly Joint[] joints = new Joint[skeleton.Bones.Length];     // relative to the parent bone
    readonly Joint[] places = new Joint[skeleton.Bones.Length];     // relative to the figure
    readonly Matrix4x4[] skin = new Matrix4x4[skeleton.Bones.Length];
    readonly List<(int Bone, Node Node)> hands = [];
    bool posed, placed, skinned;

    public Skeleton Skeleton => skeleton;
    internal Animator? Animator { get; set; }

    /// <summary>The start of a bone, in world coordinates.</summary>
    public Vector3 Place(string bone) => Node.ToWorld(Now(skeleton.Find(bone)).Place);

    /// <summary>The direction that a bone faces in the world.</summary>
    public Quaternion Facing(string bone) => Node.WorldRotation * SinceRest(skeleton.Find(bone));

    /// <summary>Turns a bone further than its clip does. The angles are relative to the parent bone.</summary>
    public void Turn(string bone, float yaw, float pitch = 0, float roll = 0)
    {
        var at = skeleton.Find(bone);
        var above = skeleton.Bones[at].Parent < 0 ? Quaternion.Identity : SinceRest(skeleton.Bones[at].Parent);
        Swing(at, above * Geometry.Turn(yaw, pitch, roll) * Quaternion.Inverse(above));
    }

    /// <summary>Turns a bone and everything below it around the bone's start. The rotation is in world directions.</summary>
    public void Swing(string bone, Quaternion by)
    {
        var figure = Node.WorldRotation;
        Swing(skeleton.Find(bone), Quaternion.Inverse(figure) * by * figure);
    }

    /// <summary>Moves a hand or foot towards a point, by turning the two bones above it.</summary>
    /// <param name="share">How far it moves: 0 leaves it where the clip has it, 1 brings it to the point.</param>
    /// <param name="elbowWay">The direction that the elbow points in. If null, the elbow stays on the side where the clip has it.</param>
    public void Reach(string bone, Vector3 point, float share = 1, Vector3? elbowWay = null)
    {
        var hand = skeleton.Find(bone);
        var lower = skeleton.Bones[hand].Parent;
        var upper = skeleton.Bones[lower].Parent;
        var (shoulder, elbow, wrist) = (Now(upper).Place, Now(lower).Place, Now(hand).Place);
        var goal = Vector3.Lerp(wrist, Node.ToLocal(point), share);

        // First bend the elbow until the hand is as far from the shoulder as the goal. Then swing the whole arm there.
        var (back, ahead) = (shoulder - elbow, wrist - elbow);
        var (a, b) = (back.Length(), ahead.Length());
        var far = Math.Clamp(Vector3.Distance(shoulder, goal), MathF.Abs(a - b) + 0.001f, a + b - 0.001f);
        var wanted = MathF.Acos(Math.Clamp((a * a + b * b - far * far) / (2 * a * b), -1, 1));
        var bent = MathF.Acos(Math.Clamp(Vector3.Dot(back, ahead) / (a * b), -1, 1));
        var hinge = Vector3.Cross(back, ahead);
        hinge = hinge.LengthSquared() < 1e-8f ? Vector3.UnitX : Vector3.Normalize(hinge);
        Swing(lower, Quaternion.CreateFromAxisAngle(hinge, wanted - bent));
        Swing(upper, Between(Now(hand).Place - shoulder, goal - shoulder));
        if (elbowWay is not { } way)
            return;
        var along = Vector3.Normalize(goal - shoulder);
        var side = Across(Now(lower).Place - shoulder, along);
        var wish = Across(Vector3.Transform(way, Quaternion.Inverse(Node.WorldRotation)), along);
        if (side.LengthSquared() > 1e-6f && wish.LengthSquared() > 1e-6f)
        {
            var twist = MathF.Atan2(Vector3.Dot(Vector3.Cross(side, wish), along), Vector3.Dot(side, wish));
            Swing(upper, Quaternion.CreateFromAxisAngle(along, twist));
        }
    }

    /// <summary>Attaches a thing to a bone until it gets another parent. Its position is then relative to the bone.</summary>
    public void Hold(Node thing, string bone)
    {
        var at = skeleton.Find(bone);
        var hand = hands.Find(hand => hand.Bone == at).Node;
        if (hand == null)
        {
            hand = Node.Add(new Node(bone));
            hands.Add((at, hand));
        }
        thing.PutInto(hand);
        CarryHeld(); // the hand doesn't follow its bone while it is empty
    }

    protected override void Created()
    {
        foreach (var view in Node.InChildren<MeshView>())
        {
            if (view.Mesh.BoneWeights.Length > 0)
                view.FindPose = Skin;
        }
    }

    protected override void Enabled() => App.Figures.Add(this);
    protected override void Disabled() => App.Figures.Remove(this);

    internal void Begin()
    {
        posed = placed = skinned = false;
        CarryHeld();
    }

    internal void CarryHeld()
    {
        foreach (var (bone, hand) in hands)
        {
            if (!HoldsSomething(hand))
                continue;
            hand.Position = Now(bone).Place;
            hand.Rotation = SinceRest(bone);
        }
    }

    static bool HoldsSomething(Node hand)
    {
        for (var i = 0; i < hand.Children.Count; i++)
        {
            if (hand.Children[i].Active)
                return true;
        }
        return false;
    }

    /// <summary>The current place of a bone within the figure.</summary>
    Joint Now(int bone)
    {
        if (!posed)
        {
            if (Animator != null)
                Animator.Pose(skeleton, joints);
            else
            {
                for (var i = 0; i < joints.Length; i++)
                    joints[i] = skeleton.Bones[i].Rest;
            }
            (posed, placed) = (true, false);
        }
        if (!placed)
        {
            for (var i = 0; i < joints.Length; i++)
                places[i] = skeleton.Bones[i].Parent is >= 0 and var above ? joints[i].On(places[above]) : joints[i];
            (placed, skinned) = (true, false);
        }
        return places[bone];
    }

    Quaternion SinceRest(int bone) => Now(bone).Turn * Quaternion.Inverse(skeleton.Rest[bone].Turn);

    /// <summary>Turns a bone around its start. The rotation is in the figure's directions.</summary>
    void Swing(int bone, Quaternion by)
    {
        var turn = by * Now(bone).Turn;
        var above = skeleton.Bones[bone].Parent;
        joints[bone].Turn = above < 0 ? turn : Quaternion.Inverse(places[above].Turn) * turn;
        placed = false;
    }

    static Vector3 Across(Vector3 way, Vector3 line) => way - line * Vector3.Dot(way, line);

    static Quaternion Between(Vector3 from, Vector3 to)
    {
        (from, to) = (Vector3.Normalize(from), Vector3.Normalize(to));
        var half = Vector3.Dot(from, to) + 1;
        return half < 1e-5f ? Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI)
            : Quaternion.Normalize(new(Vector3.Cross(from, to), half));
    }

    /// <summary>
    /// The matrices that move the skin from its resting pose to the current one. They are only calculated for figures that are drawn.
    /// </summary>
    Matrix4x4[] Skin()
    {
        Now(0);
        if (skinned)
            return skin;
        for (var i = 0; i < skin.Length; i++)
        {
            var place = Matrix4x4.CreateFromQuaternion(places[i].Turn);
            place.Translation = places[i].Place;
            skin[i] = skeleton.Bones[i].InverseBind * place;
        }
        skinned = true;
        return skin;
    }
}
