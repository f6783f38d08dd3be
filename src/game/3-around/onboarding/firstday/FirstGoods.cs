using System.Numerics;
using Tollaven.Engine;
using static Tollaven.FirstDay;

namespace Tollaven;

/// <summary>The first chips and drinks: the player picks up their box, fills a shelf and sets the price.</summary>
sealed class FirstGoods(Spot starterBoxPoint, FirstOrders orders) : FirstDayPart
{
    const string StarterKey = "StarterPlacement.v2";
    const double BeforePrice = 0.7; // seconds to look at the full shelf first

    readonly List<Cabinet> cabinets = [];
    ShelfManager? markedShelf;
    double? priceOpensAt;

    static bool Holding(OrderItemData data) => The.Player.playersCurrentProductBoxInHand?.data == data;

    /// <summary>Puts a box of chips by the market's door, once per saved game.</summary>
    public void LeaveStarterBox()
    {
        if (!Game.Store.Has(StarterKey))
            CreateStarterBox();
    }

    ProductBox CreateStarterBox()
    {
        var box = ProductBox.Make(chips);
        The.Station.Scene.Add(box.Node.At(starterBoxPoint.Place + new Vector3(0, 0.02f, 0), starterBoxPoint.Yaw));
        using var _ = StationPreferenceBatch.Begin();
        box.Save();
        Game.Store.Set(StarterKey, true);
        StationPreferenceBatch.Save();
        return box;
    }

    public bool Take(OrderItemData data)
    {
        if (Holding(data) || FirstDayNotes.IsStocked(data))
            return true;
        if ((orders.FindBox(data) ?? (data == chips ? CreateStarterBox() : null)) is { } box)
        {
            if (!The.Guidance.FreeHands(keepsBox: The.Player.IsHaveProductBoxInHand)) // the player can swap one box of goods for another
                The.Guidance.World(box.Node, "PICK UP YOUR STOCK", data == chips
                    ? "There is a box of chips by the market door. Walk over and pick it up."
                    : "Your drinks have arrived. Go to the new box and pick it up.");
        }
        else if (The.Orders.orderManager.HasPendingOrder(data))
            The.Guidance.Guide("YOUR DELIVERY", "Wait for your stock to arrive at the delivery point.");
        else
            orders.GuideDrink(); // the box is gone, for example into the bin
        return false;
    }

    public bool Stock(OrderItemData data)
    {
        if (!Holding(data))
            return Take(data);
        // A box opens when it arrives in the player's hands. Only players who have closed it again need help.
        if (The.Player is { playersHandItem: not null, playersCurrentProductBoxInHand.coverIsOpen: false })
        {
            The.Guidance.UI(The.Station.boxButtons.coverButton, "OPEN THE BOX", "Tap the box button to open your stock.");
            return false;
        }
        if (ResolveShelf(data) is not { } shelf)
        {
            // No shelf has room, but the product is already on one. There is nothing left to learn.
            if (IsOnShelves(data))
                return true;
            The.Guidance.Guide("YOUR STOCKING AREA", "You need an available shelf for this product to continue.");
            return false;
        }
        The.Station.boxButtons.CloseThrowButton();
        if (data == drink)
            The.Guidance.World(shelf.Node, "STOCK YOUR FRIDGE",
                "Carry the box to the drinks fridge. Hold the hand button to place all the drinks.");
        else
            The.Guidance.World(shelf.Node, "STOCK YOUR SHELF",
                "Carry the chips to the marked shelf. Hold the hand button to place all the products.");
        return false;
    }

    /// <summary>
    /// Returns the marked shelf while it has room. Otherwise marks a new one, in the same cabinet if possible, and nearest to eye level.
    /// </summary>
    ShelfManager? ResolveShelf(OrderItemData data)
    {
        if (markedShelf is { IsLive: true, cabinet.IsStanding: true } && markedShelf.CanTake(data))
            return markedShelf;
        var (best, bestRank) = ((ShelfManager?)null, (true, float.MaxValue));
        foreach (var cabinet in ActiveSet<Cabinet>.Snapshot(cabinets))
        {
            foreach (var shelf in cabinet.shelves)
            {
                var rank = (cabinet != markedShelf?.cabinet, MathF.Abs(shelf.Node.Position.Y - 1.3f));
                if (cabinet.IsStanding && shelf.CanTake(data) && rank.CompareTo(bestRank) < 0)
                    (best, bestRank) = (shelf, rank);
            }
        }
        return markedShelf = best;
    }

    bool IsOnShelves(OrderItemData data) => cabinets.Exists(cabinet => cabinet.shelves.Exists(shelf => shelf.data == data));

    public bool SetPrice(OrderItemData data, bool requireChange)
    {
        if (FirstDayNotes.IsPriced(data))
            return true;
        var panel = The.Prices.Panel;
        if (!panel.IsOpenFor(data))
        {
            if (OnboardingModalScope.AnyModalOpen || !The.Player.IsFree || Now < (priceOpensAt ??= Now + BeforePrice))
                return false;
            priceOpensAt = null;
            The.Prices.Open(data);
        }

        if (requireChange && Money.Cents(panel.OnboardingDraftPrice) == Money.Cents(data.unitSalePrice))
        {
            The.Guidance.Guide("CHOOSE YOUR PRICE",
                "Drag the price slider to the right to increase your selling price. The panel shows your profit per item.");
            The.Guidance.Presentation.SwipeSlider(panel.OnboardingPriceSlider);
        }
        else if (ProductSettings.EnergyCost(data, panel.OnboardingDraftPrice) > The.Energy.currencyAmount)
            The.Guidance.UI(panel.OnboardingCheaperButton, "CHOOSE YOUR PRICE",
                "This price takes more energy than you have. Choose a lower one.");
        else
        {
            The.Guidance.UI(data == chips ? panel.OnboardingConfirmButton : null,
                "SAVE YOUR PRICE", "Tap SET PRICE to save the selling price and return to your station.");
        }
        return false;
    }
}
