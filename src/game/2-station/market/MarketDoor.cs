using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A sliding door with two leaves. It opens for everybody who comes to shop, and shuts behind the last one.</summary>
public sealed class MarketDoor(Node left, Node right, MarketDoor.Gear gear) : Component
{
    /// <summary>
    /// How far each leaf slides (metres), how long opening and shutting take (seconds), and the bell that rings when it opens.
    /// </summary>
    public sealed record Gear(float Slide, double Opens, double Shuts, Sound? Bell = null);

    static readonly Gear usual = new(1.25f, 0.3, 0.45); // fast enough for a running player; a strip of each open leaf stays visible

    readonly List<Collider> visitors = [];
    readonly Vector3 leftShut = left.Position, rightShut = right.Position;

    public bool IsOpen { get; private set; }

    /// <summary>Adds the sliding door of a building. It opens for people in the zone.</summary>
    public static Node Make(Node building, Box zone, Gear? gear = null) =>
        Make(building.Part("Left door"), building.Part("Right door"), zone, gear ?? usual);

    public static Node Make(Node left, Node right, Box zone, Gear gear)
    {
        var door = new Node("Market door") { Layer = Layers.IgnoreRaycast }.At(zone.Centre);
        door.Add(new BoxCollider(zone.Size) { Trigger = true, Notices = true });
        door.Add(new MarketDoor(left, right, gear));
        return door;
    }

    protected override void TriggerEntered(Collider other)
    {
        if (CanOpenDoor(other))
            visitors.Add(other);
    }

    // Also called when a customer is removed in the doorway, so the door never stays open for nobody.
    protected override void TriggerLeft(Collider other) => visitors.Remove(other);

    static bool CanOpenDoor(Collider other) => other.Tag is "Player" or "Customer";

    // Workers who wait next to the door don't keep it open.
    protected override void LateUpdate() =>
        Move(visitors.Exists(static each => each.Node.Get<Worker>() is not { state: WorkerState.OnWaitPoint or WorkerState.OnStart }));

    void Move(bool open)
    {
        if (IsOpen == open)
            return;
        IsOpen = open;
        var (way, seconds) = open ? (Vector3.UnitX * gear.Slide, gear.Opens) : (default, gear.Shuts);
        left.MoveTo(leftShut - way, seconds).Ease(Ease.SineInOut);
        right.MoveTo(rightShut + way, seconds).Ease(Ease.SineInOut);
        Sounds.marketDoor.Play(Node.WorldPosition, App.Random("doors").Between(0.92f, 1.08f));
        if (open)
            gear.Bell?.Play(Node.WorldPosition);
    }
}
