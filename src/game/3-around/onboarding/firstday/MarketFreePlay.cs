using static Tollaven.FirstDay;

namespace Tollaven;

/// <summary>Before the first car comes, half a minute alone in the market, with a new snack to order.</summary>
sealed class MarketFreePlay(FirstOrders orders) : FirstDayPart
{
    const string LeftKey = Prefix + "MarketFreePlayLeft";
    const float Seconds = 30, AnnouncedUntil = 24, SnackOrderAt = 15;
    const float Closed = -1;
    const int Customers = 2;

    OrderItemData? snackOrder;
    bool snackSearched, snackOrderOpen, justOrderedSnack;
    double nextSpawnAttempt;

    static float Left
    {
        get => Game.Store.Get(LeftKey, Seconds, Closed, Seconds);
        set => Game.Store.Set(LeftKey, value);
    }

    static bool IsOpen => Current == StationOnboardingStep.Kind.FuelCar && Left >= 0;
    static bool IsBusy => !The.Player.IsFree || The.Player.BoxInHand != null;

    /// <summary>The helper comes along to the tablet: alone he goes there as he likes.</summary>
    public bool AllowsTablet => !IsOpen || snackOrderOpen || justOrderedSnack;

    /// <summary>The player's free time. True as long as it holds back the first car.</summary>
    public bool Runs()
    {
        if (!IsOpen)
            return false;
        Report(ProgressionStatus.Start, "FuelCar_FreePlay");
        if (SnackOrder())
            return true;
        if (Left > AnnouncedUntil)
            The.Guidance.Guide("RUN YOUR MARKET", "Serve your customers and keep your shelves stocked.");
        if (Left > 0)
        {
            Left = MathF.Max(0, Left - Game.App.Game.Delta);
            KeepMarketBusy();
            return true;
        }

        Report(ProgressionStatus.Complete, "FuelCar_FreePlay");
        Report(ProgressionStatus.Start, "FuelCar_HandsFree");
        if (IsBusy)
            return true;
        Report(ProgressionStatus.Complete, "FuelCar_HandsFree");
        Left = Closed;
        StationPreferenceBatch.Save();
        return false;
    }

    void KeepMarketBusy()
    {
        if (Now < nextSpawnAttempt)
            return;
        var isQuiet = The.Customers.Unpaid < Customers;
        nextSpawnAttempt = Now + (isQuiet ? 4 : 1);
        if (isQuiet)
            The.Customers.SpawnOnboardingCustomer();
    }

    /// <summary>True while the player is asked to order a snack. His free time stands meanwhile.</summary>
    bool SnackOrder()
    {
        if (flags.Saved("MarketOrdered"))
        {
            if (snackOrderOpen)
                Report(ProgressionStatus.Complete, "FuelCar_SnackOrder");
            justOrderedSnack = (justOrderedSnack || snackOrderOpen) && The.Orders.orderComputerUI.isOpen;
            return snackOrderOpen = false;
        }
        if (Left is <= 0 or > SnackOrderAt)
            return false;
        if (!snackSearched)
            (snackSearched, snackOrder) = (true, UnlockedSnack());
        snackOrderOpen = snackOrder != null && The.Cash.CanPay(snackOrder.BoxPrice + (flags.Saved("FuelOrdered") ? 0 : fuel.BoxPrice));
        if (!snackOrderOpen)
            return false;

        Report(ProgressionStatus.Start, "FuelCar_SnackOrder");
        if (The.Orders.orderComputerUI.isOpen || !IsBusy)
            orders.Guide(snackOrder!, "ORDER A NEW SNACK", "Give your customers more choice. Walk to the order computer and tap it.");
        else if (The.Player.BoxInHand != null)
        {
            The.Guidance.UI(The.Station.boxButtons.throwButton, "ORDER A NEW SNACK",
                "Put down your box, then walk to the order computer to order a new snack.");
        }
        else
            The.Guidance.Guide("ORDER A NEW SNACK", "When you are free, walk to the order computer to order a new snack.");
        return true;
    }

    static OrderItemData? UnlockedSnack() => Catalogue.Items
        .Where(item => item is { aisle: Aisles.Snacks, isRV: false } && item != chips && item.levelToOrder <= The.Stars.level)
        .MinBy(item => item.BoxPrice);
}
