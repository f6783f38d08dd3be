using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A nozzle on its hose. It is in its holster, in somebody's hand or plugged into a filler. <see cref="PutBackPomp"/> returns it to its
/// holster from anywhere.
/// </summary>
public abstract class Nozzle : HandTool
{
    const double TakeTime = 0.35, PlugTime = 1, HomeTime = 0.6;
    const float SpareHose = 1.2f, LeastHose = 6.2f;
    const float Slack = 1; // metres; the nozzle can't be taken at the limit of its reach, so that the player can still step back
    const float SizeInHand = 0.5f; // its scale in the player's hand; so close to the camera, it would look too large otherwise
    const float ArcSize = 0.3f; // metres; the nozzle flies in an arc, so that it enters the opening from the front

    readonly Node home;
    readonly Vector3 restPlace;
    readonly Quaternion restTurn;
    protected readonly Rope hose;
    readonly Speaker flow;
    readonly BoxCollider aim;
    Tween? flight;

    /// <summary>Makes the nozzle's current place its holster, and connects the nozzle to the fitting with a hose.</summary>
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

    /// <summary>Makes a nozzle's model at a marker of a pump or the tanker.</summary>
    public static Node Hang(string name, Node hook, Colour colour)
    {
        var nozzle = hook.Parent!.Add(Game.App.Assets.Model("nozzle").Make());
        nozzle.Name = name;
        (nozzle.Position, nozzle.Rotation) = (hook.Position, hook.Rotation);
        nozzle.Layer = Layers.Interactable;
        nozzle.Get<MeshView>()!.Tint = colour;
        return nozzle;
    }

    /// <summary>How far the player may carry the nozzle from its holster, in metres.</summary>
    public required float hoseReach { get; init; }
    /// <summary>Height of the hose's lowest point above the ground while the nozzle is in its holster, in metres.</summary>
    public float hangHeight { get; init; } = 0.35f;
    public override string PutBackFirst => "Put the nozzle back first.";
    protected override bool IsTooFar => PlayersDistance > hoseReach;
    float PlayersDistance => Geometry.FlatDistance(Player.Node.WorldPosition, home.WorldPosition);

    /// <summary>
    /// The spout: where it ends and points to in the model, the angle by which it is tilted to enter a filler, and how deep it goes in.
    /// </summary>
    protected virtual (Vector3 Tip, Vector3 Way, float Slope, float Inside) Spout =>
        (new(0.394f, -0.372f, 0), new(0.065f, -0.998f, 0), 52.6f, 0.17f);

    /// <summary>True if the nozzle is in its holster.</summary>
    public bool isHavePomp { get; private set; } = true;
    /// <summary>True if the nozzle is in a filler or flying into it.</summary>
    public bool IsPluggedIn { get; private set; }
    /// <summary>While true, fuel can be heard flowing through the nozzle.</summary>
    public bool Flows { get; set; }

    public static Nozzle? InPlayersHand => Carried as Nozzle;

    public override bool ConditionForFrame => isHavePomp;
    public override bool IsInReach => PlayersDistance < hoseReach - Slack;
    public override string ActionSprite => "NozzleTake";

    public override void Interact()
    {
        base.Interact();
        EnterHand();
        Take(Player.gasPompTransform, SizeInHand);
    }

    /// <summary>Puts the nozzle into a worker's hand.</summary>
    public void GetPumpFromWorker(Node hand) => Take(hand, 1);

    void Take(Node hand, float size)
    {
        isHavePomp = false;
        Click();
        FlyTo(hand, Vector3.Zero, Quaternion.Identity, size, TakeTime, default);
    }

    /// <summary>Plugs the nozzle into a filler. The filler's node has to face outwards.</summary>
    public void PlugInto(Node filler)
    {
        LeaveHand();
        (isHavePomp, IsPluggedIn) = (false, true);
        var turn = Geometry.Turn(90) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Spout.Slope * Geometry.Degrees);
        var way = Vector3.Transform(Spout.Way, turn);
        FlyTo(filler, way * Spout.Inside - Vector3.Transform(Spout.Tip, turn), turn, 1, PlugTime, -way * ArcSize).Then(Click);
    }

    /// <summary>Returns the nozzle to its holster, wherever it is.</summary>
    public void PutBackPomp()
    {
        LeaveHand();
        (IsPluggedIn, Flows) = (false, false);
        if (isHavePomp)
            return;
        FlyTo(home, restPlace, restTurn, 1, HomeTime, Vector3.UnitY * ArcSize).Then(() =>
        {
            isHavePomp = true;
            Click();
        });
    }

    public override void PutBack() => PutBackPomp();

    /// <summary>Makes the nozzle fly in an arc to its new parent.</summary>
    Tween FlyTo(Node parent, Vector3 place, Quaternion turn, float size, double seconds, Vector3 arc)
    {
        Node.PickUpTo(parent);
        return flight = Node.HopTo(place, turn, size, arc, seconds).Ease(Ease.SineInOut);
    }

    void Click() => Sounds.nozzle.Play(Node.WorldPosition);

    protected override void Update()
    {
        // In flight the nozzle changes its size, so the collider would need a new shape in every frame.
        aim.On = flight is not { IsDone: false };

        // The further the nozzle is from its holster, the lower the hose hangs, until it touches the ground.
        var drawnOut = Vector3.Distance(Node.WorldPosition, home.ToWorld(restPlace));
        hose.Length = MathF.Max(drawnOut + SpareHose, LeastHose);
        hose.Floor = home.WorldPosition.Y;
        hose.Lowest = hose.Floor + hangHeight - MathF.Min(drawnOut, 3) * 0.3f;

        var isHeard = Flows && !Clock.IsPaused;
        if (isHeard && !flow.IsPlaying)
            flow.Play();
        else if (!isHeard && flow.IsPlaying)
            flow.Stop();

        base.Update();
    }
}
