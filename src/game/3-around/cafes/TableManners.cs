using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Animates a guest at a table or in front of goods, who looks at the speaker and gestures when talking. Now and then, they drink, eat or
/// touch the goods.
/// </summary>
public sealed class TableManners(Animator animator, Bones bones, HarbourChatGlyph bubble) : Component
{
    const float ReachTime = 0.45f, LiftTime = 0.6f; // seconds
    const float HeadSpeed = 130, HeadReach = 55, Tilt = 38; // degrees
    const float BubbleOverHead = 0.95f; // metres from the neck to the middle of the bubble

    /// <summary>The mouth relative to the head's bone.</summary>
    static readonly Vector3 Mouth = new(0, 0.115f, 0.2f);

    float reach, lift, headYaw;
    double nextReach, reachesUntil;
    Vector3? goods;

    /// <summary>The guest's food or drink. Null before they have been served.</summary>
    public Treat? Treat { get; private set; }
    public Node? LooksAt { get; set; }
    /// <summary>True if the guest isn't holding anything and can get up.</summary>
    public bool IsDone => reach == 0;
    public bool IsEating => Treat != null && !IsDone;

    Chance Chance => App.Random("cafe manners");

    public void Take(Treat treat) => (Treat, nextReach) = (treat, Clock.Now + Chance.Between(1, 5));

    public void Browse(Vector3 point) => (goods, nextReach) = (point, Clock.Now + Chance.Between(1, 5));

    /// <summary>Makes the guest put down what they hold. Wait for <see cref="IsDone"/> before they get up.</summary>
    public void Finish()
    {
        reachesUntil = 0;
        nextReach = double.MaxValue;
        LooksAt = null;
    }

    public void GetUp()
    {
        Treat.Alive()?.Finish();
        (Treat, goods) = (null, null);
    }

    protected override void Update()
    {
        Treat = Treat.Alive();
        var canReach = Treat != null || goods != null;
        if (canReach && Clock.Now >= nextReach && !bubble.Active)
        {
            reachesUntil = Clock.Now + ReachTime + LiftTime + Chance.Between(0.7f, 1.4f);
            nextReach = reachesUntil + Chance.Between(5, 12);
        }
        var (reaches, wasUp) = (canReach && Clock.Now < reachesUntil, lift > 0);
        reach = Geometry.Towards(reach, reaches || wasUp ? 1 : 0, Clock.Delta / ReachTime);
        lift = Geometry.Towards(lift, reaches && reach == 1 && Treat != null ? 1 : 0, Clock.Delta / LiftTime);
        if (wasUp && lift == 0 && Treat != null)
        {
            (Treat.Held.Position, Treat.Held.Rotation) = (Treat.Rest, Quaternion.Identity);
            if (Treat.Clinks)
                Sounds.cupDown.Play(Treat.Node.WorldPosition, Chance.Between(0.92f, 1.1f));
        }
        if (reaches || lift > 0)
            animator.PlayOn("rig:RightShoulder", "HoldCup", ReachTime);
        else
            animator.PlayOn("rig:LeftShoulder", bubble.Active && animator.State == Sitting.Motion.State ? "Talk" : null, ReachTime);

        var way = reach > 0 || LooksAt == null ? 0
            : Geometry.AngleTo(Node.WorldRotation.Yaw(), (LooksAt.WorldPosition - Node.WorldPosition).Yaw());
        headYaw = Geometry.Towards(headYaw, Math.Clamp(way, -HeadReach, HeadReach), HeadSpeed * Clock.Delta);
    }

    protected override void LateUpdate()
    {
        if (headYaw == 0 && reach == 0 && !bubble.Active || !Townspeople.IsInView(Node.WorldPosition))
            return;
        var up = Geometry.Smooth(lift);
        var tip = Geometry.Smooth(Math.Clamp((lift - 0.6f) / 0.4f, 0, 1));
        var nod = bubble.Active && reach == 0 ? 3 * MathF.Sin(9 * (float)(Clock.Now % MathF.Tau)) : 0;
        bones.Turn("rig:Head", headYaw, nod - 9 * tip);
        if (bubble.Active)
            bubble.WorldPosition = bones.Place("rig:Head") + new Vector3(0, BubbleOverHead, 0);
        if (goods is { } point)
            bones.Reach("rig:RightHand", point, Geometry.Smooth(reach));
        if (reach == 0 || Treat.Alive() is not { Held: var held, Node: var saucer } treat)
            return;

        // The cup or pastry moves between the saucer and the lips. The hand follows it.
        var turn = Quaternion.Slerp(saucer.WorldRotation, Node.WorldRotation, up) * Geometry.Turn(0, -Tilt * tip);
        var lips = bones.Place("rig:Head") + Vector3.Transform(Mouth * Node.Scale.Y, bones.Facing("rig:Head"));
        var atLips = lips - Vector3.Transform(treat.Lips, turn);
        if (lift > 0)
            (held.WorldPosition, held.WorldRotation) = (Vector3.Lerp(saucer.ToWorld(treat.Rest), atLips, up), turn);
        var (hand, fingers) = (bones.Facing("rig:RightHand"), bones.Place("rig:RightHold") - bones.Place("rig:RightHand"));
        var raised = Quaternion.CreateFromAxisAngle(Node.Right, -50 * up * Geometry.Degrees);
        bones.Reach("rig:RightHand", held.ToWorld(treat.Grip) - Vector3.Transform(fingers, raised), Geometry.Smooth(reach));
        bones.Swing("rig:RightHand", raised * hand * Quaternion.Inverse(bones.Facing("rig:RightHand")));
    }
}
