using static Tollaven.FirstDay;

namespace Tollaven;

/// <summary>
/// Half a minute of free play in the market before the first car comes. Halfway through, the player is asked to order a new snack, if they
/// can afford one.
/// </summary>
sealed class MarketFreePlay(FirstOrders orders) : FirstDayPart
{
    const string LeftKey = Prefix + "MarketFreePlayLeft";
    const float Seconds = 30, AnnouncedUntil = 24, SnackOrderAt = 15; // seconds left, counted down
    const float Closed = -1; // saved instead of the seconds once free play has ended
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

    /// <summary>True if guidance continues while the tablet is open. During free play, it only does for the snack order.</summary>
    public bool AllowsTablet => !IsOpen || snackOrderOpen || justOrderedSnack;

    /// <summary>Runs one frame of free play. Returns true while the first car has to wait for it.</summary>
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

    /// <summary>Returns true while the player is asked to order a snack. Their free time doesn't run down meanwhile.</summary>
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
