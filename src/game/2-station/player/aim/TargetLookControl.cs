using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Finds the one thing the player means by looking at it, and frames it.</summary>
public sealed class TargetLookControl(Node playerCamera) : Component
{
    public const float RayDistance = 10;
    const float CallingDistance = 15; // to what he clicks on from so far, he only has to go nearer

    // People never stand in the way of a shelf. What they hold out to be taken lies on a layer of its own.
    static readonly int layers = ~Layers.Mask(Layers.IgnoreRaycast, Layers.Player, Layers.Customer);

    readonly RayHit[] hits = new RayHit[64];
    readonly List<AimHelp> helps = [];
    Holds? holds;

    /// <summary>Framed, and used by the next press.</summary>
    public InteractableObject? interactableObjectLooking { get; private set; }
    public Ray Gaze => new(playerCamera.WorldPosition, playerCamera.Forward);
    /// <summary>The point on it that the player looks at.</summary>
    public Vector3 AimedPoint { get; private set; }

    protected override void Update() => Look();

    protected override void Disabled() => Frame(null);

    public Hold Close() => (holds ??= new(held => On = !held)).Take();

    /// <summary>Looks again. A press does so first, to use what is in the middle of the picture the player sees.</summary>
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

    /// <summary>The usable thing a ray meets, such as the one under a finger.</summary>
    public InteractableObject? TapTargetAt(Ray ray) => IsLive && IsFree ? AimAt(ray) : null;

    /// <summary>The player looks at something that he could use from nearer by.</summary>
    public bool IsTooFar => IsLive && IsFree && AimAt(Gaze, fromAfar: true) != null;

    /// <summary>What a ray from the eye means: the first usable thing on its way, with nothing solid before it.</summary>
    InteractableObject? AimAt(Ray ray, bool fromAfar = false)
    {
        var reach = fromAfar ? CallingDistance : RayDistance;
        var count = App.Physics.Ray(ray, reach, hits, layers, triggers: true);
        for (var i = 0; i < count; i++)
        {
            var (collider, thing) = (hits[i].Collider, UsableAt(hits[i].Collider.Node, fromAfar));
            if (thing == null && collider.Trigger)
                continue;
            AimedPoint = hits[i].Point;
            return TagIn(collider.Node.InParents<Cabinet>(), hits.AsSpan(i..count)) ?? thing ?? InletOf(collider.Node)
                ?? HelpedBy(ray, hits[i].Distance, fromAfar);
        }
        return HelpedBy(ray, reach, fromAfar);
    }

    /// <summary>A cabinet's doors and outline don't hide its price tags.</summary>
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

    /// <summary>For the tanker's hose, any part of a tank means its inlet.</summary>
    static InteractableObject? InletOf(Node hit) =>
        hit.InParents<FuelStorage>()?.inlet is { IsLive: true, ConditionForFrame: true } inlet ? inlet : null;

    InteractableObject? HelpedBy(Ray ray, float freeWay, bool fromAfar)
    {
        InteractableObject? nearest = null;
        var least = float.MaxValue;
        foreach (var help in ActiveSet<AimHelp>.Snapshot(helps))
        {
            if (help.MeantBy(ray, freeWay, fromAfar) is { } thing && help.MissedBy(ray, freeWay) is var by && by < least)
                (nearest, least) = (thing, by);
        }
        return nearest;
    }

    static InteractableObject? UsableAt(Node? node, bool fromAfar = false)
    {
        for (; node != null; node = node.Parent)
        {
            if (node.Get<InteractableObject>() is { IsLive: true, ConditionForFrame: true } thing && (fromAfar || thing.IsInReach))
                return thing;
        }
        return null;
    }
}
