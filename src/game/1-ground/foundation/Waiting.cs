using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Why the day can't end yet. The player's view turns to the point that is this many metres above the target.</summary>
public readonly record struct PendingJob(Node Target, string Warning, float Lift);

/// <summary>
/// How somebody calls for service: with an icon on a pin, this many metres above them, and with a grumble or a horn. An impatient caller
/// makes a sound at once.
/// </summary>
public sealed record ServiceCall(string Icon, float Lift, bool IsHorn = false, bool IsPatient = true)
{
    /// <summary>The colour of pin and icon, if it shows what they want, such as a kind of fuel.</summary>
    public Colour? Colour { get; init; }
}

/// <summary>Sits on everybody who comes to be served. The end of the day, the pins and the debug panel all use this one list.</summary>
public abstract class Waiting : Component
{
    public static bool AnyHoldsTheDay => ActiveSet<Waiting>.First(static each => each.Job != null) != null;

    public static List<Waiting> All(List<Waiting> into) => ActiveSet<Waiting>.Snapshot(into);

    /// <summary>Null if the day may end without them.</summary>
    public virtual PendingJob? Job => null;

    /// <summary>True if a worker on duty will serve them, so that the player only has to wait.</summary>
    public virtual bool IsLeftToStaff => false;

    /// <summary>Null unless they are waiting in the place where they get served, and nobody is on the way to serve them.</summary>
    public abstract ServiceCall? Call(bool calledBefore);

    /// <summary>The point that the pin marks.</summary>
    public virtual Vector3 PinPoint(ServiceCall call) => Node.WorldPosition + new Vector3(0, call.Lift, 0);

    /// <summary>The box that they fill, relative to their node.</summary>
    protected virtual Box Bulk => new(new(-0.4f, 0, -0.4f), new(0.4f, 2.25f, 0.4f));

    /// <summary>The part of the window that they cover.</summary>
    public Rect OnScreen => App.Look.Camera.ToScreen(Bulk, Node);

    /// <summary>Makes them give up and leave, so that the day can end.</summary>
    public virtual void SendHome() { }

    protected override void Enabled() => ActiveSet<Waiting>.Add(this);
    protected override void Disabled() => ActiveSet<Waiting>.Remove(this);
}
