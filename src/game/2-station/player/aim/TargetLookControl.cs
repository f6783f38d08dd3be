using System.Numerics;
using Tollaven.Engine;
using static Tollaven.InteractableObject;

namespace Tollaven;

/// <summary>Finds the thing that the player aims at, and gives it an outline.</summary>
public sealed class TargetLookControl(Node playerCamera) : Component
{
    public const float RayDistance = 10;
    const float CallingDistance = 15; // metres; a click on something up to here tells the player to come closer

    // The player can aim through people, for example at a shelf. What customers hold out has its own layer.
    static readonly int layers = ~Layers.Mask(Layers.IgnoreRaycast, Layers.Player, Layers.Customer);

    readonly RayHit[] hits = new RayHit[64];
    readonly List<AimHelp> helps = [];
    Holds? holds;

    /// <summary>The thing that has the outline and that the next press uses. Null if there is none.</summary>
    public InteractableObject? interactableObjectLooking { get; private set; }
    public Ray Gaze => new(playerCamera.WorldPosition, playerCamera.Forward);
    /// <summary>The point on this thing that the player looks at.</summary>
    public Vector3 AimedPoint { get; private set; }

    protected override void Update() => Look();

    protected override void Disabled() => Frame(null);

    public Hold Close() => (holds ??= new(held => On = !held)).Take();

    /// <summary>Updates the target. A press does this first, so that it uses what is in the middle of the screen at that moment.</summary>
    public void Look() => Frame(TapTargetAt(Gaze));

    static bool IsFree => !OnboardingModalScope.AnyModalOpen && The.Player.IsFree;

    void Frame(InteractableObject? target)
    {
        if (interactableObjectLooking != target)
        {
            if (interactableObjectLooking.Alive() is { } last)
                last.CloseFrame();
            else
                The.InteractButton.ResetActionImage();
            interactableObjectLooking = target;
        }
        if (target is { IsFramed: false })
            target.OpenFrame();
    }

    /// <summary>The usable thing that a ray hits, for example under a finger.</summary>
    public InteractableObject? TapTargetAt(Ray ray) => IsLive && IsFree ? AimAt(ray) : null;

    /// <summary>Says what keeps the player from using the thing that they aim at. Null if there is no such thing.</summary>
    public string? Refusal => !IsLive || !IsFree ? null
        : AimAt(Gaze, Obstacle.FullHands) is { } near ? near.FreeHandsHint
        : AimAt(Gaze, Obstacle.Distance) != null ? "Come a little closer." : null;

    /// <summary>Finds the first usable thing that a ray hits or, with an <see cref="AimHelp"/>, almost hits.</summary>
    InteractableObject? AimAt(Ray ray, Obstacle despite = Obstacle.None)
    {
        var reach = despite == Obstacle.Distance ? CallingDistance : RayDistance;
        var count = App.Physics.Ray(ray, reach, hits, layers, triggers: true);
        for (var i = 0; i < count; i++)
        {
            var (collider, thing) = (hits[i].Collider, UsableAt(hits[i].Collider.Node, despite));
            if (thing == null && collider.Trigger)
                continue;
            AimedPoint = hits[i].Point;
            var farther = hits.AsSpan(i..count);
            return TagIn(collider.Node.InParents<Cabinet>(), farther) ?? (thing is BuyWorkerCollider ? BoxBehind(farther) : null)
                ?? thing ?? InletOf(collider.Node) ?? HelpedBy(ray, hits[i].Distance, despite);
        }
        return HelpedBy(ray, reach, despite);
    }

    /// <summary>Finds a price tag behind the front of its cabinet, because the player can aim at tags through the doors.</summary>
    static InteractableObject? TagIn(Cabinet? cabinet, ReadOnlySpan<RayHit> farther)
    {
        if (cabinet == null)
            return null;
        foreach (var hit in farther)
        {
            if (hit.Collider.Node.IsPartOf(cabinet.Node) && UsableAt(hit.Collider.Node) is ProdutPriceSettingEntry tag)
                return tag;
        }
        return null;
    }

    /// <summary>
    /// Finds a box on or behind a sleeping worker. The area that selects a sleeper is larger than their body, so it covers boxes that the
    /// player sees.
    /// </summary>
    static TakeBox? BoxBehind(ReadOnlySpan<RayHit> farther)
    {
        foreach (var hit in farther)
        {
            if (!hit.Collider.Trigger)
                return UsableAt(hit.Collider.Node) as TakeBox;
        }
        return null;
    }

    /// <summary>With the tanker's hose, aiming at any part of a tank selects its inlet.</summary>
    static InteractableObject? InletOf(Node hit) =>
        hit.InParents<FuelStorage>()?.inlet is { IsLive: true, ConditionForFrame: true } inlet ? inlet : null;

    InteractableObject? HelpedBy(Ray ray, float clearDistance, Obstacle despite)
    {
        // Players who connect a nozzle often aim near the pump's other one, but don't want it. A direct hit still brings up the answer.
        if (despite == Obstacle.FullHands && Nozzle.InPlayersHand != null)
            return null;
        InteractableObject? nearest = null;
        var least = float.MaxValue;
        foreach (var help in ActiveSet<AimHelp>.Snapshot(helps))
        {
            if (help.SelectedBy(ray, clearDistance, despite) is { } thing && help.DistanceFrom(ray, clearDistance) is var by && by < least)
                (nearest, least) = (thing, by);
        }
        return nearest;
    }

    static InteractableObject? UsableAt(Node? node, Obstacle despite = Obstacle.None)
    {
        for (; node != null; node = node.Parent)
        {
            if (node.Get<InteractableObject>() is { } thing && thing.IsUsable(despite))
                return thing;
        }
        return null;
    }
}
