using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// One board of a cabinet. It holds rows of a single product. An empty board accepts any product that the cabinet can hold.
/// </summary>
public sealed class ShelfManager(Cabinet cabinet, int number, Vector3 room) : Component
{
    const float HopHeight = 0.35f;
    const double SlideTime = 0.14, BounceTime = 0.22;
    const float ArmsLength = 0.75f; // metres between the front edge and the people in front of it
    const float ToastSeconds = 2.5f;

    // Each product from a box plays a note of a little tune, which rises to the last product. In semitones, by the number of products left.
    static readonly int[] tune = [12, 9, 7, 4, 7, 4, 2, 0, 2, 0, -3, -5];

    RetailGrid grid;
    DeliveryItemType?[] slots = [];
    int filled;

    public readonly Cabinet cabinet = cabinet;
    /// <summary>The product on this board. Null if it is empty.</summary>
    public OrderItemData? data { get; private set; }
    DeliveryItemType.ItemTypes itemType => data?.itemType ?? DeliveryItemType.ItemTypes.None;
    public ProdutPriceSettingEntry price = null!;

    public int Count => filled;
    public bool HasRoomFor(int more) => data == null || filled + more <= slots.Length;
    bool IsShelfFull => filled == slots.Length;

    /// <summary>True if an item is left that no shopper has reserved.</summary>
    public bool IsHaveItem => Array.Exists(slots, item => item is { currentShelf: not null, isHaveCustomer: false });

    /// <summary>
    /// The products in the order in which people take them, from the front. Products that are still in the air are left out.
    /// </summary>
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
        SetProduct(saved);
        for (var slot = 0; slot < slots.Length; slot++)
        {
            if (ShelfItemsSaveLoad.IsFilled(number, slot, cabinet.id))
                AddAtRest(saved, slot);
        }
        if (filled == 0)
            Clear();
    }

    void AddAtRest(OrderItemData kind, int slot)
    {
        var product = DeliveryItemType.Make(kind);
        product.Position = grid.Position(slot);
        Node.Add(product);
        Put(product.Get<DeliveryItemType>()!, slot);
        slots[slot]!.currentShelf = this;
        Rest(slots[slot]!);
    }

    /// <summary>Adds a product at once, for example one that a customer never paid for. The board must have room for it.</summary>
    public void PutBack(OrderItemData product)
    {
        if (data == null)
            SetProduct(product);
        var slot = ClosestEmptySlot(grid, null);
        AddAtRest(product, slot);
        ShelfItemsSaveLoad.SaveItem(product, number, slot, cabinet.id);
    }

    public bool IsProductPlaceable(DeliveryItemType.ItemTypes type) => data == null || itemType == type && !IsShelfFull;
    public bool CanTake(OrderItemData product) =>
        cabinet.orderItemDatasForShelves.Contains(product) && IsProductPlaceable(product.itemType);

    /// <summary>World position at which the next product would be placed. Null if this board can't take it.</summary>
    public Vector3? NextPlace(OrderItemData product, Vector3 target)
    {
        if (!CanTake(product))
            return null;
        var rows = GridFor(product);
        return Node.ToWorld(rows.Position(ClosestEmptySlot(rows, target)));
    }

    /// <summary>Takes the next product from the player's box and puts it as close as possible to where they look.</summary>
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
                flight.Then(() => BoxFinished(item));
            Vibrations.Soft();
        }
    }

    // Players who hold the button see the message only once.
    static void Refuse(string why, NotificationKind kind = NotificationKind.Error)
    {
        if (The.Toasts.Shown != why)
            The.Toasts.OpenNotification(why, ToastSeconds, kind);
    }

    /// <summary>Called when the last product of the player's box has landed.</summary>
    void BoxFinished(DeliveryItemType item)
    {
        Sparkle.At(Scene, Node.ToWorld(new(0, -0.15f, room.Z / 2 + 0.3f)));
        The.Prices.RequestFirstStockPrice(item.data, price);
    }

    /// <summary>Takes the next product from a worker's open box. Returns false if that isn't possible.</summary>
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
            SetProduct(box.data);
        var slot = ClosestEmptySlot(grid, target);
        // The product leaves the box and gets its place in a single write, so that a power cut can neither lose nor duplicate it.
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

    /// <summary>
    /// Moves the product in an arc to the board's edge and then straight in. This way, it doesn't pass through the board above or a door's
    /// glass.
    /// </summary>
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
        item.isResting = item.currentShelf == this; // a quick shopper may already have taken it
        cabinet.goods.Changed();
    }

    /// <summary>The free slot nearest to the target, within the row that is filled next.</summary>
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

    void SetProduct(OrderItemData product)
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

    /// <summary>Takes a product off the shelf. The caller has to move its node away.</summary>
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

    /// <summary>
    /// All resting products, the back row first. The depth is the space in metres that the products in front of each one take up.
    /// </summary>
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

    /// <summary>Distance at which a ray enters the space above the board. Null if it misses.</summary>
    public float? SeenAt(Ray ray)
    {
        var from = Node.ToLocal(ray.From);
        return Room.Entry(new(from, Node.ToLocal(ray.At(1)) - from));
    }

    Box Room => new(new(-room.X / 2, 0, -room.Z / 2), new(room.X / 2, room.Y, room.Z / 2));

    public Vector3 GetCustomerStandingPosition(DeliveryItemType product) => GetStandingPosition(product.Node.Position.X);
    /// <summary>The offset goes from −0.5, the left end when seen from the front, to 0.5.</summary>
    public Vector3 GetWorkerStandingPosition(float widthOffset) => GetStandingPosition(-room.X * widthOffset);

    Vector3 GetStandingPosition(float across) =>
        Node.ToWorld(new(across, 0, room.Z / 2 + ArmsLength)) with { Y = cabinet.Node.WorldPosition.Y };
}
