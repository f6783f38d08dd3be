using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The entrance or the exit of the casino. The player can use it, or simply walk up to it.</summary>
public sealed class CasinoDoor : InteractableObject
{
    const double WalkInInterval = 0.1;
    // The player has to get this far out of the door's reach before they can walk in. Otherwise, it would send them straight back.
    const float WalkInRearm = 0.75f;

    static readonly Colour green = new(0.3f, 1, 0.08f);

    readonly Collider doorCollider;
    readonly Throttle walkInChecks = new(WalkInInterval);
    readonly Predicate<DeliveredBox> isNearer; // than the door; cached, because a new delegate for each check would be garbage
    MeshView? doorHighlight;
    bool walkInArmed, walkInWarned;

    CasinoDoor(Node door, Vector3 size, Vector3 centre)
    {
        door.Layer = Layers.Interactable;
        doorCollider = door.Add(new BoxCollider(size) { Centre = centre });
        isNearer = box => Geometry.FlatDistance(box.Node.WorldPosition, The.Player.Feet) < DistanceTo(The.Player.Feet);
    }

    public bool IsExit { get; private init; }
    public override string ActionSprite => "CasinoDoor";
    public override bool AnswersTaps => true;
    public override bool ConditionForFrame => CasinoSceneTravel.CanTravel(IsExit) && CasinoIntroCoordinator.AllowsDoorInteraction(this);
    public Box Bounds => doorCollider.Bounds;
    /// <summary>The middle of the door, at ground level.</summary>
    public Vector3 Sill => Node.WorldPosition.Flat(Bounds.Least.Y);

    bool IsOnPlayersSide => !PlayerVisit.IsTravelling && PlayerVisit.IsInside == IsExit;

    /// <summary>Makes the entrance. The origin of its node is the middle of the doorway.</summary>
    public static Node MakeEntrance()
    {
        var door = Props.Make("casino_door");
        door.Name = "Casino door";
        var frame = door.Add(new Node("Casino door interaction outline"));
        door.Add(new Node("Lamp") { Position = new(0, 2, 1.8f) }).Add(new Lamp());
        var highlight = frame.Add(new MeshView(LeafFrames(), Material.Glow with { Colour = green }) { Visible = false });
        door.Add(new CasinoDoor(door, new(3.17f, 2.95f, 0.19f), new(0, -0.11f, 0.095f)) { Framed = frame, doorHighlight = highlight });
        return door;
    }

    public static void FitExit(Node door) => door.Add(new CasinoDoor(door, new(2.4f, 2.4f, 0.2f), new(0, 0, 0.05f)) { IsExit = true });

    static Mesh LeafFrames()
    {
        const float Bottom = -1.585f, Top = 1.365f, Bar = 0.028f, Depth = 0.19f;
        var frames = new MeshBuilder("Casino double door outline");
        foreach (var (left, right) in ((float, float)[])[(-1.585f, -0.015f), (0.015f, 1.585f)])
        {
            Add(left, right, Bottom, Bottom + Bar);
            Add(left, right, Top - Bar, Top);
            Add(left, left + Bar, Bottom + Bar, Top - Bar);
            Add(right - Bar, right, Bottom + Bar, Top - Bar);
        }
        return frames.Build();

        void Add(float left, float right, float low, float high) =>
            frames.Face(new(right, high, Depth), new(left, high, Depth), new(left, low, Depth), new(right, low, Depth));
    }

    public override void OpenFrame()
    {
        base.OpenFrame();
        if (doorHighlight == null || !IsFramed)
            return;
        doorHighlight.Visible = true;
        Get<Outline>()!.Edge = green;
    }

    public override void CloseFrame()
    {
        doorHighlight?.Visible = false;
        base.CloseFrame();
    }

    public override void Interact()
    {
        if (!ConditionForFrame)
            return;
        if (The.Player.HoldsItem)
            WarnHeldItem();
        else
            Use();
    }

    /// <summary>Lets the player walk in as soon as they are within reach, even if they were never farther away.</summary>
    public void ArmWalkIn() => walkInArmed |= IsOnPlayersSide;

    void Use()
    {
        walkInArmed = false;
        CloseFrame();
        CasinoSceneTravel.Travel(IsExit);
    }

    static void WarnHeldItem() =>
        The.Toasts.OpenNotification("Put down the item before entering or leaving the casino.", 3, NotificationKind.Warning);

    protected override void Update()
    {
        if (!walkInChecks.Allows(App.Real))
            return;
        var distance = WalkInDistance(The.Player.Feet);
        if (!IsOnPlayersSide || distance > TargetLookControl.RayDistance + WalkInRearm)
        {
            (walkInArmed, walkInWarned) = (IsOnPlayersSide, false);
            return;
        }
        if (!walkInArmed || distance > TargetLookControl.RayDistance || OnboardingModalScope.AnyModalOpen || !ConditionForFrame)
            return;
        // Players who don't see the door don't want to use it. They are strolling past, or backing away from a machine.
        if (!CasinoIntroCoordinator.AllowsWalkIn(this) || !App.Look.Camera.Sees(Bounds))
            return;
        if (The.Player.HoldsItem)
        {
            if (!walkInWarned)
                WarnHeldItem();
            walkInWarned = true;
        }
        // Players who put down a box at the door can come back for it. They only walk in when they are nearer to the door than to the box.
        else if (ActiveSet<DeliveredBox>.First(isNearer) == null)
            Use();
    }

    float WalkInDistance(Vector3 position)
    {
        var bounds = Bounds;
        return position.Y > bounds.Most.Y || position.Y < bounds.Least.Y - 1.5f ? float.PositiveInfinity : DistanceTo(position);
    }

    /// <summary>The distance along the ground to the nearest part of the door.</summary>
    public float DistanceTo(Vector3 position) => Geometry.FlatDistance(position, Vector3.Clamp(position, Bounds.Least, Bounds.Most));
}
