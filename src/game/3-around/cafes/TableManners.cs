using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a guest does at his table: he looks at who speaks, talks with his hand, and now and then takes a sip.</summary>
public sealed class TableManners(Animator animator, Bones bones, HarbourChatGlyph bubble) : Component
{
    const float ReachTime = 0.45f, LiftTime = 0.6f; // seconds
    const float HeadSpeed = 130, HeadReach = 55, Tips = 38; // degrees
    const float BubbleOverHead = 0.95f; // from his neck to its middle

    /// <summary>The mouth from the head's bone, and the grip from the cup's foot.</summary>
    static readonly Vector3 Mouth = new(0, 0.115f, 0.2f), Grip = new(0.1f, 0.06f, -0.02f);

    float reach, lift, headYaw;
    double nextSip, sipsUntil;

    /// <summary>The cup that stands before him.</summary>
    public CoffeeCup? Cup { get; private set; }
    public Node? LooksAt { get; set; }
    /// <summary>The guest has put his cup down, and nothing keeps him at the table.</summary>
    public bool IsDone => reach == 0;

    Chance Chance => App.Random("cafe manners");

    public void Take(CoffeeCup cup) => (Cup, nextSip) = (cup, Clock.Now + Chance.Between(1, 5));

    /// <summary>Drinks up, if he is at it.</summary>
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

        // The cup goes its way, with the near side of its rim to his lips, and the hand follows it.
        var turn = Quaternion.Slerp(saucer.WorldRotation, Node.WorldRotation, up) * Geometry.Turn(0, -Tips * tip);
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
