using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A carton of one product. It is carried, opened, emptied onto shelves, and lies where it was dropped.</summary>
public sealed class ProductBox : DeliveredBox
{
    // In the hands it is small and near, so that it never pokes into a shelf; it looks as large as it is.
    const float SizeInHand = 0.155f;
    static readonly Vector3 stackPosition = new(0, -0.195f, 0.44f);
    static readonly Quaternion stackTurn = Geometry.Turn(0, -10);

    const float WaterLevel = -0.55f;
    const float ThrowSpeed = 10;
    const float HighestThrow = 0.15f; // of its speed: no box lands on a roof
    const float ArmsReach = 3.4f; // from the eye to the floor where it is put down

    /// <summary>Where a worker sets it down, right and ahead of him: the first free one counts.</summary>
    static readonly Vector2[] SetDownOffsets = [new(0, -0.15f), new(0.95f, 0), new(-0.95f, 0), new(0, -0.9f)];
    /// <summary>The player stays where he is, and wants to see it.</summary>
    static readonly Vector2[] PlayersOffsets = [new(0, 1), new(1.1f, 0), new(-1.1f, 0), new(0, -1)];

    readonly Carton carton;
    readonly BoxCollider collider;
    Body? body;
    int savedMoves;

    ProductBox(OrderItemData data) : base(data)
    {
        carton = new(data) { Layer = Layers.Interactable };
        collider = carton.Add(new BoxCollider(Carton.Size) { Centre = new(0, Carton.Size.Y / 2, 0) });
        carton.Add(this);
        carton.Add(new TakeProductBox(this));
        carton.Add(new Presence(0.55f) { IsClutter = true });
    }

    /// <summary>What is left in it; the last one is the next to go.</summary>
    public List<DeliveryItemType> items { get; } = [];
    public DeliveryItemType.ItemTypes itemType => data.itemType;
    public bool IsBoxEmpty => items.Count == 0;
    public bool coverIsOpen { get; private set; }
    /// <summary>In somebody's hands, or on its way.</summary>
    public bool IsCarried => !collider.On;
    public bool IsResting => body is { IsResting: true };

    bool IsPlayers => The.Player.playersCurrentProductBoxInHand == this;
    string ContentsKey => "SpecificSave" + id;

    public static new ProductBox Make(OrderItemData data) => new(data);

    /// <summary>Full and shut, unless the saved game knows better.</summary>
    protected override void Created()
    {
        var left = data.itemCount;
        if (App.Store.Get(ContentsKey, "").Split(';') is [var count, var open] && byte.TryParse(count, out var saved))
            (left, coverIsOpen) = (Math.Min(left, saved), open == "True");
        items.AddRange(carton.Pack(data, left));
        carton.ApplyFlapFoldProgress(coverIsOpen ? 1 : 0);
    }

    void SaveSpecifics()
    {
        if (!IsSaved)
            return;
        App.Store.Set(ContentsKey, $"{items.Count};{coverIsOpen}");
        StationPreferenceBatch.SaveSoon();
    }

    public override void UnSave()
    {
        App.Store.Delete(ContentsKey);
        base.UnSave();
    }

    protected override void Enabled()
    {
        ActiveSet<ProductBox>.Add(this);
        if (!IsCarried)
            Fall();
    }

    protected override void Disabled() => ActiveSet<ProductBox>.Remove(this);

    /// <summary>Dropped, delivered or pushed by another box: it will be found where it came to rest.</summary>
    protected override void Update()
    {
        if (savedMoves == Node.Moves || IsCarried)
            return;
        if (Node.WorldPosition.Y < WaterLevel)
            WashAshore();
        else if (body is { IsResting: true })
        {
            savedMoves = Node.Moves;
            ReSave();
        }
    }

    /// <summary>Whatever falls into the harbour, a wave brings back to the player's feet.</summary>
    void WashAshore()
    {
        Lift(Scene);
        SetDownBeside(The.Player.player, PlayersOffsets, 2);
    }

    // into the hands

    public void TakenToPlayersHand()
    {
        Lift(The.Player.stackParent);
        The.Player.SetProductBoxInHand(this);
        Sounds.boxPickUp.Play();
        Node.HopTo(stackPosition, stackTurn, SizeInHand, 0.1f, The.Game.gettingStackTimeInSeconds).Then(() =>
        {
            The.Player.HandItemArrived();
            Arrived();
        });
    }

    public void TakeToWorkersHand(Node stackParent)
    {
        Lift(stackParent);
        Node.HopTo(default, Quaternion.Identity, 1, 0.5f, The.Game.gettingStackTimeInSeconds).Then(Arrived);
    }

    void Lift(Node hands)
    {
        collider.On = carton.IsGrounded = false;
        body?.Destroy();
        body = null;
        Node.PickUpTo(hands);
    }

    void Arrived()
    {
        if (IsBoxEmpty)
            TossAway();
        else
            SetCoverState(true);
    }

    public void OpenCloseCover()
    {
        SetCoverState(!coverIsOpen);
        if (IsPlayers)
            Vibrations.Light();
    }

    void SetCoverState(bool open)
    {
        if (coverIsOpen == open)
            return;
        coverIsOpen = open;
        SaveSpecifics();
        (open ? Sounds.boxOpen : Sounds.boxClose).Play(Node.WorldPosition);
        carton.Fold(open);
    }

    /// <summary>The next product leaves for a shelf. After the last one the box is of no more use.</summary>
    public DeliveryItemType ItemSend()
    {
        var item = items[^1];
        items.RemoveAt(items.Count - 1);
        if (IsBoxEmpty)
        {
            TossAway();
            return item;
        }
        SaveSpecifics();
        if (IsPlayers)
            Node.HopTo(stackPosition, stackTurn, SizeInHand, -0.005f, 0.16); // it nods as each one pushes off
        return item;
    }

    // out of the hands

    /// <summary>Put down where the player looks when that is the floor before him; else it flies.</summary>
    public void PlayerThrowToFloor()
    {
        var (gaze, turn) = (The.Player.rayController.Gaze, Geometry.Turn(The.Player.player.WorldRotation.Yaw()));
        // At its true size and so much farther away, it looks as it did in the hands.
        var start = The.Player.playerCamera.ToWorld(stackPosition / SizeInHand);
        Vibrations.Light();
        if (App.Physics.Ray(gaze, ArmsReach, out var hit, except: The.Player.player) && hit.Normal.Y > 0.7f && IsFree(hit.Point, turn))
            SetDown(hit.Point, turn, 0.1f);
        else if (!IsFree(start, turn) || IsBehindWall(start, gaze.From, The.Player.player))
            SetDownBeside(The.Player.player, PlayersOffsets, 0.3f);
        else
        {
            The.Player.SetProductBoxInHand(null);
            Node.PickUpTo(Scene);
            Node.HopTo(start, turn, 1, 0, 0).Finish();
            Ground();
            body!.Velocity = Vector3.Normalize(gaze.Way with { Y = MathF.Min(gaze.Way.Y, HighestThrow) }) * ThrowSpeed;
            Sounds.boxThrown.Play();
        }
    }

    public void WorkerSetDown(Node worker) => SetDownBeside(worker, SetDownOffsets, 0.3f);

    /// <summary>Changes places with a box that is being taken.</summary>
    public void PlaceInOtherBoxesPosition(Vector3 position, Quaternion turn) => SetDown(position, turn, 0.5f);

    void SetDownBeside(Node carrier, Vector2[] offsets, float height)
    {
        const float Step = 0.25f; // no stairs
        var (feet, turn) = (carrier.WorldPosition, Geometry.Turn(carrier.WorldRotation.Yaw()));
        foreach (var offset in offsets)
        {
            var spot = feet + Vector3.Transform(new(offset.X, 0, offset.Y), turn);
            if (App.Physics.Ray(new(spot + Vector3.UnitY, -Vector3.UnitY), 1.5f, out var floor, except: carrier))
                spot.Y = floor.Point.Y;
            if (MathF.Abs(spot.Y - feet.Y) <= Step && IsFree(spot, turn, carrier) && !IsBehindWall(spot, feet + Vector3.UnitY, carrier))
            {
                SetDown(spot, turn, height);
                return;
            }
        }
        SetDown(feet, turn, height);
    }

    void SetDown(Vector3 place, Quaternion turn, float height)
    {
        FreeHands();
        Node.PickUpTo(Scene);
        SetCoverState(false);
        Node.HopTo(place, turn, 1, height, The.Game.settingStackTimeInSeconds).Then(() =>
        {
            Ground();
            Sounds.boxSetDown.Play(place);
        });
    }

    void FreeHands()
    {
        if (IsPlayers)
            The.Player.SetProductBoxInHand(null);
    }

    void Ground()
    {
        collider.On = carton.IsGrounded = true;
        Fall();
        SetCoverState(false);
    }

    void Fall() => body ??= Node.Add(new Body { Friction = 0.6f });

    bool IsFree(Vector3 place, Quaternion turn, Node? except = null) =>
        App.Physics.InBox(place + new Vector3(0, Carton.Size.Y / 2 + 0.03f, 0), Carton.Size - new Vector3(0.04f), turn,
            new Collider[1], except: except) == 0;

    bool IsBehindWall(Vector3 place, Vector3 from, Node carrier)
    {
        var way = place + new Vector3(0, Carton.Size.Y / 2, 0) - from;
        return App.Physics.Ray(new(from, Vector3.Normalize(way)), way.Length(), out _, except: carrier);
    }

    // for good

    /// <summary>Into the bin, with all that is in it.</summary>
    public void ThrowToTrash(Vector3 trashPosition)
    {
        Discard();
        StationPreferenceBatch.Save();
        SetCoverState(false);
        Node.PickUpTo(Scene);
        Node.HopTo(trashPosition, Node.Rotation, 0.6f, 1, The.Game.gettingStackTimeInSeconds).Then(Node.Destroy);
    }

    /// <summary>Empty, it goes tumbling over the shoulder.</summary>
    void TossAway()
    {
        Discard();
        var size = Node.Scale.X;
        Sounds.boxTossedAway.Play(Node.WorldPosition);
        Node.HopTo(Node.Position + new Vector3(-2.2f, -0.9f, -0.4f) * size, Geometry.Turn(-50, -30, 140), size * 0.4f, size * 0.6f, 0.45)
            .Wait(0.2).Then(Node.Destroy);
    }

    void Discard()
    {
        UnSave();
        FreeHands();
        On = false;
    }
}
