using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// One board of a cabinet. It holds one kind of product at a time, in neat rows; empty, it takes any that the cabinet may hold.
/// </summary>
public sealed class ShelfManager(Cabinet cabinet, int number, Vector3 room) : Component
{
    const float HopHeight = 0.35f;
    const double SlideTime = 0.14, BounceTime = 0.22;
    const float ArmsLength = 0.75f; // people stand so far before the front edge
    const float ToastSeconds = 2.5f;

    // A box plays a little tune that climbs to its last product. Half tones, by how many are left.
    static readonly int[] tune = [12, 9, 7, 4, 7, 4, 2, 0, 2, 0, -3, -5];

    RetailGrid grid;
    DeliveryItemType?[] slots = [];
    int filled;

    public readonly Cabinet cabinet = cabinet;
    /// <summary>What it holds; null while it is empty.</summary>
    public OrderItemData? data { get; private set; }
    DeliveryItemType.ItemTypes itemType => data?.itemType ?? DeliveryItemType.ItemTypes.None;
    public ProdutPriceSettingEntry price = null!;

    public int Count => filled;
    public bool HasRoomFor(int more) => data == null || filled + more <= slots.Length;
    bool IsShelfFull => filled == slots.Length;

    /// <summary>Something stands on it that no shopper has chosen yet.</summary>
    public bool IsHaveItem => Array.Exists(slots, item => item is { currentShelf: not null, isHaveCustomer: false });

    /// <summary>What stands on it, as people take it: from the front. What is still in the air is nobody's yet.</summary>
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
            if (ShelfItemsSaveLoad.IsFilled(number, slot, cabinet.id))
                Stand(saved, slot);
        }
        if (filled == 0)
            Clear();
    }

    void Stand(OrderItemData kind, int slot)
    {
        var product = DeliveryItemType.Make(kind);
        product.Position = grid.Position(slot);
        Node.Add(product);
        Put(product.Get<DeliveryItemType>()!, slot);
        slots[slot]!.currentShelf = this;
        Rest(slots[slot]!);
    }

    /// <summary>One more stands here at once, such as a piece that was never paid for. The board must be able to take it.</summary>
    public void PutBack(OrderItemData product)
    {
        if (data == null)
            TakeType(product);
        var slot = ClosestEmptySlot(grid, null);
        Stand(product, slot);
        ShelfItemsSaveLoad.SaveItem(product, number, slot, cabinet.id);
    }

    public bool IsProductPlaceable(DeliveryItemType.ItemTypes type) => data == null || itemType == type && !IsShelfFull;
    public bool CanTake(OrderItemData product) =>
        cabinet.orderItemDatasForShelves.Contains(product) && IsProductPlaceable(product.itemType);

    /// <summary>Where in the world one more would stand; null when it can't.</summary>
    public Vector3? NextPlace(OrderItemData product, Vector3 target)
    {
        if (!CanTake(product))
            return null;
        var rows = GridFor(product);
        return Node.ToWorld(rows.Position(ClosestEmptySlot(rows, target)));
    }

    /// <summary>The player puts the product in his hand here, as near as possible to where he looks.</summary>
    public void TakeItem(Vector3 placementTarget)
    {
        var player = The.Player;
        if (player is not { playersHandItem: { } item, playersCurrentProductBoxInHand: { } box })
            return;
        if (!box.coverIsOpen)
            Refuse("Open the box before stocking products.", NotificationKind.Warning);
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
            var flight = PlaceFrom(box, placementTarget);
            if (box.IsBoxEmpty)
                flight.Then(() => Finished(item));
            Vibrations.Soft();
        }
    }

    // Whoever holds on is told once.
    static void Refuse(string why, NotificationKind kind = NotificationKind.Error)
    {
        if (The.Toasts.Shown != why)
            The.Toasts.OpenNotification(why, ToastSeconds, kind);
    }

    /// <summary>A product that the player put here has landed.</summary>
    void Finished(DeliveryItemType item)
    {
        Sparkle.At(Scene, Node.ToWorld(new(0, -0.15f, room.Z / 2 + 0.3f)));
        The.Prices.RequestFirstStockPrice(item.data, price);
    }

    /// <summary>A worker puts the next product out of his open box here. False when it can't be.</summary>
    public bool TryTakeItemFromWorker(ProductBox? productBox)
    {
        if (productBox is not { IsDestroyed: false, coverIsOpen: true, IsBoxEmpty: false } || !IsLive || !CanTake(productBox.data))
            return false;
        PlaceFrom(productBox, null);
        return true;
    }

    Tween PlaceFrom(ProductBox box, Vector3? target)
    {
        if (data == null)
            TakeType(box.data);
        var slot = ClosestEmptySlot(grid, target);
        // Out of the box and onto the shelf in one write: neither lost nor there twice, whenever the power fails.
        using var _ = StationPreferenceBatch.BeginDeferred();
        var item = box.ItemSend();
        Put(item, slot);
        ShelfItemsSaveLoad.SaveItem(box.data, number, slot, cabinet.id);
        Deeds.Tell(new ShelfRestocked());
        if (box.IsBoxEmpty)
            Deeds.Tell(new BoxStocked(box.data));

        var note = tune[box.items.Count % tune.Length];
        item.Node.PickUpTo(Node);
        return Fly(item.Node, grid.Position(slot)).Then(() => Landed(item, note));
    }

    /// <summary>In an arc to the board's edge, and from there straight in: through neither the board above nor a door's glass.</summary>
    Tween Fly(Node product, Vector3 place)
    {
        var edge = place with { Z = room.Z / 2 + grid.Depth / 2 };
        if (cabinet.cabinetDoorOpener is { } door)
            edge = Node.ToLocal(door.LetIn(Node.ToWorld(edge)));
        var corner = edge with { Z = place.Z };
        var hop = The.Game.settingStackTimeInSeconds;
        var arc = product.Arc(edge, Quaternion.Identity, 1, Vector3.UnitY * HopHeight);
        return product.Tween(Hop.Property, hop + SlideTime, t =>
        {
            var seconds = t * (hop + SlideTime);
            arc(MathF.Min((float)(seconds / hop), 1));
            if (seconds <= hop)
                return;
            var slid = (float)((seconds - hop) / SlideTime);
            product.Position = Vector3.Lerp(Vector3.Lerp(edge, corner, slid), Vector3.Lerp(corner, place, slid), slid);
        }).Ease(Ease.Linear);
    }

    void Landed(DeliveryItemType item, int note)
    {
        item.currentShelf = this;
        Sounds.productOnShelf.Play(item.Node.WorldPosition, pitch: MathF.Pow(2, note / 12f));
        item.Node.Tween(Hop.Property, BounceTime, t =>
        {
            var squash = 0.22f * MathF.Sin(t * MathF.Tau) * (1 - t);
            item.Node.Scale = new(1 + squash / 2, 1 - squash, 1 + squash / 2);
        }).Ease(Ease.Linear).Then(() => Rest(item));
    }

    void Rest(DeliveryItemType item)
    {
        item.isResting = item.currentShelf == this; // a quick shopper may have it by now
        cabinet.goods.Changed();
    }

    /// <summary>The free place nearest to a point, of those in the row to be filled next.</summary>
    int ClosestEmptySlot(RetailGrid rows, Vector3? target)
    {
        var best = data == null ? 0 : Array.IndexOf(slots, null);
        if (target is not { } point)
            return best;
        var x = Node.ToLocal(point).X;
        var rowEnds = (best / rows.Columns + 1) * rows.Columns;
        for (var slot = best + 1; slot < rowEnds; slot++)
        {
            if ((data == null || slots[slot] == null) && MathF.Abs(rows.Position(slot).X - x) < MathF.Abs(rows.Position(best).X - x))
                best = slot;
        }
        return best;
    }

    RetailGrid GridFor(OrderItemData product) => new(room, DeliveryItemType.SizeOf(product.itemType));

    void TakeType(OrderItemData product)
    {
        data = product;
        grid = GridFor(product);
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
        item.isResting = false;
        item.DrawsItself = true;
        cabinet.goods.Changed();
        ShelfItemsSaveLoad.DeleteItem(number, slot, cabinet.id);
        if (filled == 0)
            Clear();
    }

    public void UnSave()
    {
        for (var slot = 0; slot < slots.Length; slot++)
            ShelfItemsSaveLoad.DeleteItem(number, slot, cabinet.id);
        ShelfItemsSaveLoad.DeleteShelfType(number, cabinet.id);
    }

    void Clear()
    {
        ShelfItemsSaveLoad.DeleteShelfType(number, cabinet.id);
        data = null;
        slots = [];
        price.Close();
    }

    /// <summary>The back row first, each piece with the depth that those before it in its column take up.</summary>
    public IEnumerable<(DeliveryItemType Item, float Depth)> RestingFromBehind()
    {
        for (var slot = 0; slot < slots.Length; slot++)
        {
            if (slots[slot] is not { isResting: true } item)
                continue;
            var before = 0;
            for (var other = slot + grid.Columns; other < slots.Length; other += grid.Columns)
                before += slots[other] is { isResting: true } ? 1 : 0;
            yield return (item, before * grid.Depth);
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
