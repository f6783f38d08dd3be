using System.Numerics;
using Tollaven.Engine;
using Kind = Tollaven.NotificationManager.NotificationKind;

namespace Tollaven;

/// <summary>One board of a cabinet. It holds one kind of product at a time, in neat rows; empty, it takes any that the cabinet may hold.</summary>
public sealed class ShelfManager(Cabinet cabinet, int number, Vector3 room) : Component
{
    const float HopHeight = 0.35f;
    const float ArmsLength = 0.75f; // people stand so far before the front edge
    const float ToastSeconds = 2.5f;
    const float DeepestInSight = 0.27f; // farther behind the first product, the next board hides all
    const float DeepestFromAfar = 0.17f;
    const double DoorStaysOpen = 1.5; // after the last product

    // A whole shelf plays a little tune.
    static readonly string[] notes = ["productPlaced1", "productPlaced2", "productPlaced3", "productPlaced4"];

    RetailGrid grid;
    DeliveryItemType?[] slots = [];
    int filled;
    Delay? doorCloses;

    public readonly Cabinet cabinet = cabinet;
    /// <summary>What it holds; null while it is empty.</summary>
    public OrderItemData? data { get; private set; }
    public DeliveryItemType.ItemTypes itemType => data?.itemType ?? DeliveryItemType.ItemTypes.None;
    public ProdutPriceSettingEntry price = null!;

    public int Count => filled;
    public bool IsShelfFull => filled == slots.Length;

    // Landed pieces only; those in the air are nobody's yet.

    /// <summary>What stands on it, as people take it: from the front.</summary>
    public IEnumerable<DeliveryItemType> Items()
    {
        for (var slot = slots.Length - 1; slot >= 0; slot--)
        {
            if (slots[slot] is { currentShelf: not null } item)
                yield return item;
        }
    }

    protected override void Created()
    {
        if (ShelfItemsSaveLoad.GetSavedType(number, cabinet.id) is not { } saved)
            return;
        TakeType(saved);
        for (var slot = 0; slot < slots.Length; slot++)
        {
            if (!ShelfItemsSaveLoad.IsFilled(number, slot, cabinet.id))
                continue;
            var product = DeliveryItemType.Make(saved);
            product.Position = grid.Position(slot);
            Node.Add(product);
            Put(product.Get<DeliveryItemType>()!, slot);
            slots[slot]!.currentShelf = this;
        }
        ShowFront();
        if (filled == 0)
            Clear();
    }

    public bool IsProductPlaceable(DeliveryItemType.ItemTypes type) => data == null || itemType == type && !IsShelfFull;

    /// <summary>The player puts the product in his hand here, as near as possible to where he looks.</summary>
    public void TakeItem(Vector3 placementTarget)
    {
        var player = SimulationSceneComponents.Instance!.playerComponents;
        if (player is not { playersHandItem: { } item, playersCurrentProductBoxInHand: { } box })
            return;
        if (!box.coverIsOpen)
            Refuse("Open the box before stocking products.", Kind.Warning);
        else if (!cabinet.orderItemDatasForShelves.Contains(item.data))
            Refuse("This product cannot be stocked in this cabinet.");
        else if (data != null && data != item.data)
            Refuse("This shelf holds a different product. Use an empty shelf.");
        else if (data != null && IsShelfFull)
        {
            cabinet.cabinetDoorOpener?.CloseIfOpen(1);
            Refuse("This shelf is full. Make room for more products.");
        }
        else
        {
            var wasLast = box.items.Count == 1;
            PlaceFrom(box, placementTarget);
            if (wasLast)
                ProductSettings.Instance?.RequestFirstStockPrice(item.data, price);
            Vibrations.Soft();
        }
    }

    static void Refuse(string why, Kind kind = Kind.Error) =>
        SimulationGameComponents.Instance!.notificationManager.OpenNotification(why, ToastSeconds, kind);

    /// <summary>A worker puts the next product out of his open box here. False when it can't be.</summary>
    public bool TryTakeItemFromWorker(ProductBox? productBox)
    {
        if (productBox is not { IsDestroyed: false, coverIsOpen: true, IsBoxEmpty: false } || !IsLive
            || !cabinet.orderItemDatasForShelves.Contains(productBox.data) || !IsProductPlaceable(productBox.itemType))
            return false;
        PlaceFrom(productBox, null);
        return true;
    }

    void PlaceFrom(ProductBox box, Vector3? target)
    {
        if (data == null)
            TakeType(box.data);
        var slot = ClosestEmptySlot(target);
        // Out of the box and onto the shelf in one write: neither lost nor there twice, whenever the power fails.
        using var _ = StationPreferenceBatch.BeginDeferred();
        var item = box.ItemSend();
        Put(item, slot);
        ShelfItemsSaveLoad.SaveItem(data!, number, slot, cabinet.id);
        StationPreferenceBatch.SaveSoon();

        OpenDoor(grid.Position(slot));
        item.Node.PickUpTo(Node);
        item.Node.HopTo(grid.Position(slot), Quaternion.Identity, 1, HopHeight, SimulationGameComponents.Instance!.settingStackTimeInSeconds)
            .Then(() => Landed(item, slot));
    }

    void OpenDoor(Vector3 place)
    {
        if (cabinet.cabinetDoorOpener is not { } door)
            return;
        door.OpenIfClose(0.3f, Node.ToWorld(place));
        (doorCloses ??= new(Node)).Set(DoorStaysOpen, () => door.CloseIfOpen(0.5f));
    }

    void Landed(DeliveryItemType item, int slot)
    {
        item.currentShelf = this;
        ShowFront();
        App.Sounds.Play(notes[slot % notes.Length], 0.7f, at: item.Node.WorldPosition);
        StationTaskProgress.Record(GameTaskTypes.TaskType.RestockShelf, 1);
    }

    /// <summary>The free place nearest to a point, of those in the row to be filled next.</summary>
    int ClosestEmptySlot(Vector3? target)
    {
        var best = Array.IndexOf(slots, null);
        if (target is not { } point)
            return best;
        var x = Node.ToLocal(point).X;
        var rowEnds = (best / grid.Columns + 1) * grid.Columns;
        for (var slot = best + 1; slot < rowEnds; slot++)
        {
            if (slots[slot] == null && MathF.Abs(grid.Position(slot).X - x) < MathF.Abs(grid.Position(best).X - x))
                best = slot;
        }
        return best;
    }

    void TakeType(OrderItemData product)
    {
        data = product;
        grid = new(room, DeliveryItemType.SizeOf(product.itemType));
        slots = new DeliveryItemType?[grid.Count];
        price.Open(product);
    }

    void Put(DeliveryItemType item, int slot)
    {
        slots[slot] = item;
        filled++;
    }

    /// <summary>Takes a product off the shelf; the caller carries it away.</summary>
    public void GetItem(DeliveryItemType item)
    {
        var slot = Array.IndexOf(slots, item);
        if (slot < 0)
            return;
        slots[slot] = null;
        filled--;
        item.currentShelf = null;
        item.Show();
        ShelfItemsSaveLoad.DeleteItem(number, slot, cabinet.id);
        if (filled == 0)
            Clear();
        ShowFront();
    }

    /// <summary>Changed his mind: the first piece that no shopper has chosen goes back into the player's box.</summary>
    public bool TryGiveBack(ProductBox box)
    {
        if (data != box.data || Items().FirstOrDefault(item => !item.isHaveCustomer) is not { } item)
            return false;
        OpenDoor(item.Node.Position);
        using var _ = StationPreferenceBatch.BeginDeferred();
        GetItem(item);
        box.TakeBack(item);
        return true;
    }

    void Clear()
    {
        ShelfItemsSaveLoad.DeleteShelfType(number, cabinet.id);
        data = null;
        slots = [];
        price.Close();
    }

    /// <summary>Draws what can be seen from before the shelf.</summary>
    public void ShowFront()
    {
        var deepest = cabinet.IsNearEye ? DeepestInSight : DeepestFromAfar;
        for (var column = 0; column < Math.Min(grid.Columns, slots.Length); column++)
        {
            var before = 0;
            for (var slot = slots.Length - grid.Columns + column; slot >= 0; slot -= grid.Columns)
            {
                if (slots[slot] is not { currentShelf: not null } item)
                    continue;
                item.Show(whole: before * grid.Depth < deepest, front: before == 0);
                before++;
            }
        }
    }

    public float DistanceToProductArea(Vector3 point)
    {
        var local = Node.ToLocal(point);
        return Vector3.Distance(local, Vector3.Clamp(local, Room.Least, Room.Most));
    }

    /// <summary>How far before the eye this ray looks in above the board.</summary>
    public float? SeenAt(Ray ray)
    {
        var from = Node.ToLocal(ray.From);
        return Room.Entry(new(from, Node.ToLocal(ray.At(1)) - from));
    }

    Box Room => new(new(-room.X / 2, 0, -room.Z / 2), new(room.X / 2, room.Y, room.Z / 2));

    /// <summary>Where a shopper stands to take it.</summary>
    public Vector3 GetCustomerStandingPosition(DeliveryItemType product) => GetStandingPosition(product.Node.Position.X);
    /// <summary>From −0.5, the left end of the shelf as people see it, to 0.5.</summary>
    public Vector3 GetWorkerStandingPosition(float widthOffset) => GetStandingPosition(-room.X * widthOffset);

    Vector3 GetStandingPosition(float across) =>
        Node.ToWorld(new(across, 0, room.Z / 2 + ArmsLength)) with { Y = cabinet.Node.WorldPosition.Y };
}
