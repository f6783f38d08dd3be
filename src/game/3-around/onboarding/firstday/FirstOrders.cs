using Tollaven.Engine;
using static Tollaven.FirstDay;

namespace Tollaven;

/// <summary>The player's first orders on the tablet, and the wait for the drinks.</summary>
sealed class FirstOrders : FirstDayPart
{
    readonly List<ProductBox> boxes = [];
    Node? orderComputer;
    bool isOrdering;

    /// <summary>Returns a box of this product that isn't empty yet.</summary>
    public ProductBox? FindBox(OrderItemData data)
    {
        foreach (var box in ActiveSet<ProductBox>.Snapshot(boxes))
        {
            if (box.data == data && !box.IsBoxEmpty)
                return box;
        }
        return null;
    }

    public void Guide(OrderItemData data, string openTitle, string openBody)
    {
        isOrdering = true;
        if (!The.Orders.orderComputerUI.isOpen)
        {
            orderComputer ??= The.Station.Scene.InChildren<OrderComputerEntry>().First().Node;
            if (data.isFuel)
                The.Guidance.UI(The.Hud.shop, openTitle, openBody);
            else
                The.Guidance.World(orderComputer, openTitle, openBody, directTap: true);
        }
        else if (data.isFuel)
            OrderGuide.ToFuel(data);
        else if (data == drink)
            OrderGuide.ToDrink(data, "Add the cola from the Drinks tab to your cart.");
        else
            OrderGuide.ToSnack(data);
    }

    /// <summary>Always returns false. The step ends once <see cref="FirstDayNotes"/> has saved the order.</summary>
    public bool GuideDrink()
    {
        if (TopUp.CanPay(drink, flags, "DrinkCashAdded"))
            Guide(drink, "ORDER MORE STOCK", "Walk to the order computer and tap it to place a new order.");
        else
            The.Orders.orderManager.PlaceOrder(drink); // the player spent the money that we added, so this box is free
        return false;
    }

    public bool GuideFuel()
    {
        if (TopUp.CanPay(fuel, flags, "FuelCashAdded"))
        {
            if (flags.Saved("FuelCashAdded"))
                Guide(fuel, "FUEL MONEY ADDED",
                    "You were short on cash, so we added the rest. Tap the market button to order more fuel.");
            else
                Guide(fuel, "YOUR FUEL TANK IS EMPTY", "Tap the market button to order more fuel.");
            return false;
        }

        // With nothing left to sell, the player could never earn the money. So this fuel is free.
        if (The.Customers.Unpaid == 0 && !The.Shops.IsHaveProduct())
        {
            using var _ = StationPreferenceBatch.Begin();
            The.Fuel.truck.StartFuelOrderTravel([new(fuel) { count = 1 }]);
            FirstDayNotes.OrderPlaced(fuel);
            return true;
        }

        isOrdering = true;
        var body = The.Guidance.Fill("Serve customers to earn {0} more, then order fuel from the market.", The.Cash.Missing(fuel.BoxPrice));
        if (The.Orders.orderComputerUI.isOpen)
            The.Guidance.UI(The.Orders.orderComputerUI.OnboardingCloseButton, "SAVE FOR FUEL", body);
        else if (CounterGuide.Approach(CounterGuide.Register, "SAVE FOR FUEL", body))
            The.Guidance.Guide("SAVE FOR FUEL", body);
        return false;
    }

    public bool HurryDrink()
    {
        The.Guidance.WaitingUI(The.Orders.orderDeliveryCanvas.AffordableButton, "GET STOCK SOONER",
            "Tap the energy button to speed up your delivery. You can also wait for it to arrive.");
        return flags.Saved("DrinkSpeed") || FindBox(drink) != null || !The.Orders.orderManager.HasPendingOrder(drink);
    }

    /// <summary>
    /// Asks the player to close the tablet if the current step doesn't need it. Call this after the step, in every frame.
    /// </summary>
    public void PutTabletAway()
    {
        if (The.Orders.orderComputerUI.isOpen && !isOrdering)
        {
            The.Guidance.HideGuidance();
            The.Guidance.CloseTablet();
        }
        isOrdering = false;
    }
}
