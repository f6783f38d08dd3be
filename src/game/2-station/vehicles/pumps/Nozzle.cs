using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A nozzle on its hose. It hangs in its holster, lies in a hand or sits in a filler, and it always finds its way home: nobody has to
/// remember it.
/// </summary>
public abstract class Nozzle : HandTool
{
    const double TakeTime = 0.35, PlugTime = 1, HomeTime = 0.6;
    const float SpareHose = 1.2f, LeastHose = 6.2f;
    const float Slack = 1; // whoever takes it from afar may still step back
    const float SizeInHand = 0.5f; // near the eye it looks as large as it is
    const float Swing = 0.3f; // so far it draws back on its way in and out, to come at the opening from the front

    readonly Node home;
    readonly Vector3 restPlace;
    readonly Quaternion restTurn;
    protected readonly Rope hose;
    readonly Speaker flow;
    readonly BoxCollider aim;
    Tween? flight;

    /// <summary>Takes the place where it hangs now for its holster, and lays a hose from the fitting to it.</summary>
    protected Nozzle(Node nozzle, Node fitting, float thickness, Material? material = null, Colour? colour = null)
    {
        home = nozzle.Parent!;
        restPlace = nozzle.Position;
        restTurn = nozzle.Rotation;
        hose = home.Add(new Node("Rope"))
            .Add(new Rope(fitting, nozzle.Part("Tail"), thickness, material ?? Material.Solid, colour ?? "#2C3142"));
        flow = nozzle.Add(Sounds.fuelFlow.MakeLoop());
        aim = nozzle.Add(new BoxCollider(new(0.62f, 0.8f, 0.2f)) { Centre = new(0.16f, -0.12f, 0), Trigger = true });
    }

    /// <summary>The model, hung on a mark of a pump or of the tanker.</summary>
    public static Node Hang(string name, Node hook, Colour colour)
    {
        var nozzle = hook.Parent!.Add(Game.App.Assets.Model("nozzle").Make());
        nozzle.Name = name;
        (nozzle.Position, nozzle.Rotation) = (hook.Position, hook.Rotation);
        nozzle.Layer = Layers.Interactable;
        nozzle.Get<MeshView>()!.Tint = colour;
        return nozzle;
    }

    /// <summary>How far from home the nozzle may be carried.</summary>
    public required float hoseReach { get; init; }
    /// <summary>The lowest point of the resting hose, above the ground it hangs over.</summary>
    public float hangHeight { get; init; } = 0.35f;
    public override string PutBackFirst => "Put the nozzle back first.";
    protected override bool IsTooFar => PlayersDistance > hoseReach;
    float PlayersDistance => Geometry.FlatDistance(Player.Node.WorldPosition, home.WorldPosition);

    /// <summary>Where it ends and points to in the model, how far it is turned up to go into an opening, and how deep it goes.</summary>
    protected virtual (Vector3 Tip, Vector3 Way, float Slope, float Inside) Spout =>
        (new(0.394f, -0.372f, 0), new(0.065f, -0.998f, 0), 52.6f, 0.17f);

    /// <summary>It hangs in its holster.</summary>
    public bool isHavePomp { get; private set; } = true;
    /// <summary>It sits in a filler, or is on its way in.</summary>
    public bool IsPluggedIn { get; private set; }
    /// <summary>Fuel can be heard running through it.</summary>
    public bool Flows { get; set; }

    public static Nozzle? InPlayersHand => Carried as Nozzle;

    public override bool ConditionForFrame => isHavePomp && CanBeTaken;
    public override bool IsInReach => PlayersDistance < hoseReach - Slack;
    public override string ActionSprite => "NozzleTake";

    public override void Interact()
    {
        base.Interact();
        EnterHand();
        Take(Player.gasPompTransform, SizeInHand);
    }

    /// <summary>A worker takes it.</summary>
    public void GetPumpFromWorker(Node hand) => Take(hand, 1);

    void Take(Node hand, float size)
    {
        isHavePomp = false;
        Click();
        Go(hand, Vector3.Zero, Quaternion.Identity, size, TakeTime, default);
    }

    /// <summary>Puts the nozzle into a filler, whose mark looks outwards.</summary>
    public void PlugInto(Node filler)
    {
        LeaveHand();
        (isHavePomp, IsPluggedIn) = (false, true);
        var turn = Geometry.Turn(90) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Spout.Slope * Geometry.Degrees);
        var way = Vector3.Transform(Spout.Way, turn);
        Go(filler, way * Spout.Inside - Vector3.Transform(Spout.Tip, turn), turn, 1, PlugTime, -way * Swing).Then(Click);
    }

    /// <summary>Home into the holster, from wherever it is.</summary>
    public void PutBackPomp()
    {
        LeaveHand();
        (IsPluggedIn, Flows) = (false, false);
        if (isHavePomp)
            return;
        Go(home, restPlace, restTurn, 1, HomeTime, Vector3.UnitY * Swing).Then(() =>
        {
            isHavePomp = true;
            Click();
        });
    }

    public override void PutBack() => PutBackPomp();

    /// <summary>Flies to a place of its new parent, in a bow.</summary>
    Tween Go(Node parent, Vector3 place, Quaternion turn, float size, double seconds, Vector3 bow)
    {
        Node.PickUpTo(parent);
        return flight = Node.HopTo(place, turn, size, bow, seconds).Ease(Ease.SineInOut);
    }

    void Click() => Sounds.nozzle.Play(Node.WorldPosition);

    protected override void Update()
    {
        // It grows or shrinks on its way, and would need a new shape in every frame.
        aim.On = flight is not { IsDone: false };

        // The further it is drawn out, the lower the hose hangs, until it lies on the ground.
        var drawnOut = Vector3.Distance(Node.WorldPosition, home.ToWorld(restPlace));
        hose.Length = MathF.Max(drawnOut + SpareHose, LeastHose);
        hose.Floor = home.WorldPosition.Y;
        hose.Lowest = hose.Floor + hangHeight - MathF.Min(drawnOut, 3) * 0.3f;

        var isHeard = Flows && !Clock.Stands;
        if (isHeard && !flow.IsPlaying)
            flow.Play();
        else if (!isHeard && flow.IsPlaying)
            flow.Stop();

        base.Update();
    }
}
