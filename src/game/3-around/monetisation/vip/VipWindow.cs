/*
 * Sells the pass or hands out its daily gift through one window and one button, depending on
 * StationVip.IsActive. Refresh chooses between the two faces and fills in the texts. Open and
 * Select call it directly, and the Watcher has it called when the pass or the purchases change.
 * OnBuy either starts a purchase or claims the gift, and after a claim the window closes itself
 * with a short delay.
 */
using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The window that sells the VIP pass. While the pass is active, it hands out the daily gift instead.</summary>
sealed partial class VipWindow : Canvas
{
    const string View = "vip_offer";
    const string Legal = "Renews automatically at the price shown until canceled. " +
        "Cancel anytime, at least 24 hours before renewal, in your store account settings.";
    const double CloseAfterGift = 1.1;
    const int LeastSaving = 5;

    VipPlan selected = VipPlan.Weekly;
    Routine? closing;

    static string ManageUrl => $"{Services.Settings.StoreSite}/store/account/subscriptions" +
        $"?sku={Uri.EscapeDataString(StationVip.Plan)}&package={Uri.EscapeDataString(Services.Settings.Package)}";

    /// <summary>
    /// The invariant culture gives English month names whatever the device's language is. Other
    /// languages get digits only, such as 05.03.2030, so no month name needs translating.
    /// </summary>
    static string EndDate =>
        StationVip.ExpiresUtc.ToLocalTime().ToString(Loc.IsEnglish ? "MMM d, yyyy" : "dd.MM.yyyy", CultureInfo.InvariantCulture);

    public void Open(string trigger)
    {
        // A gift claimed just before may still have its delayed close pending, which would shut
        // the newly opened window.
        closing?.Stop();
        // Only the change from hidden to shown counts as a view. Opening a visible window again
        // just resets its level and refreshes it.
        if (!Active)
        {
            PlayerView.Push(this, View);
            VeltrixTracking.Popup("shown", "subscription", trigger);
            JourneyAnalytics.Vip("OfferShown", trigger);
        }
        (Active, Level) = (true, CanvasLevels.Vip);
        OnboardingModalScope.Watch(this, View);
        Refresh();
    }

    void Close()
    {
        Active = false;
        PlayerView.Close(this);
        VeltrixTracking.Popup("closed", "subscription", View);
    }

    void Select(VipPlan plan)
    {
        selected = plan;
        Refresh();
    }

    void OnBuy()
    {
        Vibrations.Soft();
        if (!StationVip.IsActive)
        {
            VeltrixTracking.Button("clicked", "subscription", selected.Id);
            JourneyAnalytics.Vip("Buy", selected.Id);
            Purchases.Buy(selected.Id);
        }
        else if (StationVip.ClaimGift(currency => giftIcons[currency]))
        {
            Level = CanvasLevels.Windows; // below the gifts that fly out of it
            // Kept in a field so that Open can stop it.
            closing = Run(CloseSoon());
        }
    }

    IEnumerator<Wait> CloseSoon()
    {
        yield return Wait.Seconds(CloseAfterGift);
        Close();
    }

    void Refresh()
    {
        // The pass has run out while the window was open. Without a store, there is nothing else to show.
        if (!StationVip.IsActive && !Services.HasStore && Active)
        {
            Close();
            return;
        }
        // Each pair holds an element for pass holders and its counterpart for buyers, so exactly
        // one of the two is active.
        foreach (var (member, sale) in alternatives)
            (member.Active, sale.Active) = (StationVip.IsActive, !StationVip.IsActive);
        giftHeader.Text = StationVip.IsActive ? "TODAY'S VIP GIFT" : "DAILY VIP GIFT";
        if (StationVip.IsActive)
            ShowGift();
        else
            ShowPlans();
    }

    void ShowGift()
    {
        var gift = StationVip.GiftWaiting;
        if (gift)
            StationVipOffer.MarkGiftPrompted();
        date.Set("Active until {0}", EndDate);
        readyIcon.Active = gift;
        readyLabel.Text = gift ? "Your gifts are ready!" : "Come back tomorrow for a new gift";
        buyLabel.Set(gift ? "COLLECT GIFTS" : "COLLECTED");
        buy.Disabled = !gift;
    }

    void ShowPlans()
    {
        var store = Services.Store;
        welcome.Active = !StationVip.Welcomed;
        // The label asks CanSell and the button asks CanBuy, so a price can be shown on a disabled
        // button.
        if (Purchases.CanSell(selected.Id))
            buyLabel.Set(selected.PriceText, store.Price(selected.Id));
        else
            buyLabel.Set("UNAVAILABLE");
        buy.Disabled = !Purchases.CanBuy(selected.Id);
        legal.Text = store.Renews ? Legal : "The pass ends by itself. Nothing renews and nothing is charged.";
        foreach (var tab in planTabs)
            tab.Show(tab.Plan == selected);
        // Compares the prices of the weekly and monthly plans. A saving of 5 shows the badge and 4
        // hides it, while the label is set either way.
        var saving = VipPlan.Saving(store.PriceAmount(VipPlan.Weekly.Id), store.PriceAmount(VipPlan.Monthly.Id));
        saveBadge.Active = saving >= LeastSaving;
        saveLabel.Set("SAVE {0}%", saving);
    }

    /// <summary>
    /// Ties the window's subscriptions to this component being enabled. Both methods must list the
    /// same events, or a handler would stay behind after disabling.
    /// </summary>
    sealed class Watcher(VipWindow window) : Component
    {
        protected override void Enabled()
        {
            StationVip.Changed.Add(window.Refresh);
            Purchases.Changed.Add(window.Refresh);
        }

        protected override void Disabled()
        {
            StationVip.Changed.Remove(window.Refresh);
            Purchases.Changed.Remove(window.Refresh);
        }
    }
}
