using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A box of one product. It opens in the hands, and its products go onto shelves.</summary>
public sealed class ProductBox : DeliveredBox
{
    static readonly HandPose inHand = new(new(0, -0.195f, 0.44f), Geometry.Turn(0, -10), 0.155f);
    /// <summary>Where a worker puts a box down: to the right and ahead, in box lengths. The first free place is used.</summary>
    static readonly Vector2[] SetDownOffsets = [new(0, -0.15f), new(0.95f, 0), new(-0.95f, 0), new(0, -0.9f)];

    const int HighestPile = 4;

    readonly Carton carton;

    ProductBox(OrderItemData data, Carton carton) : base(data, carton, Carton.Size) => this.carton = carton;

    /// <summary>The products that are left. The last one in the list is taken out first.</summary>
    public List<DeliveryItemType> items { get; } = [];
    public bool IsBoxEmpty => items.Count == 0;
    public override int Count => items.Count;

    protected override HandPose InHand => inHand;
    string ContentsKey => "SpecificSave" + id;

    public static new ProductBox Make(OrderItemData data) => new(data, new(data));

    /// <summary>
    /// Loads how many items are left. The box always starts shut, even if it was saved open: after a restart it is on the
    /// ground, where all boxes are shut.
    /// </summary>
    protected override void Created()
    {
        var left = data.itemCount;
        if (App.Store.Get(ContentsKey, "").Split(';') is [var count, _] && byte.TryParse(count, out var saved))
            left = Math.Min(left, saved);
        items.AddRange(carton.Pack(data, left));
        carton.ApplyFlapFoldProgress(0);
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
        base.Enabled();
        ActiveSet<ProductBox>.Add(this);
    }

    protected override void Disabled()
    {
        base.Disabled();
        ActiveSet<ProductBox>.Remove(this);
    }

    public void TakeToWorkersHand(Node stackParent)
    {
        Lift(stackParent);
        Node.HopTo(default, Quaternion.Identity, 1, 0.5f, The.Game.gettingStackTimeInSeconds).Then(Arrived);
    }

    public void WorkerSetDown(Node worker) => SetDownBeside(worker, SetDownOffsets, 0.3f);

    /// <summary>
    /// Puts the box back where a worker found it, or on top of whatever is there now. A box that had tipped over is put upright.
    /// </summary>
    public void WorkerPutBack(Node worker, Vector3 place, Quaternion turn)
    {
        if (turn.Up() is { Y: < 0.7f } up)
        {
            place += (up - Vector3.UnitY) * (Size.Y / 2); // its middle stays where it was
            turn = Geometry.Turn(turn.Yaw());
        }
        for (var layer = 0; layer < HighestPile; layer++, place.Y += Size.Y)
        {
            if (IsFree(place, turn))
            {
                PlaceInOtherBoxesPosition(place, turn);
                return;
            }
        }
        WorkerSetDown(worker);
    }

    protected override void Arrived()
    {
        if (IsBoxEmpty)
            TossAway();
        else
            SetCoverState(true);
    }

    public override void OpenCloseCover()
    {
        SetCoverState(!coverIsOpen);
        if (IsPlayers)
            Vibrations.Light();
    }

    protected override void Shut() => SetCoverState(false);

    void SetCoverState(bool open)
    {
        if (coverIsOpen == open)
            return;
        coverIsOpen = open;
        SaveSpecifics();
        (open ? Sounds.boxOpen : Sounds.boxClose).Play(Node.WorldPosition);
        carton.Fold(open);
    }

    /// <summary>Takes the next product out of the box. After the last one, the empty box is thrown away.</summary>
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
            HopIntoHand(-0.005f, 0.16); // the box dips a little each time
        return item;
    }

    /// <summary>Throws the box into the bin, with everything in it.</summary>
    public void ThrowToTrash(Vector3 trashPosition)
    {
        Discard();
        StationPreferenceBatch.Save();
        SetCoverState(false);
        Node.PickUpTo(Scene);
        Node.HopTo(trashPosition, Node.Rotation, 0.6f, 1, The.Game.gettingStackTimeInSeconds).Then(Node.Destroy);
    }

    /// <summary>Throws the empty box over the carrier's shoulder, where it disappears.</summary>
    void TossAway()
    {
        Discard();
        var size = Node.Scale.X;
        Sounds.boxTossedAway.Play(Node.WorldPosition);
        Node.HopTo(Node.Position + new Vector3(-2.2f, -0.9f, -0.4f) * size, Geometry.Turn(-50, -30, 140), size * 0.4f, size * 0.6f, 0.45)
            .Wait(0.2).Then(Node.Destroy);
    }
}
