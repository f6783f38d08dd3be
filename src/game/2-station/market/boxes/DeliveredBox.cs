using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// How a box is held. It is small and close to the camera, so that it never pokes into a shelf but still looks as large as it is.
/// </summary>
public sealed record HandPose(Vector3 Position, Quaternion Turn, float Size);

/// <summary>A delivered box of goods or furniture. It can be carried, put down and thrown, and stays where it was left.</summary>
public abstract class DeliveredBox : SaveableObject
{
    const float WaterLevel = -0.55f;
    const float ThrowSpeed = 10;
    const float HighestThrow = 8.6f; // degrees upwards, even if the player looks higher, so that no box lands on a roof
    const float LongestFall = 30; // seconds; a box that still moves then is stuck, for example under a new building
    const float ArmsReach = 3.4f; // metres from the eye to the floor where the box is put down

    /// <summary>
    /// Where the player puts a box down: to the right and ahead, in box lengths. The first free place is used. None is right at the feet,
    /// because the player stays there and wants to see the box.
    /// </summary>
    static readonly Vector2[] PlayersOffsets = [new(0, 1), new(1.1f, 0), new(-1.1f, 0), new(0, -1)];

    public readonly OrderItemData data;
    readonly BoxCollider collider;
    readonly Node shadow;
    Body? body;
    int savedMoves;
    float falling; // seconds since it last rested or was lifted

    /// <param name="node">The node of the box, at the middle of its bottom. It has a part called "Shadow".</param>
    protected DeliveredBox(OrderItemData data, Node node, Vector3 size)
    {
        this.data = data;
        node.Layer = Layers.Interactable;
        shadow = node.Part("Shadow");
        collider = node.Add(new BoxCollider(size) { Centre = new(0, size.Y / 2, 0) });
        node.Add(this);
        node.Add(new TakeBox(this));
        node.Add(new Presence(0.55f * size.X) { IsClutter = true });
    }

    public Vector3 Size => collider.Size;
    /// <summary>Pieces that are left in the box.</summary>
    public abstract int Count { get; }
    public bool coverIsOpen { get; protected set; }
    /// <summary>True in somebody's hands, and on the way into or out of them.</summary>
    public bool IsCarried => !collider.On;
    public bool IsResting => body is { IsResting: true };

    protected abstract HandPose InHand { get; }
    protected bool IsPlayers => The.Player.BoxInHand == this;

    protected override SaveLoad saveLoad => The.Station.boxSaveLoad;
    public override int IndexInList => data.number;

    /// <summary>Creates a full, closed box. Null for items that come without one, such as fuel.</summary>
    public static DeliveredBox? Make(OrderItemData data) =>
        data.furnitureType != null ? FurnitureBox.Make(data) :
        data.itemType != DeliveryItemType.ItemTypes.None ? ProductBox.Make(data) : null;

    public abstract void OpenCloseCover();

    /// <summary>Called when the box has arrived in somebody's hands.</summary>
    protected virtual void Arrived() { }

    /// <summary>Called when the box is put down. Boxes on the ground are always shut.</summary>
    protected abstract void Shut();

    protected override void Enabled()
    {
        ActiveSet<DeliveredBox>.Add(this);
        if (!IsCarried)
            Fall();
    }

    protected override void Disabled() => ActiveSet<DeliveredBox>.Remove(this);

    /// <summary>Saves where the box came to rest after it was delivered, dropped or pushed by another box.</summary>
    protected override void Update()
    {
        if (savedMoves == Node.Moves || IsCarried)
            return;
        falling = IsResting ? 0 : falling + Clock.Delta;
        if (Node.WorldPosition.Y < WaterLevel || falling > LongestFall || IsResting && IsLost())
            ReturnToPlayer();
        else if (IsResting)
        {
            savedMoves = Node.Moves;
            ReSave();
        }
    }

    /// <summary>True if the player can't get near the box and can't aim at it from a distance either, for example on a roof.</summary>
    bool IsLost()
    {
        const float Near = 2; // metres
        List<Vector3> way = [];
        return Node.WalkMap.Path(The.Player.Feet, Node.WorldPosition, SimulationPlayer.TightGait, way) == Route.Partial
            && Vector3.Distance(way[^1], Node.WorldPosition) > Near
            && IsBehindWall(Node.ToWorld(collider.Centre), way[^1] + Vector3.UnitY * SimulationPlayer.EyeHeight, Node);
    }

    /// <summary>Brings a box that is lost or fell into the harbour back to the player's feet.</summary>
    void ReturnToPlayer()
    {
        Lift(Scene);
        SetDownBeside(The.Player.player, PlayersOffsets, 2);
    }

    // Picking up

    public void TakenToPlayersHand()
    {
        Lift(The.Player.stackParent);
        The.Player.SetBoxInHand(this);
        Sounds.boxPickUp.Play();
        HopIntoHand(0.1f, The.Game.gettingStackTimeInSeconds).Then(() =>
        {
            Arrived();
            if (IsPlayers)
                The.Player.HandItemArrived();
        });
    }

    protected Tween HopIntoHand(float height, double seconds) => Node.HopTo(InHand.Position, InHand.Turn, InHand.Size, height, seconds);

    protected void Lift(Node hands)
    {
        collider.On = shadow.Active = false;
        body?.Destroy();
        body = null;
        falling = 0;
        Node.PickUpTo(hands);
    }

    // Putting down

    /// <summary>Puts the box down where the player looks, if that is free floor within reach. Otherwise throws it.</summary>
    public void PlayerThrowToFloor()
    {
        var (gaze, yaw) = (The.Player.rayController.Gaze, The.Player.player.WorldRotation.Yaw());
        var (turn, aim) = (Geometry.Turn(yaw), Geometry.Turn(yaw, MathF.Max(The.Player.controller.Pitch, -HighestThrow)));
        // In the hands, the box is small and close. At full size and farther away by the same factor, it looks the same. Only if the player
        // looks up, it starts lower than it was held. From high up, it could land on a roof.
        var start = gaze.From + Vector3.Transform(InHand.Position / InHand.Size, aim);
        Vibrations.Light();
        if (App.Physics.Ray(gaze, ArmsReach, out var hit, except: The.Player.player) && hit.Normal.Y > 0.7f && IsFree(hit.Point, turn))
            SetDown(hit.Point, turn, 0.1f);
        else if (!IsFree(start, turn) || IsBehindWall(start + collider.Centre, gaze.From, The.Player.player))
            LeaveBox();
        else
        {
            The.Player.SetBoxInHand(null);
            Node.PickUpTo(Scene);
            Node.HopTo(start, turn, 1, 0, 0).Finish();
            Ground();
            body!.Velocity = aim.Forward() * ThrowSpeed;
            Sounds.boxThrown.Play();
        }
    }

    /// <summary>Puts the box down at the player's feet.</summary>
    public void LeaveBox() => SetDownBeside(The.Player.player, PlayersOffsets, 0.3f);

    /// <summary>Puts the box where the player has just taken another one.</summary>
    public void PlaceInOtherBoxesPosition(Vector3 position, Quaternion turn) => SetDown(position, turn, 0.5f);

    protected void SetDownBeside(Node carrier, Vector2[] offsets, float height)
    {
        const float Step = 0.25f; // metres up or down, so that no box is put on stairs
        var (feet, turn) = (carrier.WorldPosition, Geometry.Turn(carrier.WorldRotation.Yaw()));
        foreach (var offset in offsets)
        {
            var spot = feet + Vector3.Transform(new Vector3(offset.X, 0, offset.Y) * Size.X, turn);
            if (App.Physics.Ray(new(spot + Vector3.UnitY, -Vector3.UnitY), 1.5f, out var floor, except: carrier))
                spot.Y = floor.Point.Y;
            if (MathF.Abs(spot.Y - feet.Y) <= Step && IsFree(spot, turn, carrier)
                && !IsBehindWall(spot + collider.Centre, feet + Vector3.UnitY, carrier))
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
        Shut();
        Node.HopTo(place, turn, 1, height, The.Game.settingStackTimeInSeconds).Then(() =>
        {
            Ground();
            Sounds.boxSetDown.Play(place);
        });
    }

    void FreeHands()
    {
        if (IsPlayers)
            The.Player.SetBoxInHand(null);
    }

    void Ground()
    {
        collider.On = shadow.Active = true;
        Fall();
        Shut();
    }

    void Fall() => body ??= Node.Add(new Body { Friction = 0.6f });

    protected bool IsFree(Vector3 place, Quaternion turn, Node? except = null) =>
        App.Physics.InBox(place + new Vector3(0, Size.Y / 2 + 0.03f, 0), Size - new Vector3(0.04f), turn,
            new Collider[1], except: except) == 0;

    bool IsBehindWall(Vector3 middle, Vector3 from, Node except)
    {
        var way = middle - from;
        return App.Physics.Ray(new(from, Vector3.Normalize(way)), way.Length(), out _, except: except);
    }

    /// <summary>Takes the box out of the hands and deletes it from the saved game.</summary>
    protected void Discard()
    {
        UnSave();
        FreeHands();
        On = false;
    }
}

/// <summary>Saves where the boxes are.</summary>
public sealed class BoxSaveLoad() : SaveLoad("Boxes")
{
    protected override SaveableObject? Make(int index) => Catalogue.Find(index) is { } data ? DeliveredBox.Make(data) : null;
}
