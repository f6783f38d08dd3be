using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A carton of one product. It is carried, opened, emptied onto shelves, and lies where it was dropped.</summary>
public sealed class ProductBox : DeliveredBox
{
    readonly record struct Flap(Node Hinge, Quaternion Shut, bool Outer);

    static readonly Vector3 size = new(1, 0.42f, 0.69f);
    static readonly Vector3 roomInside = new(0.94f, 0.39f, 0.62f);

    // In the hands it is small and near, so that it never pokes into a shelf; it looks as large as it is.
    const float SizeInHand = 0.45f;
    static readonly Vector3 stackPosition = new(0, -0.42f, 0.74f);
    static readonly Quaternion stackTurn = Geometry.Turn(0, -14);

    const float WaterLevel = -0.55f;
    const float ThrowSpeed = 7;
    const float ArmsReach = 3.4f; // from the eye to the floor where it is put down
    const float LidSeconds = 0.45f, LidAngle = 115;

    /// <summary>Where a worker sets it down, right and ahead of him: the first free one counts.</summary>
    static readonly Vector2[] SetDownOffsets = [new(0, -0.15f), new(0.95f, 0), new(-0.95f, 0), new(0, -0.9f)];

    static readonly Mesh label = MakeLabel();
    // Printed on white, so that the labels of thirty boxes are drawn together.
    static readonly Surface print = new("Print", "vec4 seen = texture(picture, uv); albedo = mix(vec3(0.9), seen.rgb * seen.rgb, seen.a);");
    static readonly Dictionary<string, float> noNumbers = [];

    readonly BoxCollider collider;
    readonly Node goods;
    readonly Flap[] flaps;
    float coverFoldProgress;
    Body? body;
    Tween? hop;
    int savedMoves;

    ProductBox(OrderItemData data, Node carton) : base(data)
    {
        collider = carton.Add(new BoxCollider(size) { Centre = new(0, size.Y / 2, 0) });
        goods = carton.Add(new Node("Goods") { Rotation = Geometry.Turn(180), Active = false });
        flaps = [.. carton.Children.Where(part => part.Name.StartsWith("Flap", StringComparison.Ordinal))
            .Select(part => new Flap(part, part.Rotation, part.Name is "Flap front" or "Flap back"))];
    }

    /// <summary>What is left in it; the last one is the next to go.</summary>
    public List<DeliveryItemType> items { get; } = [];
    public DeliveryItemType.ItemTypes itemType => data.itemType;
    public bool IsBoxEmpty => items.Count == 0;
    public bool HasRoom => items.Count < data.itemCount;
    public bool coverIsOpen { get; private set; }
    /// <summary>In somebody's hands, or on its way.</summary>
    public bool IsCarried => !collider.On;

    static SimulationPlayerComponents Player => SimulationSceneComponents.Instance!.playerComponents;
    static SimulationGameComponents Times => SimulationGameComponents.Instance!;

    public static new ProductBox Make(OrderItemData data)
    {
        var carton = Game.App.Assets.Model("carton").Make();
        (carton.Name, carton.Layer) = ($"Box of {data.itemName}", Layers.Interactable);
        Game.App.Look.Add(print);
        var picture = new Material(print.Name) { Picture = Game.App.Assets.Picture(data.picture), Numbers = noNumbers };
        foreach (var plate in carton.Children.Where(part => part.Name == "Label").ToArray())
            plate.Add(new Node("Picture")).Add(new MeshView(label, picture) { CastsShadow = false });
        var box = new ProductBox(data, carton);
        box.Fill();
        carton.Add(box);
        carton.Add(new TakeProductBox(box));
        return box;
    }

    static Mesh MakeLabel()
    {
        const float Half = 0.135f, Z = 0.007f;
        var mesh = new MeshBuilder("Box label");
        mesh.Face(new(Half, Half, Z), new(-Half, Half, Z), new(-Half, -Half, Z), new(Half, -Half, Z));
        return mesh.Build();
    }

    void Fill()
    {
        while (HasRoom)
        {
            var product = DeliveryItemType.Make(data);
            product.Position = PlaceInside(items.Count);
            items.Add(goods.Add(product).Get<DeliveryItemType>()!);
        }
    }

    Vector3 PlaceInside(int number)
    {
        var one = DeliveryItemType.SizeOf(itemType);
        var columns = Math.Clamp((int)(roomInside.X / one.X), 1, data.itemCount);
        var rows = (data.itemCount + columns - 1) / columns;
        // Packed tighter than they are deep, soft things give way.
        var step = new Vector2((roomInside.X - one.X) / Math.Max(1, columns - 1), MathF.Min(one.Z + 0.02f, (roomInside.Z - one.Z) / Math.Max(1, rows - 1)));
        return new((number % columns - (columns - 1) / 2f) * step.X, 0.015f, (number / columns - (rows - 1) / 2f) * step.Y);
    }

    // what is saved of it beside its place

    string ContentsKey => "SpecificSave" + id;

    protected override void Created()
    {
        if (App.Store.Get(ContentsKey, "").Split(';') is not [var count, var open])
            return;
        for (var left = int.Parse(count); items.Count > left;)
        {
            items[^1].Node.Destroy();
            items.RemoveAt(items.Count - 1);
        }
        coverIsOpen = open == "True";
        Fold(coverIsOpen ? 1 : 0);
    }

    void SaveSpecifics()
    {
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
        var turn = Geometry.Turn(Player.player.WorldRotation.Yaw());
        SetDown(SetDownSpot(Player.player, turn), turn, 2);
    }

    // hands

    public void TakenToPlayersHand()
    {
        Lift(Player.stackParent);
        Player.SetProductBoxInHand(this);
        App.Sounds.Play("boxPickUp", 0.8f);
        hop = Node.HopTo(stackPosition, stackTurn, SizeInHand, 0.1f, Times.gettingStackTimeInSeconds).Then(() =>
        {
            Player.HandItemArrived();
            SetCoverState(true);
        });
    }

    public void TakeToWorkersHand(Node stackParent)
    {
        Lift(stackParent);
        hop = Node.HopTo(default, Quaternion.Identity, 1, 0.5f, Times.gettingStackTimeInSeconds).Then(() => SetCoverState(true));
    }

    void Lift(Node hands)
    {
        collider.On = false;
        body?.Destroy();
        body = null;
        Node.PickUpTo(hands);
    }

    void FreeHands()
    {
        hop?.Stop();
        if (Player.playersCurrentProductBoxInHand == this)
            Player.SetProductBoxInHand(null);
    }

    /// <summary>Put down where the player looks when that is the floor before him; else it flies.</summary>
    public void PlayerThrowToFloor()
    {
        var eye = Player.playerCamera;
        var turn = Geometry.Turn(Player.player.WorldRotation.Yaw());
        if (App.Physics.Ray(new(eye.WorldPosition, eye.Forward), ArmsReach, out var hit, except: Player.player) && hit.Normal.Y > 0.7f && IsFree(hit.Point, turn))
        {
            SetDown(hit.Point, turn, 0.1f);
            return;
        }
        // At its true size and so much farther away, it looks as it did in the hands.
        var place = eye.ToWorld(stackPosition / SizeInHand);
        if (!IsFree(place, turn))
        {
            SetDown(SetDownSpot(Player.player, turn), turn, 0.3f);
            return;
        }
        FreeHands();
        Node.PickUpTo(Scene);
        (Node.Position, Node.Rotation, Node.Scale) = (place, turn, Vector3.One);
        Ground();
        body!.Velocity = eye.Forward * ThrowSpeed;
        App.Sounds.Play("whoosh", 0.5f);
        Vibrations.Light();
    }

    public void WorkerSetDown(Node worker)
    {
        var turn = Geometry.Turn(worker.WorldRotation.Yaw());
        SetDown(SetDownSpot(worker, turn), turn, 0.3f);
    }

    /// <summary>Changes places with a box that is being taken.</summary>
    public void PlaceInOtherBoxesPosition(Vector3 position, Quaternion turn) => SetDown(position, turn, 0.5f);

    void SetDown(Vector3 place, Quaternion turn, float height)
    {
        FreeHands();
        Node.PickUpTo(Scene);
        hop = Node.HopTo(place, turn, 1, height, Times.settingStackTimeInSeconds).Then(() =>
        {
            Ground();
            App.Sounds.Play("boxDrop", 0.6f, at: place);
        });
    }

    void Ground()
    {
        collider.On = true;
        Fall();
        SetCoverState(false);
    }

    void Fall() => body ??= Node.Add(new Body { Friction = 0.6f });

    bool IsFree(Vector3 place, Quaternion turn)
    {
        Span<Collider> found = new Collider[1];
        return App.Physics.InBox(place + new Vector3(0, size.Y / 2 + 0.03f, 0), size - new Vector3(0.04f), turn, found, except: Player.player) == 0;
    }

    Vector3 SetDownSpot(Node carrier, Quaternion turn)
    {
        const float Step = 0.25f; // no stairs
        var feet = carrier.WorldPosition;
        foreach (var offset in SetDownOffsets)
        {
            var spot = feet + Vector3.Transform(new(offset.X, 0, offset.Y), turn);
            if (App.Physics.Ray(new(spot + Vector3.UnitY, -Vector3.UnitY), 1.5f, out var floor, except: carrier))
                spot.Y = floor.Point.Y;
            if (MathF.Abs(spot.Y - feet.Y) <= Step && IsFree(spot, turn))
                return spot;
        }
        return feet;
    }

    /// <summary>Gone for good, with all that is in it.</summary>
    public void ThrowToTrash(Vector3 trashPosition)
    {
        UnSave();
        FreeHands();
        Node.PickUpTo(Scene);
        hop = Node.HopTo(trashPosition, Node.Rotation, 0.6f, 0.8f, Times.gettingStackTimeInSeconds).Then(Node.Destroy);
    }

    /// <summary>The next product leaves for a shelf. After the last one the box is of no more use.</summary>
    public DeliveryItemType ItemSend()
    {
        var item = items[^1];
        items.RemoveAt(items.Count - 1);
        if (!IsBoxEmpty)
        {
            SaveSpecifics();
            RefreshButtons();
            return item;
        }
        UnSave();
        FreeHands();
        hop = Node.HopTo(Node.Position - new Vector3(0, 0.5f, 0), Node.Rotation, 0.05f, 0, 0.3).Then(Node.Destroy);
        return item;
    }

    /// <summary>Back into the box with a piece from a shelf.</summary>
    public void TakeBack(DeliveryItemType item)
    {
        item.Node.PickUpTo(goods);
        item.Node.HopTo(PlaceInside(items.Count), Quaternion.Identity, 1, 0.35f, Times.settingStackTimeInSeconds);
        items.Add(item);
        SaveSpecifics();
        RefreshButtons();
        App.Sounds.Play("productPlaced", 0.7f);
    }

    void RefreshButtons()
    {
        if (Player.playersCurrentProductBoxInHand == this)
            SimulationSceneComponents.Instance!.boxButtons.CheckCoverImageForProductBox();
    }

    // flaps

    public void OpenCloseCover() => SetCoverState(!coverIsOpen);

    void SetCoverState(bool open)
    {
        if (coverIsOpen == open)
            return;
        coverIsOpen = open;
        SaveSpecifics();
        RefreshButtons();
        App.Sounds.Play(open ? "boxOpen" : "boxClose", 0.7f, at: Node.WorldPosition);
        var (from, to) = (coverFoldProgress, open ? 1 : 0);
        Node.Tween("cover", LidSeconds * MathF.Abs(to - from), t => Fold(Geometry.Lerp(from, to, t))).Ease(Ease.Linear);
    }

    /// <summary>From shut (0) to open (1): first the flaps on top, then those below them.</summary>
    void Fold(float progress)
    {
        coverFoldProgress = progress;
        foreach (var (hinge, shut, outer) in flaps)
            hinge.Rotation = shut * Geometry.Turn(0, LidAngle * Ease.SineInOut.At(Math.Clamp(2 * progress - (outer ? 0 : 1), 0, 1)));
        goods.Active = progress > 0;
    }
}
