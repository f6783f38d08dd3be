using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A box with light of its own, as bright at night as by day.</summary>
public sealed class Room(Box space) : Component
{
    /// <summary>Along the node's axes, which are the world's.</summary>
    public Box Space => space.Moved(Node.World);
    public Colour Above { get; set; } = "#F3EBE1";
    public Colour Below { get; set; } = "#E2D4C9";
    /// <summary>Comes from the side of the windows.</summary>
    public Colour Side { get; set; } = "#75695A";
    public Colour ShadeTint { get; set; } = "#B39AA6";

    internal static readonly Vector3 ToWindows = new(-0.36f, 0.75f, -0.56f);

    protected override void Enabled() => App.Look.Add(this);
    protected override void Disabled() => App.Look.Remove(this);
}
