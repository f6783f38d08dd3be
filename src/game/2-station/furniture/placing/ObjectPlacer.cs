using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Places the piece in the player's hands. Its ghost goes where the player looks, and snaps to free spots. Until the piece is placed or
/// sold, the saved game keeps its crate or its old place. Placing and selling are a single write each.
/// </summary>
public sealed class ObjectPlacer(PlacerButtons buttons) : Component
{
    public enum PlacementState { None, Furniture = 2, FurnitureAgain }

    const float FloorTolerance = 0.1f; // metres; lower things are not in the way
    const float Nearest = 2.2f, Farthest = 5.5f;
    const float OverCounters = 1.6f;

    static readonly int walls = Layers.Mask(Layers.Default, Layers.Interactable);

    /// <summary>
    /// The areas for the held piece, each with its free spots. The spots stay free, because nothing else is placed meanwhile.
    /// </summary>
    readonly List<(PlacementArea Area, List<Spot> Free)> placementAreas = [];
    readonly Collider[] touched = new Collider[8];
    PlacementGhost? ghost;
    PlacementArea? snappedIn;
    Spot spot;
    Hold? hold;

    public PlacementState placementState { get; private set; }
    public Furniture? currentObject { get; private set; }
    /// <summary>The held piece if it was placed before, otherwise null.</summary>
    public Furniture? Lifted => placementState == PlacementState.FurnitureAgain ? currentObject : null;
    /// <summary>The transparent copy that shows where the held piece would stand.</summary>
    public Node? Ghost => ghost;
    /// <summary>Why the piece can't be placed where it is held. Null if it can.</summary>
    public string? Objection { get; private set; }
    public bool ReadyToPlace => currentObject != null && Objection == null;
    /// <summary>Where the ghost is.</summary>
    public Vector3 HeldAt => spot.Place;
    public Button PlaceButton => buttons.placeButton;

    static Node Player => The.Player.player;

    protected override void Created()
    {
        App.Look.Add(PlacementGhost.Surface);
        App.Look.Add(PlacementFootprintGraphic.Surface);
    }

    protected override void Started() => The.InteractButton.OnButtonDown.Add(() =>
    {
        if (buttons.Active)
            buttons.Chosen = PlacerButtons.Choice.Place;
    });

    public void OpenPlacer(Furniture piece, PlacementState state)
    {
        (currentObject, placementState) = (piece, state);
        piece.Node.Active = false;
        hold = Hold.All(The.Player.playerScript.Occupy(SimulationPlayer.States.InObjectPlacement),
            The.Hud.clickableUIList.CloseClickableUIs(), Adverts.BannerHidden.Take());
        ghost = Scene.Add(new PlacementGhost(piece));
        buttons.Refund = Lifted is { StartsInScene: false } ? RefundFor(piece) : null;
        foreach (var area in PlacementArea.For(piece.type).Where(static area => !PlacementArea.Held.On(area)))
        {
            placementAreas.Add((area, area.FreeSpots(piece)));
            area.ShowSpots(piece, placementAreas[^1].Free);
        }
        Follow(piece);
    }

    protected override void Update()
    {
        if (buttons.Active && App.Input.WasPressed("back") && !OnboardingModalScope.AnyModalOpen)
            buttons.Chosen = PlacerButtons.Choice.Return;
    }

    // In LateUpdate, the player has already moved, and other code has already handled this frame's keys. So the key that starts or ends
    // placing has no second effect.
    protected override void LateUpdate()
    {
        if (currentObject is not { } piece)
            return;
        Follow(piece);
        var choice = buttons.Chosen;
        (buttons.Active, buttons.Chosen) = (true, PlacerButtons.Choice.None);
        if (choice == PlacerButtons.Choice.Place)
            Place();
        else if (choice == PlacerButtons.Choice.Return)
            Return();
        else if (choice == PlacerButtons.Choice.Sell)
            Sell();
    }

    void Follow(Furniture piece)
    {
        var (before, holdPoint) = (spot, HoldPoint(piece));
        (spot, snappedIn) = (new(holdPoint, Player.WorldRotation.Yaw() + 180), null);
        Objection = "Move into the placement area";
        if (Touched(holdPoint) is ({ } area, var free))
        {
            Objection = area.Snap(holdPoint, free, ref spot);
            snappedIn = Objection == null ? area : null;
        }
        if (snappedIn != null && spot != before)
            Sounds.furnitureSnaps.Play();
        ghost!.ShowNumberOf(snappedIn as StationPlacementArea);
        if (IsBlocked(piece))
            Objection = "Blocked by another object";
        ghost.At(spot.Place, spot.Yaw);
        ghost.ChangeMaterial(Objection == null);
        buttons.ShowObjection(Objection);
    }

    /// <summary>Where the piece is held: on the floor where the player looks, within reach and not behind a wall.</summary>
    Vector3 HoldPoint(Furniture piece)
    {
        var (gaze, feet, ahead) = (The.Player.rayController.Gaze, Player.WorldPosition, Player.Forward);
        var toFloor = (gaze.From.Y - feet.Y) * gaze.Direction.Flat().Length() / MathF.Max(-gaze.Direction.Y, 0.01f);
        var far = Math.Clamp(toFloor, Nearest, Farthest);
        var room = piece.Size.Z / 2 + 0.05f;
        if (App.Physics.Ray(new(feet + Vector3.UnitY * OverCounters, ahead), far + room, out var wall, walls))
            far = wall.Distance - room;
        var point = feet + ahead * far;
        return point with { Y = Node.WalkMap.HeightAt(point) ?? feet.Y };
    }

    /// <summary>
    /// The area that the player means. If there are several, the nearest one counts. Areas in a room only count while the player is inside,
    /// because they may not see the spots from outside.
    /// </summary>
    (PlacementArea? Area, List<Spot> Free) Touched(Vector3 holdPoint)
    {
        (PlacementArea?, List<Spot>) nearest = default;
        var (least, room) = (float.MaxValue, App.Look.RoomAt(Player.WorldPosition));
        foreach (var each in placementAreas)
        {
            var distance = Geometry.FlatDistance(each.Area.space.Centre, Player.WorldPosition);
            if (distance < least && App.Look.RoomAt(each.Area.space.Centre) == room
                && each.Area.IsTouched(holdPoint, The.Player.rayController.Gaze))
                (nearest, least) = (each, distance);
        }
        return nearest;
    }

    bool IsBlocked(Furniture piece)
    {
        var size = piece.Size - new Vector3(0.04f, FloorTolerance, 0.04f);
        var middle = spot.Place + Vector3.UnitY * (FloorTolerance + size.Y / 2);
        foreach (var other in touched.AsSpan(0, App.Physics.InBox(middle, size, Geometry.Turn(spot.Yaw), touched, except: Player)))
        {
            if (other.Node.Name != "Floor") // kerbs belong to the floor and don't block anything
                return true;
        }
        return false;
    }

    void Place()
    {
        if (!ReadyToPlace)
        {
            buttons.Emphasise();
            return;
        }
        using var _ = StationPreferenceBatch.Begin();
        if (placementState == PlacementState.Furniture)
        {
            Deeds.Tell(new FurniturePlaced());
            The.Player.playersCurrentFurnitureBoxInHand!.Emptied();
        }
        snappedIn!.Take(currentObject!, spot);
        FinishPlacing(spot);
    }

    /// <summary>Puts a lifted piece back where it stood, and a new one back into its crate.</summary>
    public void Return()
    {
        if (Lifted is { } piece)
        {
            using var _ = StationPreferenceBatch.Begin();
            piece.StandOn(piece.Spot, Scene);
            FinishPlacing(piece.Spot);
            return;
        }
        currentObject!.Node.Destroy();
        The.Player.playersCurrentFurnitureBoxInHand!.PlayerGaveUpSpawningFurniture();
        ClosePlacer();
    }

    /// <summary>Also pays for the products in a sold cabinet, and for fuel that no longer fits when a tank is sold.</summary>
    static float RefundFor(Furniture piece) => piece.data.unitSalePrice + piece.saved switch
    {
        Cabinet cabinet => cabinet.GoodsCost,
        FuelStorage => MathF.Round(The.Fuel.Surplus * Catalogue.CheapestLitre, 2),
        _ => 0,
    };

    public void Sell()
    {
        if (Lifted is not { StartsInScene: false } piece)
            return;
        using var _ = StationPreferenceBatch.Begin();
        var refund = RefundFor(piece);
        if (piece.saved is FuelStorage)
            The.Fuel.AddFuel(-The.Fuel.Surplus);
        piece.saved!.UnSave();
        The.Cash.IncreaseCurrencyAndSave(refund, "furniture_sale", position: spot.Place + Vector3.UnitY, showInDayStatistics: true);
        piece.Node.Destroy();
        ClosePlacer();
    }

    void FinishPlacing(Spot where)
    {
        var piece = currentObject!;
        var front = where.Place + Vector3.UnitY + Geometry.Turn(where.Yaw).Forward() * (piece.Size.Z / 2 + 0.3f);
        The.Stars.IncreaseExp(piece.data.plusStarWhenPlaced, front);
        Sparkle.At(Scene, front);
        SoundManager.PlayEffect(Sounds.furniturePlaced);
        ClosePlacer();
        StepAside();
    }

    /// <summary>Moves the player out of the new piece. They can be standing in it, because the player never blocks a spot.</summary>
    void StepAside()
    {
        const float Radius = 0.45f, Reach = 3;
        var feet = Player.WorldPosition;
        if (App.Physics.InCapsule(feet + Vector3.UnitY * 0.9f, feet + Vector3.UnitY * OverCounters, Radius, touched, walls) > 0
            && Node.WalkMap.Nearest(feet, SimulationPlayer.Gait, Reach, out var free))
            The.Player.playerScript.PlaceAt(free, Player.WorldRotation.Yaw());
    }

    void ClosePlacer()
    {
        if (Lifted != null)
            The.Stars.SettleLifted();
        foreach (var (area, _) in placementAreas)
            area.HideSpots();
        placementAreas.Clear();
        ghost!.Destroy();
        currentObject = null;
        placementState = PlacementState.None;
        buttons.Active = false;
        hold!.Dispose();
        Vibrations.Soft();
    }
}
