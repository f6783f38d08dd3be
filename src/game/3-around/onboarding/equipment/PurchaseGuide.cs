using System.Numerics;
using Tollaven.Engine;
using static Tollaven.Furnitures;

namespace Tollaven;

/// <summary>
/// Guides the player from the shop's button until the new piece is placed. It remembers nothing about the purchase: the order, the crate or
/// the piece in the player's hands shows how far it is.
/// </summary>
public sealed class PurchaseGuide
{
    const float StoragePlacementHintRadius = 3; // metres
    const float UnpacksFreezerWithin = 5; // metres from its spot
    const float MarkerHeight = 0.6f;

    readonly Equipment piece;
    readonly Predicate<FurnitureBox> matches;
    readonly CrateFocus crateFocus = new();
    Furniture? sample;
    Vector3? freeSpot;

    public PurchaseGuide(Equipment piece)
    {
        this.piece = piece;
        // Leaves out cabinets at the harbour, which are meant for the boat market.
        matches = box => box.data == piece.Data
            && !(StationCapacity.IsStoreType(piece.Type) && HarbourMarket.Serves(box.Node.WorldPosition));
    }

    static ObjectPlacer Placer => The.Station.objectPlacer;

    /// <summary>
    /// The piece's crate, on the ground or in the player's hands. Null before the delivery and after the piece is placed.
    /// </summary>
    FurnitureBox? Crate => Holding ? The.Player.playersCurrentFurnitureBoxInHand : ActiveSet<FurnitureBox>.First(matches);
    bool IsOrdered => The.Orders.orderManager.PendingCount(piece.Type) > 0;

    public bool Holding => The.Player.playersCurrentFurnitureBoxInHand is { } box && matches(box);
    public bool IsInCart => The.Orders.orderCartManager.CountOf(piece.Type) > 0;
    public bool IsUnderWay => IsOrdered || Crate != null;
    public bool AwaitsDelivery => IsOrdered && Crate == null;

    /// <summary>True if the piece is already bought, or if the player can buy it and still afford to restock.</summary>
    public bool CanBegin => IsUnderWay || CanBuy(RestockReserve());

    /// <summary>True if the player has the level, the money and the room for this piece.</summary>
    /// <param name="reserve">Money that must be left afterwards.</param>
    public bool CanBuy(float reserve = 0) => The.Stars.level >= piece.Data.levelToOrder
        && The.Cash.CanPay(piece.Data.BoxPrice + reserve) && (IsInCart || !StationCapacity.IsFull(piece.Data));

    float RestockReserve()
    {
        var basics = FirstDay.fuel.BoxPrice + FirstDay.chips.BoxPrice + FirstDay.drink.BoxPrice;
        if (piece.Type != FurnitureTypes.Shelf4)
            return basics;
        float? frozen = null;
        foreach (var item in Catalogue.Items)
        {
            if (item.aisle == Aisles.Frozen && item.levelToOrder <= The.Stars.level)
                frozen = MathF.Min(frozen ?? item.BoxPrice, item.BoxPrice);
        }
        return basics + (frozen ?? 0);
    }

    /// <summary>Shows the guidance for one frame.</summary>
    /// <param name="destination">Where the piece should go. If that spot is taken, the nearest free one is shown.</param>
    public void Guide(Vector3 destination)
    {
        var crate = Crate;
        freeSpot = Holding ? freeSpot ?? FreeSpotNear(destination) : null;
        if (The.Orders.orderComputerUI.isOpen)
            GuideOnTablet(crate);
        else if (freeSpot is { } spot)
        {
            var marker = The.Guidance.Marker(spot + Vector3.UnitY * MarkerHeight);
            if (Placer.currentObject != null)
                GuidePlacing(marker);
            else
                GuideUnpacking(marker);
        }
        else if (Placer.currentObject != null)
            return; // the player is placing another piece
        else if (crate != null)
            GuideToCrate(crate);
        else if (IsOrdered)
            GuideWaiting();
        else
        {
            // When players can afford a second tank, the first one is often no longer full.
            var title = piece.Type == FurnitureTypes.FuelStorage && !The.Fuel.IsCapacityFull ? "YOUR FUEL STORAGE" : piece.Buy.Title;
            The.Guidance.UI(The.Hud.shop, title, piece.Buy.Body);
        }
    }

    Vector3 FreeSpotNear(Vector3 wanted) => PlacementArea.For(piece.Type).SelectMany(area => area.FreeSpots(sample ??= Make(piece.Type)))
        .Select(spot => spot.Place).DefaultIfEmpty(wanted).MinBy(place => Geometry.FlatDistance(place, wanted));

    void GuideOnTablet(FurnitureBox? crate)
    {
        var (tablet, missing) = (The.Orders.orderComputerUI, The.Orders.orderCartManager.OnboardingMissingFunds);
        if (crate != null)
        {
            The.Guidance.CloseTablet("RETURN TO YOUR STATION", "Your order is placed. Close the market to follow your delivery.");
        }
        else if (IsOrdered || tablet.OnboardingTablet.HarbourMode)
            return;
        else if (piece.Type == FurnitureTypes.Shelf2 && IsInCart && missing > 0)
        {
            The.Guidance.UI(tablet.OnboardingTablet.Cart.OnboardingBuyButton, "YOUR SHELF IS IN THE CART", The.Guidance.Fill(
                "You need {0} more to pay for this cart. You can serve customers and return; your shelf stays in the cart.", missing));
        }
        else
            OrderGuide.To(piece.Data, piece.Tab, piece.Add, piece.Pay);
    }

    void GuideWaiting()
    {
        if (The.Orders.orderManager.nearestOrder?.data == piece.Data && The.Orders.orderDeliveryCanvas.AffordableButton is { } button)
            The.Guidance.WaitingUI(button, "SPEED UP YOUR DELIVERY", piece.Hurry);
        else
            The.Guidance.Guide("YOUR DELIVERY IS ARRIVING", piece.Await);
    }

    void GuideToCrate(FurnitureBox crate)
    {
        if (The.Guidance.FreeHands())
            return;
        crateFocus.Watch(crate);
        if (The.Guidance.IsAtHand(crate.Node))
            The.Guidance.World(crate.Node, piece.PickUp, "Tap the hand button to pick up the delivery box.");
        else
            The.Guidance.World(crate.Node, piece.Find, piece.Arrived);
    }

    void GuideUnpacking(Node marker)
    {
        if (piece.Type == FurnitureTypes.Shelf4
            && Geometry.FlatDistance(marker.WorldPosition, The.Player.Feet) > UnpacksFreezerWithin)
        {
            The.Guidance.World(marker, "TAKE YOUR FREEZER TO THE MARKET",
                "Carry the ice cream freezer box into your market. Follow the marker to the market area.");
            return;
        }
        The.Guidance.UI(The.Station.boxButtons.coverButton, piece.Unpack, piece.HowToUnpack);
        if (piece.Type is not (FurnitureTypes.GusPump or FurnitureTypes.Shelf2))
            The.Guidance.Point(marker);
    }

    /// <summary>Accepts any valid position, not only the marked one.</summary>
    void GuidePlacing(Node marker)
    {
        if (Placer.ReadyToPlace)
        {
            The.Guidance.UI(Placer.PlaceButton, piece.Install ?? piece.Move.Title, piece.Install == null ? piece.Move.Body
                : "The position is green and ready. Tap the place button to finish installing it.");
            The.Guidance.Point(marker);
            return;
        }
        var isTankNear = piece.Type == FurnitureTypes.FuelStorage
            && Geometry.FlatDistance(Placer.HeldAt, marker.WorldPosition) <= StoragePlacementHintRadius;
        The.Guidance.World(marker, piece.Move.Title, !isTankNear ? piece.Move.Body : "Leave room beside your first tank. "
            + "Move or rotate the tank until its entire footprint is inside the storage area and turns green.", allowPlacementFocus: true);
    }
}
