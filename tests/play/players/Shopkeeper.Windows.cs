using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

// Windows, including those that open by themselves.
public sealed partial class Shopkeeper
{
    const float FreeShare = 0.59f; // of the price slider. Anything higher costs energy

    static PricePanel PricePanel => The.Prices.Panel;

    /// <summary>Closes the top window after taking what it offers: the rent, or a higher price. False if no window is open.</summary>
    bool AnswerWindow()
    {
        if (!OnboardingModalScope.AnyModalOpen)
            return false;
        visitor.Wait(2 * Hesitates);
        var window = OnboardingModalScope.OpenViews.LastOrDefault();
        if (window == "price_setting" && PricePanel.OnboardingPriceSlider.Value < FreeShare - 0.02f)
            SetPrice(FreeShare);
        if (window != null && window == OnboardingModalScope.OpenViews.LastOrDefault())
            visitor.Tap(window == "rent_away" ? "1" : "Escape"); // Escape doesn't close the rent report
        visitor.Wait(0.3);
        return true;
    }

    /// <summary>Sets the highest price that anybody pays.</summary>
    public void RaisePrice(OrderItemData item)
    {
        if (item.isFuel)
        {
            var board = visitor.Station!.InChildren<FuelPriceSettingsEntry>().First().Node;
            WalkTo(board.WorldPosition, 2);
            Use(board);
        }
        else if (ActiveSet<Cabinet>.Snapshot([]).SelectMany(cabinet => cabinet.shelves).FirstOrDefault(shelf => shelf.data == item)
            is { } shelf)
        {
            WalkTo(shelf.GetWorkerStandingPosition(0));
            Use(shelf.price.Node.WorldPosition);
        }
        if (PricePanel.IsOpenFor(item))
            SetPrice(1);
    }

    void SetPrice(float share)
    {
        var slider = PricePanel.OnboardingPriceSlider;
        visitor.Wait(0.4 + Hesitates);
        var track = slider.OnScreen;
        Vector2 KnobAt(float value) => track.Centre + new Vector2((value - 0.5f) * (track.Width - track.Height), 0);
        visitor.Drag(KnobAt(slider.Value), KnobAt(share));
        Tap("E");
    }

    bool ClaimTasks()
    {
        var tab = Array.FindIndex(The.Tasks.Sets, set => set.HasGiftReady);
        if (tab < 0)
            return false;
        visitor.Tap("T");
        if (!OnboardingModalScope.OpenViews.Contains("tasks"))
            return false;
        Tap($"{tab + 1}");
        Tap("E");
        return AnswerWindow();
    }

    /// <summary>Hires a worker for one shift.</summary>
    public void Hire(Worker sleeper)
    {
        if (Wake(sleeper))
            Tap("1");
    }

    /// <summary>Wakes a worker in the staff room. True if the hire window opens.</summary>
    public bool Wake(Worker sleeper)
    {
        PutDown();
        WalkTo(sleeper.roomRest.arrivalPoint, 1.6f);
        Use(sleeper.Node.WorldPosition);
        var isAwake = visitor.Until(() => The.Staff.buyUI.OnboardingIsOpenFor(sleeper), 3);
        visitor.Wait(0.3 + Hesitates);
        return isAwake;
    }

    /// <summary>Buys a rented shop's next star.</summary>
    public void Renovate(ShopRenovation shop)
    {
        WalkTo(shop.Gate);
        WalkTo(shop.Node.ToWorld(new(-1, 0, -2)), 0.6f);
        visitor.Wait(0.5 + Hesitates);
        Tap("R");
        visitor.Until(() => !shop.Busy, 30);
    }
}
