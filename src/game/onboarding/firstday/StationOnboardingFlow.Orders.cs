using Tollaven.Engine;

namespace Tollaven;

// The tablet, deliveries, and half a minute alone in the market.
public sealed partial class StationOnboardingFlow
{
    const string MarketFreePlayKey = Prefix + "MarketFreePlayLeft";
    const float MarketFreePlaySeconds = 30, FreePlayAnnouncedUntil = 24, SnackOrderAt = 15;
    const float FreePlayClosed = -1;
    const int MarketFreePlayCustomers = 2;

    readonly HashSet<(string, ProgressionStatus)> reported = [];
    OrderItemData? snackOrder;
    Node? orderComputer;
    bool isOrdering, snackSearched, snackOrderOpen, justOrderedSnack;

    float MarketFreePlayLeft
    {
        get => App.Store.Get(MarketFreePlayKey, MarketFreePlaySeconds, FreePlayClosed, MarketFreePlaySeconds);
        set => App.Store.Set(MarketFreePlayKey, value);
    }

    bool IsFreePlayOpen => Current == StationOnboardingStep.Kind.FuelCar && MarketFreePlayLeft >= 0;
    static bool IsBusy => !The.Player.IsFree || The.Player.BoxInHand != null;

    void GuideOrder(OrderItemData data, string openTitle, string openBody)
    {
        isOrdering = true;
        if (!The.Orders.orderComputerUI.isOpen)
        {
            if (data.isFuel)
                Guidance.UI(The.Hud.shop, openTitle, openBody);
            else
                Guidance.World(orderComputer ??= Scene.InChildren<OrderComputerEntry>().First().Node, openTitle, openBody, directTap: true);
        }
        else if (data.isFuel)
            OrderGuide.ToFuel(data);
        else if (data == drink)
            OrderGuide.ToDrink(data, "Add the cola from the Drinks tab to your cart.");
        else
            OrderGuide.ToSnack(data);
    }

    /// <summary>Never done by itself: the order tells when it is placed.</summary>
    bool GuideDrinkOrder()
    {
        if (TopUp.CanPay(drink, flags, "DrinkCashAdded"))
            GuideOrder(drink, "ORDER MORE STOCK", "Walk to the order computer and tap it to place a new order.");
        else
            The.Orders.orderManager.PlaceOrder(drink); // more money would go the way of the last
        return false;
    }

    bool GuideFuelOrder()
    {
        if (TopUp.CanPay(fuel, flags, "FuelCashAdded"))
        {
            if (flags.Saved("FuelCashAdded"))
                GuideOrder(fuel, "FUEL MONEY ADDED",
                    "You were short on cash, so we added the rest. Tap the market button to order more fuel.");
            else
                GuideOrder(fuel, "YOUR FUEL TANK IS EMPTY", "Tap the market button to order more fuel.");
            return false;
        }

        // With nothing left to sell he could save for ever.
        if (CustomerSpawner.Instance!.Unpaid == 0 && !TollavenMarketComponents.Instance!.IsHaveProduct())
        {
            using var _ = StationPreferenceBatch.Begin();
            Truck.StartFuelOrderTravel([new(fuel) { count = 1 }]);
            OrderPlaced(fuel);
            return true;
        }

        isOrdering = true;
        var body = Guidance.Fill("Serve customers to earn {0} more, then order fuel from the market.", The.Cash.Missing(fuel.BoxPrice));
        if (The.Orders.orderComputerUI.isOpen)
            Guidance.UI(The.Orders.orderComputerUI.OnboardingCloseButton, "SAVE FOR FUEL", body);
        else if (Approach(Register, "SAVE FOR FUEL", body))
            Guidance.Guide("SAVE FOR FUEL", body);
        return false;
    }

    bool HurryDrink()
    {
        Guidance.WaitingUI(The.Orders.orderDeliveryCanvas.AffordableButton, "GET STOCK SOONER",
            "Tap the energy button to speed up your delivery. You can also wait for it to arrive.");
        return flags.Saved("DrinkSpeed") || FindBox(drink) != null || !The.Orders.orderManager.HasPendingOrder(drink);
    }

    static bool HurryTruck()
    {
        Guidance.WaitingUI(The.Orders.fuelOrderDeliveryCanvas.AffordableButton, "REFILL SOONER",
            "Tap the energy button to bring the fuel truck sooner. Waiting for it also completes this step.");
        return flags.Saved("FuelSpeed") || Truck.GetTruckState != Truck.TruckState.OnWay;
    }

    /// <summary>The player's free time in his market. True as long as it holds back the first car.</summary>
    bool MarketFreePlay()
    {
        if (!IsFreePlayOpen)
            return false;
        Report(ProgressionStatus.Start, "FuelCar_FreePlay");
        if (SnackOrder())
            return true;
        if (MarketFreePlayLeft > FreePlayAnnouncedUntil)
            Guidance.Guide("RUN YOUR MARKET", "Serve your customers and keep your shelves stocked.");
        if (MarketFreePlayLeft > 0)
        {
            MarketFreePlayLeft = MathF.Max(0, MarketFreePlayLeft - App.Game.Delta);
            KeepMarketBusy();
            return true;
        }

        Report(ProgressionStatus.Complete, "FuelCar_FreePlay");
        Report(ProgressionStatus.Start, "FuelCar_HandsFree");
        if (IsBusy)
            return true;
        Report(ProgressionStatus.Complete, "FuelCar_HandsFree");
        MarketFreePlayLeft = FreePlayClosed;
        StationPreferenceBatch.Save();
        return false;
    }

    void KeepMarketBusy()
    {
        if (Now < nextSpawnAttempt)
            return;
        var isQuiet = CustomerSpawner.Instance!.Unpaid < MarketFreePlayCustomers;
        nextSpawnAttempt = Now + (isQuiet ? 4 : 1);
        if (isQuiet)
            CustomerSpawner.Instance.SpawnOnboardingCustomer();
    }

    /// <summary>True while the player is asked to order a snack. His free time stands meanwhile.</summary>
    bool SnackOrder()
    {
        if (flags.Saved("MarketOrdered"))
        {
            if (snackOrderOpen)
                Report(ProgressionStatus.Complete, "FuelCar_SnackOrder");
            justOrderedSnack |= snackOrderOpen;
            return snackOrderOpen = false;
        }
        if (MarketFreePlayLeft is <= 0 or > SnackOrderAt)
            return false;
        if (!snackSearched)
            (snackSearched, snackOrder) = (true, UnlockedSnack());
        snackOrderOpen = snackOrder != null && The.Cash.CanPay(snackOrder.BoxPrice + (flags.Saved("FuelOrdered") ? 0 : fuel.BoxPrice));
        if (!snackOrderOpen)
            return false;

        Report(ProgressionStatus.Start, "FuelCar_SnackOrder");
        if (The.Orders.orderComputerUI.isOpen || !IsBusy)
            GuideOrder(snackOrder!, "ORDER A NEW SNACK", "Give your customers more choice. Walk to the order computer and tap it.");
        else if (The.Player.BoxInHand != null)
        {
            Guidance.UI(The.Station.boxButtons.throwButton, "ORDER A NEW SNACK",
                "Put down your box, then walk to the order computer to order a new snack.");
        }
        else
            Guidance.Guide("ORDER A NEW SNACK", "When you are free, walk to the order computer to order a new snack.");
        return true;
    }

    static OrderItemData? UnlockedSnack() => Catalogue.Items
        .Where(item => item is { aisle: Aisles.Snacks, isRV: false } && item != chips && item.levelToOrder <= The.Stars.level)
        .MinBy(item => item.BoxPrice);

    void Report(ProgressionStatus status, string step)
    {
        if (reported.Add((step, status)))
            LogManager.SendOnboarding(status, step);
    }
}
