using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The kiosk of the fuel dock. Its double door is open while the player is near it.</summary>
public sealed class BoatFuelKiosk : Component
{
    const float Angle = 95, OpeningSpeed = 3, ClosingSpeed = 2;

    /// <summary>Where the player has to be to open the door, relative to the doorway.</summary>
    static readonly Box atDoor = new(new(-1.25f, -1, -2.5f), new(1.25f, 3, 2.1f));

    Node leftDoor = null!, rightDoor = null!, doorway = null!;
    float wanted;

    public float open { get; private set; }

    protected override void Created()
    {
        leftDoor = Node.Part("Left door");
        rightDoor = Node.Part("Right door");
        doorway = Node.Part("Doorway");
    }

    protected override void Update()
    {
        var before = wanted;
        wanted = atDoor.Contains(doorway.ToLocal(The.Player.Feet)) ? 1 : 0;
        if (wanted != before)
            Sounds.kioskDoor.Play(doorway.WorldPosition + Vector3.UnitY, pitch: 0.7f);
        if (open == wanted)
            return;
        open = Geometry.Towards(open, wanted, (wanted > open ? OpeningSpeed : ClosingSpeed) * Clock.Delta);
        var angle = Angle * Geometry.Smooth(open);
        (leftDoor.Rotation, rightDoor.Rotation) = (Geometry.Turn(-angle), Geometry.Turn(angle));
    }
}
