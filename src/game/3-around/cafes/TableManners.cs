using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Animates a guest at a table, who looks at the speaker, gestures when talking and takes a sip now and then.</summary>
public sealed class TableManners(Animator animator, Bones bones, HarbourChatGlyph bubble) : Component
{
    const float ReachTime = 0.45f, LiftTime = 0.6f; // seconds
    const float HeadSpeed = 130, HeadReach = 55, CupTilt = 38; // degrees
    const float BubbleOverHead = 0.95f; // metres from the neck to the middle of the bubble

    /// <summary>The mouth relative to the head's bone, and the handle relative to the bottom of the cup.</summary>
    static readonly Vector3 Mouth = new(0, 0.115f, 0.2f), Grip = new(0.1f, 0.06f, -0.02f);

    float reach, lift, headYaw;
    double nextSip, sipsUntil;

    /// <summary>The guest's cup. Null before they have been served.</summary>
    public CoffeeCup? Cup { get; private set; }
    public Node? LooksAt { get; set; }
    /// <summary>True if the guest isn't holding their cup and can get up.</summary>
    public bool IsDone => reach == 0;

    Chance Chance => App.Random("cafe manners");

    public void Take(CoffeeCup cup) => (Cup, nextSip) = (cup, Clock.Now + Chance.Between(1, 5));

    /// <summary>Makes the guest put the cup down and stop drinking. Wait for <see cref="IsDone"/> before they get up.</summary>
    public void Finish()
    {
        sipsUntil = 0;
        nextSip = double.MaxValue;
        LooksAt = null;
    }

    public void GetUp()
    {
        Cup.Alive()?.Drain();
        Cup = null;
    }

    protected override void Update()
    {
        Cup = Cup.Alive();
        if (Cup != null && Clock.Now >= nextSip && !bubble.Active)
        {
            sipsUntil = Clock.Now + ReachTime + LiftTime + Chance.Between(0.7f, 1.4f);
            nextSip = sipsUntil + Chance.Between(5, 12);
        }
        var (sips, wasUp) = (Cup != null && Clock.Now < sipsUntil, lift > 0);
        reach = Geometry.Towards(reach, sips || wasUp ? 1 : 0, Clock.Delta / ReachTime);
        lift = Geometry.Towards(lift, sips && reach == 1 ? 1 : 0, Clock.Delta / LiftTime);
        if (wasUp && lift == 0 && Cup != null)
        {
            (Cup.Cup.Position, Cup.Cup.Rotation) = (Cup.Rest, Quaternion.Identity);
            Sounds.cupDown.Play(Cup.Node.WorldPosition, Chance.Between(0.92f, 1.1f));
        }
        if (sips || lift > 0)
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
        if (reach == 0 || Cup.Alive() is not { Cup: var cup, Node: var saucer, Rest: var rest })
            return;

        // The cup moves between the saucer and the lips, which touch the near side of its rim. The hand follows the cup.
        var turn = Quaternion.Slerp(saucer.WorldRotation, Node.WorldRotation, up) * Geometry.Turn(0, -CupTilt * tip);
        var lips = bones.Place("rig:Head") + Vector3.Transform(Mouth * Node.Scale.Y, bones.Facing("rig:Head"));
        var atLips = lips - Vector3.Transform(new(0, CoffeeCup.Height, -CoffeeCup.Radius), turn);
        if (lift > 0)
            (cup.WorldPosition, cup.WorldRotation) = (Vector3.Lerp(saucer.ToWorld(rest), atLips, up), turn);
        var (hand, fingers) = (bones.Facing("rig:RightHand"), bones.Place("rig:RightHold") - bones.Place("rig:RightHand"));
        var raised = Quaternion.CreateFromAxisAngle(Node.Right, -50 * up * Geometry.Degrees);
        bones.Reach("rig:RightHand", cup.ToWorld(Grip) - Vector3.Transform(fingers, raised), Geometry.Smooth(reach));
        bones.Swing("rig:RightHand", raised * hand * Quaternion.Inverse(bones.Facing("rig:RightHand")));
    }
}
