using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Why the day can't end yet, and whom the player is turned to: he looks so high above that node.</summary>
public readonly record struct PendingJob(Node Target, string Warning, float Lift);

/// <summary>How somebody calls for service: a pin with an icon so high above him, and a grumble or a horn.</summary>
public sealed record ServiceCall(string Icon, float Lift, bool IsHorn = false, bool IsPatient = true)
{
    /// <summary>The colour of pin and icon, where that tells what he wants.</summary>
    public Colour? Colour { get; init; }
}

/// <summary>Sits on everybody who comes to be served. The day's end, the pins and the developers all go by this one list.</summary>
public abstract class Waiting : Component
{
    public static bool AnyHoldsTheDay => ActiveSet<Waiting>.First(static each => each.Job != null) != null;

    public static List<Waiting> All(List<Waiting> into) => ActiveSet<Waiting>.Snapshot(into);

    /// <summary>Null when the day may end without him.</summary>
    public virtual PendingJob? Job => null;

    /// <summary>A worker on duty serves him, so the player only has to wait.</summary>
    public virtual bool IsLeftToStaff => false;

    /// <summary>Null unless he stands where he is served and nobody sees to him.</summary>
    public abstract ServiceCall? Call(bool calledBefore);

    /// <summary>Where his pin leads the player now.</summary>
    public virtual Vector3 PinPoint(ServiceCall call) => Node.WorldPosition + new Vector3(0, call.Lift, 0);

    /// <summary>The room he takes, around his node.</summary>
    protected virtual Box Bulk => new(new(-0.4f, 0, -0.4f), new(0.4f, 2.25f, 0.4f));

    /// <summary>The part of the window that he fills.</summary>
    public Rect OnScreen => App.Look.Camera.ToScreen(Bulk, Node);

    /// <summary>He gives up what holds the day.</summary>
    public virtual void SendHome() { }

    protected override void Enabled() => ActiveSet<Waiting>.Add(this);
    protected override void Disabled() => ActiveSet<Waiting>.Remove(this);
}
