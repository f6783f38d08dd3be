using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the player is busy with, and the means for others to hold him. Holds may overlap and end in any order.</summary>
public sealed class SimulationPlayer(Character body, FirstPersonController controller) : Component
{
    public enum States { None, EnteringServicePoint, InServicePoint, InObjectPlacement, InOrderComputer, InSlotMachine }

    const float EyeHeight = 2.1f;
    const float Radius = 0.5f;
    const float BelowTheWorld = -3; // lower than anything to stand on

    /// <summary>Where his legs take him, with room for his shoulders.</summary>
    public static readonly Gait Gait = new(Radius + 0.05f);

    readonly List<States> occupations = [];
    Vector3 startingPosition;
    float startingYaw;

    /// <summary>What he took up last and has not finished.</summary>
    public States state => occupations.Count > 0 ? occupations[^1] : States.None;
    /// <summary>The tool in his hand, and where he holds it.</summary>
    public Node? gasPomp;
    public Node gasPompTransform { get; private set; } = null!;

    public float CurrentSpeed => controller.Speed;

    /// <summary>A capsule that turns and an eye that nods.</summary>
    public static Node Make(Spot start, SimulationSceneComponents parts)
    {
        var player = new Node("Player") { Tag = "Player", Layer = Layers.Player }.At(start.Place, start.Yaw);
        player.Clock = Game.App.Game; // he walks on while the station stands still
        player.Add(new Presence(Radius + 0.1f)); // people pass at a little more than a touch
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
        // By night, whatever the player carries would be a dark block. This lamp lights nothing else.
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

    /// <summary>Whatever pushed the player through the ground, they don't fall for ever.</summary>
    protected override void Update()
    {
        const float Reach = 100;
        if (Node.WorldPosition.Y < BelowTheWorld && Place.Current!.Map.Nearest(Node.WorldPosition, Gait, Reach, out var ground))
            PlaceAt(ground, Node.WorldRotation.Yaw());
    }

    /// <summary>He neither walks nor turns.</summary>
    public Hold StopControl() => controller.Freeze();

    /// <summary>Nothing lights up and nothing can be used.</summary>
    Hold CloseRayControl() => Get<TargetLookControl>()!.Close();

    /// <summary>Something has all his attention: he neither moves nor aims, and the HUD's buttons make way.</summary>
    public Hold Hold() => Tollaven.Hold.All(StopControl(), CloseRayControl(), The.Hud.clickableUIList.CloseClickableUIs());

    /// <summary>Sets his state. Afterwards he is back at what he did before.</summary>
    public Hold Occupy(States with)
    {
        occupations.Add(with);
        return new(() => occupations.Remove(with));
    }

    /// <summary>Puts him back where every day begins.</summary>
    public void Reset() => PlaceAt(startingPosition, startingYaw);

    public void PlaceAt(Vector3 feet, float yaw)
    {
        body.PlaceAt(feet, yaw);
        controller.ResetAfterTeleport();
    }
}
