using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Knows what the player is busy with, and lets other code stop them. Holds can overlap and end in any order.</summary>
public sealed class SimulationPlayer(Character body, FirstPersonController controller) : Component
{
    public enum States { None, EnteringServicePoint, InServicePoint, InObjectPlacement, InOrderComputer, InSlotMachine }

    public const float EyeHeight = 2.1f;
    const float Radius = 0.5f;
    const float BelowTheWorld = -3; // metres; lower than any ground in the world

    /// <summary>The player's size when looking for paths and free places. It includes a little room on both sides.</summary>
    public static readonly Gait Gait = new(Radius + 0.05f);

    /// <summary>The player's exact size. Use it to find out whether they can get somewhere at all.</summary>
    public static readonly Gait TightGait = new(Radius);

    readonly List<States> occupations = [];
    Vector3 startingPosition;
    float startingYaw;

    /// <summary>What the player is busy with. If it is more than one thing, the one that began last.</summary>
    public States state => occupations.Count > 0 ? occupations[^1] : States.None;
    /// <summary>The tool in the player's hand.</summary>
    public Node? gasPomp;
    /// <summary>The node in the player's hand that tools are attached to.</summary>
    public Node gasPompTransform { get; private set; } = null!;

    public float CurrentSpeed => controller.Speed;

    /// <summary>Makes the player's node, with a camera and everything that they need to walk, aim and carry.</summary>
    public static Node Make(Spot start, SimulationSceneComponents parts)
    {
        var player = new Node("Player") { Tag = "Player", Layer = Layers.Player }.At(start.Place, start.Yaw);
        player.Clock = Game.App.Game; // the player can walk while the station is paused
        player.Add(new Presence(Radius + 0.1f)); // other people keep a little distance
        var eye = player.Add(new Node("Camera target") { Position = new(0, EyeHeight, 0), Layer = Layers.Player });
        eye.Add(new View { Angle = 52 });
        var body = player.Add(new Character(Radius, EyeHeight + 0.2f));
        var controller = player.Add(new FirstPersonController(body, eye));
        var held = Game.App.Look.InHands = eye.Add(new Node("Held"));
        var hand = held.Add(new Node("Nozzle hand") { Position = new(0.26f, -0.21f, 0.66f), Rotation = Geometry.Turn(-122, 0, 38) });
        var script = player.Add(new SimulationPlayer(body, controller) { gasPompTransform = hand });
        var rayController = player.Add(new TargetLookControl(eye));
        player.Add(new InteractButton());
        player.Add(new SimulationPlayerController(rayController));
        player.Add(new MouseCapture(script));
        var hands = held.Add(new Node("Hands"));
        // At night, things in the player's hands would be a dark block. This lamp lights nothing else.
        held.Add(new Lamp { Colour = "#FFEBD2", Strength = 0.9f, Reach = 2 });
        parts.playerComponents = player.Add(new SimulationPlayerComponents
        {
            player = player,
            playerScript = script,
            playerCamera = eye,
            stackParent = hands,
            controller = controller,
            rayController = rayController,
        });
        return player;
    }

    protected override void Started() => (startingPosition, startingYaw) = (Node.WorldPosition, Node.WorldRotation.Yaw());

    /// <summary>Puts the player back on the ground if something has pushed them through it.</summary>
    protected override void Update()
    {
        const float Reach = 100;
        if (Node.WorldPosition.Y < BelowTheWorld && Place.Current!.Map.Nearest(Node.WorldPosition, Gait, Reach, out var ground))
            PlaceAt(ground, Node.WorldRotation.Yaw());
    }

    /// <summary>While held, the player can't walk or turn.</summary>
    public Hold StopControl() => controller.Freeze();

    /// <summary>While held, the player can't aim at things or use them.</summary>
    Hold CloseRayControl() => Get<TargetLookControl>()!.Close();

    /// <summary>While held, the player can't move or aim, and the HUD's buttons are hidden.</summary>
    public Hold Hold() => Tollaven.Hold.All(StopControl(), CloseRayControl(), The.Hud.clickableUIList.CloseClickableUIs());

    /// <summary>While held, the player is in this state. Afterwards they are back in the previous one.</summary>
    public Hold Occupy(States with)
    {
        occupations.Add(with);
        return new(() => occupations.Remove(with));
    }

    /// <summary>Puts the player where every day begins.</summary>
    public void Reset() => PlaceAt(startingPosition, startingYaw);

    public void PlaceAt(Vector3 feet, float yaw)
    {
        body.PlaceAt(feet, yaw);
        controller.ResetAfterTeleport();
    }
}
