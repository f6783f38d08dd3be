using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Says why the day can't end yet, and what the player should look at.</summary>
/// <param name="Lift">The player's view turns to the point that is this many metres above the target.</param>
public readonly record struct PendingJob(Node Target, string Warning, float Lift);

/// <summary>How somebody calls for service: with an icon on a pin, and with a grumble or a horn.</summary>
/// <param name="Lift">Height of the pin above the caller's node, in metres.</param>
/// <param name="IsPatient">False if the first sound comes at once, not only after a while.</param>
public sealed record ServiceCall(string Icon, float Lift, bool IsHorn = false, bool IsPatient = true)
{
    /// <summary>The colour of pin and icon, if it shows what the caller wants, such as a kind of fuel.</summary>
    public Colour? Colour { get; init; }
}

/// <summary>
/// The component of everybody who waits to be served. The end of the day, the pins and the debug panel all use the list of them.
/// </summary>
public abstract class Waiting : Component
{
    public static bool AnyHoldsTheDay => ActiveSet<Waiting>.First(static each => each.Job != null) != null;

    public static List<Waiting> All(List<Waiting> into) => ActiveSet<Waiting>.Snapshot(into);

    /// <summary>The reason why this customer keeps the day from ending, or null.</summary>
    public virtual PendingJob? Job => null;

    /// <summary>True if a worker on duty will serve this customer, so that the player only has to wait.</summary>
    public virtual bool IsLeftToStaff => false;

    /// <summary>
    /// How this customer calls for service. Null unless they are in the right place and nobody is on the way to serve them.
    /// </summary>
    /// <param name="calledBefore">The customer is already calling. Then a small step away doesn't end the call.</param>
    public abstract ServiceCall? Call(bool calledBefore);

    /// <summary>The point in the world that the customer's pin marks.</summary>
    public virtual Vector3 PinPoint(ServiceCall call) => Node.WorldPosition + new Vector3(0, call.Lift, 0);

    /// <summary>The box that the customer fills, relative to their node.</summary>
    protected virtual Box Bulk => new(new(-0.4f, 0, -0.4f), new(0.4f, 2.25f, 0.4f));

    /// <summary>The part of the window that the customer covers.</summary>
    public Rect OnScreen => App.Look.Camera.ToScreen(Bulk, Node);

    /// <summary>Makes the customer give up and leave, so that the day can end.</summary>
    public virtual void SendHome() { }

    protected override void Enabled() => ActiveSet<Waiting>.Add(this);
    protected override void Disabled() => ActiveSet<Waiting>.Remove(this);
}
