using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Two leaves that slide apart for anyone who comes to shop, and shut behind the last of them.</summary>
public sealed class MarketDoor(Node left, Node right) : Component
{
    const float Slide = 1.25f; // what is left of a leaf in sight shows where the door is
    const double SlideTime = 0.45;

    readonly List<Collider> visitors = [];
    readonly Vector3 leftShut = left.Position, rightShut = right.Position;

    public bool IsOpen { get; private set; }

    /// <summary>Works the leaves of a building for whoever is in the zone before and behind them.</summary>
    public static Node Make(Node building, Box zone)
    {
        var door = new Node("Market door") { Layer = Layers.IgnoreRaycast }.At(zone.Centre);
        door.Add(new BoxCollider(zone.Size) { Trigger = true });
        door.Add(new MarketDoor(building.Find("Left door")!, building.Find("Right door")!));
        return door;
    }

    protected override void TriggerEntered(Collider other)
    {
        if (!CanOpenDoor(other))
            return;
        visitors.Add(other);
        Move(open: true);
    }

    // Also told when a customer vanishes in the doorway, so the door never waits for nobody.
    protected override void TriggerLeft(Collider other)
    {
        if (visitors.Remove(other) && visitors.Count == 0)
            Move(open: false);
    }

    static bool CanOpenDoor(Collider other) => other.Tag is "Player" or "Customer";

    void Move(bool open)
    {
        if (IsOpen == open)
            return;
        IsOpen = open;
        var way = new Vector3(open ? Slide : 0, 0, 0);
        left.MoveTo(leftShut - way, SlideTime).Ease(Ease.SineInOut);
        right.MoveTo(rightShut + way, SlideTime).Ease(Ease.SineInOut);
        Sounds.marketDoor.Play(Node.WorldPosition);
    }
}
