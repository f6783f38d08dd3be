using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// Boxes, shelves, prices and the register.
public sealed partial class StationOnboardingFlow
{
    const string StarterKey = "StarterPlacement.v2";
    const double SpawnsEvery = 0.35;
    const double BeforePrice = 0.7; // to look at the full shelf first

    readonly List<Cabinet> cabinets = [];
    readonly List<ProductBox> boxes = [];
    ShelfManager? markedShelf;
    double nextSpawnAttempt;
    double? priceOpensAt;

    static ServicePointManager Register => The.Station.servicePoint;

    static string StockedFlag(OrderItemData data) => data == chips ? "BoxStocked.Chips" : "BoxStocked.Cola";
    static string PriceFlag(OrderItemData data) => data == chips ? "Price.Chips" : "Price.Cola";
    static bool Holding(OrderItemData data) => The.Player.playersCurrentProductBoxInHand?.data == data;

    ProductBox? FindBox(OrderItemData data)
    {
        foreach (var box in ActiveSet<ProductBox>.Snapshot(boxes))
        {
            if (box.data == data && !box.IsBoxEmpty)
                return box;
        }
        return null;
    }

    /// <summary>A present of the old owner, by the door.</summary>
    ProductBox CreateStarterBox()
    {
        var box = ProductBox.Make(chips);
        Scene.Add(box.Node.At(starterBoxPoint.Place + new Vector3(0, 0.02f, 0), starterBoxPoint.Yaw));
        using var _ = StationPreferenceBatch.Begin();
        box.Save();
        App.Store.Set(StarterKey, true);
        StationPreferenceBatch.Save();
        return box;
    }

    bool TakeBox(OrderItemData data)
    {
        if (Holding(data) || flags.Saved(StockedFlag(data)))
            return true;
        if ((FindBox(data) ?? (data == chips ? CreateStarterBox() : null)) is { } box)
        {
            if (!Guidance.FreeHands(keepsBox: The.Player.IsHaveProductBoxInHand)) // one box of goods is swapped for the other
                Guidance.World(box.Node, "PICK UP YOUR STOCK", data == chips
                    ? "There is a box of chips by the market door. Walk over and pick it up."
                    : "Your drinks have arrived. Go to the new box and pick it up.");
        }
        else if (The.Orders.orderManager.HasPendingOrder(data))
            Guidance.Guide("YOUR DELIVERY", "Wait for your stock to arrive at the delivery point.");
        else
            GuideDrinkOrder(); // it went into the bin
        return false;
    }

    bool Stock(OrderItemData data)
    {
        if (!Holding(data))
            return TakeBox(data);
        if (!The.Player.playersCurrentProductBoxInHand!.coverIsOpen)
        {
            Guidance.UI(The.Station.boxButtons.coverButton, "OPEN THE BOX", "Tap the box button to open your stock.");
            return false;
        }
        if (ResolveShelf(data) is not { } shelf)
        {
            // Where shelves are full of it, there is nothing left to learn.
            if (IsOnShelves(data))
                return true;
            Guidance.Guide("YOUR STOCKING AREA", "You need an available shelf for this product to continue.");
            return false;
        }
        The.Station.boxButtons.CloseThrowButton();
        if (data == drink)
            Guidance.World(shelf.Node, "STOCK YOUR FRIDGE",
                "Carry the box to the drinks fridge. Hold the hand button to place all the drinks.");
        else
            Guidance.World(shelf.Node, "STOCK YOUR SHELF",
                "Carry the chips to the marked shelf. Hold the hand button to place all the products.");
        return false;
    }

    /// <summary>The marked shelf while it has room; else one in the same cabinet, or in any other, nearest to the eye's height.</summary>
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

    bool SetPrice(OrderItemData data, bool requireChange)
    {
        if (flags.Saved(PriceFlag(data)))
            return true;
        var panel = ProductSettings.Instance!.Panel;
        if (!panel.IsOpenFor(data))
        {
            if (OnboardingModalScope.AnyModalOpen || !The.Player.IsFree || Now < (priceOpensAt ??= Now + BeforePrice))
                return false;
            priceOpensAt = null;
            ProductSettings.Instance.Open(data);
        }

        if (requireChange && Money.Cents(panel.OnboardingDraftPrice) == Money.Cents(data.unitSalePrice))
        {
            Guidance.Guide("CHOOSE YOUR PRICE",
                "Drag the price slider to the right to increase your selling price. The panel shows your profit per item.");
            Guidance.Presentation.SwipeSlider(panel.OnboardingPriceSlider);
        }
        else if (ProductSettings.EnergyCost(data, panel.OnboardingDraftPrice) > The.Energy.Amount)
            Guidance.UI(panel.OnboardingCheaperButton, "CHOOSE YOUR PRICE",
                "This price takes more energy than you have. Choose a lower one.");
        else
        {
            Guidance.UI(data == chips ? panel.OnboardingConfirmButton : null,
                "SAVE YOUR PRICE", "Tap SET PRICE to save the selling price and return to your station.");
        }
        return false;
    }

    bool GoToRegister()
    {
        SpawnMarketSoon();
        return Approach(Register, "YOUR FIRST CUSTOMERS", "Walk to the register and tap the counter. You can wait here for a customer.");
    }

    /// <summary>True once he stands behind it.</summary>
    static bool Approach(CheckoutCounter counter, string title, string body)
    {
        if (counter.IsPlayerUsing)
            return true;
        if (!Register.IsPlayerUsing)
        {
            if (!Guidance.FreeHands())
                Guidance.World(counter.TutorialPoint, title, body);
        }
        else if (!GuidePayment())
            LeaveRegister(); // he has gone back to his shoppers
        return false;
    }

    static bool LeaveRegister() => LeaveCounter(Register, "LEAVE THE REGISTER", "Tap the exit button to return to your station.");

    static bool LeaveCounter(CheckoutCounter counter, string title, string body)
    {
        Guidance.UI(counter.ExitButton, title, body);
        return !counter.IsPlayerUsing;
    }

    void SpawnMarketSoon()
    {
        if (Now < nextSpawnAttempt)
            return;
        nextSpawnAttempt = Now + SpawnsEvery;
        CustomerSpawner.Instance!.SpawnOnboardingCustomer();
    }

    bool ServeMarket(int number)
    {
        if (MarketPaid >= number)
            return true;
        SpawnMarketSoon();
        if (!Approach(Register, "SERVE YOUR CUSTOMER", "Return to the register and tap the counter."))
            return false;

        if (GuidePayment())
            return false;
        if (Register.paymentList is [var product, ..])
            Guidance.World(product.Node, "SCAN THE PRODUCTS", "Tap each product on the counter to scan it.");
        else if (Register.paymentObject is { } payment)
        {
            Guidance.World(payment, Register.paymentType == PaymentType.Card ? "TAKE THE CARD" : "TAKE THE CASH",
                "Tap the payment in your customer's hand.");
        }
        else if (Register.currentAI == null || Register.PaymentAccepted)
            Guidance.Guide("YOUR NEXT CUSTOMER", "Wait at the register. Your customer will bring their products to the counter.");
        else
            Guidance.Guide("SCAN THE PRODUCTS", "Tap each product on the counter to scan it."); // the last one is on its way into the bag
        return false;
    }

    /// <summary>False while no customer of the market waits for his change or for the card's sum.</summary>
    static bool GuidePayment()
    {
        if (CheckoutPaymentScreens.Instance!.Open is CashPayment cash)
        {
            Guidance.UI(cash.NextButton, "GIVE THE RIGHT CHANGE",
                Guidance.Fill("Return {0} in change. Follow the hand, then confirm the payment.", cash.moneyChange));
            return true;
        }
        if (CheckoutPaymentScreens.Instance.Open is not CreditCardPayment card)
            return false;
        Guidance.UI(card.NextButton, "TAKE A CARD PAYMENT", Guidance.Fill("Enter {0} on the card terminal, then tap OK.",
            card.totalPrice));
        return true;
    }
}
