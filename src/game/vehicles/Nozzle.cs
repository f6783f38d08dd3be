using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A nozzle on its hose. It hangs in its holster, lies in a hand or sits in a filler, and it always finds its way home: nobody has to
/// remember it.
/// </summary>
public abstract class Nozzle(Rope hose) : InteractableObject
{
    const double TakeTime = 0.35, PlugTime = 1, HomeTime = 0.6;
    const float SpareHose = 1.2f, LeastHose = 6.2f, WorkersHose = 8.25f;
    const float SizeInHand = 0.6f; // near the eye it looks as large as it is
    const float AboveGround = 0.05f;

    static readonly Vector3 spout = new(0.394f, -0.372f, 0);
    const float SpoutSlope = 40; // turned up so much, it points slightly down into the filler
    const float SpoutInside = 0.1f;

    Node home = null!;
    Vector3 restPlace, size;
    Quaternion restTurn;
    float restingHose;

    /// <summary>So far from home it may be carried.</summary>
    protected abstract float hoseReach { get; }
    protected abstract string TooFar { get; }
    /// <summary>The lowest point of the resting hose, above the ground it hangs over.</summary>
    protected virtual float hangHeight => 0.35f;

    /// <summary>It hangs in its holster.</summary>
    public bool isHavePomp { get; private set; } = true;
    public bool IsInPlayersHand => Player.gasPomp == Node;

    static SimulationPlayer Player => SimulationSceneComponents.Instance!.playerComponents.playerScript;

    protected override void Created()
    {
        (home, restPlace, restTurn, size) = (Node.Parent!, Node.Position, Node.Rotation, Node.Scale);
        restingHose = home.WorldPosition.Y + hangHeight;
        Rest();
    }

    void Rest()
    {
        isHavePomp = true;
        (hose.Length, hose.Lowest) = (LeastHose, restingHose);
    }

    public override bool ConditionForFrame => isHavePomp && Player is { state: SimulationPlayer.States.None, gasPomp: null } && !IsCarryingBox;
    public override string ActionSprite => "NozzleTake";

    static bool IsCarryingBox => SimulationSceneComponents.Instance!.playerComponents.IsHaveProductBoxInHand;

    public override void Interact()
    {
        base.Interact();
        CloseFrame();
        Player.gasPomp = Node;
        Take(Player.gasPompTransform);
        SimulationSceneComponents.Instance!.pumpButtons.OpenButton();
    }

    /// <summary>A worker takes it.</summary>
    public void GetPumpFromWorker(Node hand)
    {
        Take(hand);
        hose.Length = WorkersHose;
    }

    void Take(Node hand)
    {
        isHavePomp = false;
        hose.Lowest = AboveGround;
        Vibrations.Heavy();
        Click();
        Go(hand, Vector3.Zero, Quaternion.Identity, TakeTime, hand == Player.gasPompTransform ? SizeInHand : 1);
    }

    /// <summary>Into a filler, whose mark looks outwards.</summary>
    public void PlugInto(Node filler)
    {
        LeaveHand();
        isHavePomp = false;
        hose.Lowest = AboveGround;
        var turn = Geometry.Turn(90, 0, 0) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, SpoutSlope * Geometry.Degrees);
        var way = Vector3.Normalize(Vector3.Transform(new Vector3(0.412f, -0.911f, 0), turn));
        Go(filler, way * SpoutInside - Vector3.Transform(spout * size, turn), turn, PlugTime).Then(Click);
    }

    /// <summary>Home into the holster, from wherever it is.</summary>
    public void PutBackPomp()
    {
        LeaveHand();
        if (isHavePomp || home.IsDestroyed)
            return;
        Go(home, restPlace, restTurn, HomeTime).Then(() =>
        {
            Rest();
            Click();
        });
    }

    void LeaveHand()
    {
        if (!IsInPlayersHand)
            return;
        Player.gasPomp = null;
        SimulationSceneComponents.Instance!.pumpButtons.CloseButton();
    }

    Tween Go(Node parent, Vector3 place, Quaternion turn, double time, float share = 1)
    {
        Node.PickUpTo(parent);
        Node.ScaleTo(size * share, time).Ease(Ease.SineInOut);
        Node.TurnTo(turn, time).Ease(Ease.SineInOut);
        return Node.MoveTo(place, time).Ease(Ease.SineInOut);
    }

    void Click() => App.Sounds.Play("nozzleClick", 0.6f, at: Node.WorldPosition);

    protected override void Update()
    {
        if (isHavePomp)
            return;
        var far = Vector3.Distance(Node.WorldPosition, home.WorldPosition);
        hose.Length = MathF.Max(far + SpareHose, LeastHose);
        if (!IsInPlayersHand)
            return;
        if (Player.state != SimulationPlayer.States.None || IsCarryingBox || CasinoSceneTravel.IsVisiting)
            PutBackPomp();
        else if (Geometry.FlatDistance(Player.Node.WorldPosition, home.WorldPosition) > hoseReach)
        {
            Vibrations.Heavy();
            SimulationGameComponents.Instance!.notificationManager.OpenNotification(TooFar, 2.5f, NotificationManager.NotificationKind.Warning);
            PutBackPomp();
        }
    }
}
