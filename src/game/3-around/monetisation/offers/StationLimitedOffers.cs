using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Opens the special offers when the player presses their launcher. After a forced advert, it also suggests an offer or the VIP pass.
/// </summary>
public sealed class StationLimitedOffers(Launcher launcher, StationVipOffer vip) : Component
{
    const string SuggestionTurnKey = "VIP.SuggestionTurn", AfterAdvert = "after_interstitial";
    const double Interval = 0.25, SuggestionDelay = 0.35; // seconds between two checks, and between an advert and the suggestion

    readonly Throttle checks = new(Interval);
    StationLimitedOfferPresentation? presentation;
    double? suggestAfter;

    public static bool ShowsLaunchers => The.Player.IsFree && !OnboardingModalScope.AnyModalOpen;

    /// <summary>True if a window may open automatically: the player is free, and no purchase or story is under way.</summary>
    public static bool QuietForPopup =>
        SimulationPlayerComponents.IsUndisturbed && !Purchases.IsUnderWay && !CasinoIntroCoordinator.IsPresenting;

    /// <summary>False until the player has hired their first attendant. Suggestions would disturb the lessons before that.</summary>
    public static bool MaySuggest => EquipmentLessons.FirstFuelerHired;

    protected override void Created()
    {
        launcher.Opens(Open);
        launcher.Add(new LimitedOfferLauncherView(launcher));
    }

    protected override void Enabled()
    {
        InterstitialAds.InterstitialDismissed.Add(SuggestAfterInterstitial);
        Purchases.Changed.Add(ShowMark);
        ShowMark();
    }

    protected override void Disabled()
    {
        InterstitialAds.InterstitialDismissed.Remove(SuggestAfterInterstitial);
        Purchases.Changed.Remove(ShowMark);
    }

    protected override void Update()
    {
        launcher.Active = Services.HasStore && ShowsLaunchers && !UIComponents.ActionsHeld.Any;
        if (!checks.Allows(App.Real))
            return;
        if (App.Real.Now >= suggestAfter && QuietForPopup && OpenSuggestion())
            suggestAfter = null;
    }

    static bool HasOffer => StationProductCatalog.Limited.Any(offer => Purchases.CanSell(offer.Id));

    void ShowMark() => launcher.Mark = HasOffer ? "!" : "";

    void Open()
    {
        VeltrixTracking.Button("clicked", "shop", "limited_offer");
        TryOpen(randomTab: false);
    }

    bool TryOpen(bool randomTab)
    {
        if (OnboardingModalScope.AnyModalOpen)
            return presentation is { IsOpen: true };
        if (presentation == null)
        {
            presentation = Scene.Add(new StationLimitedOfferPresentation());
            presentation.Closed.Add(() =>
            {
                PlayerView.Close(this);
                VeltrixTracking.Popup("closed", "in_game_purchase", "limited_offer");
            });
        }
        if (randomTab)
            presentation.SelectRandomTab();
        presentation.Open();
        PlayerView.Push(this, "limited_offer");
        VeltrixTracking.Popup("shown", "in_game_purchase", randomTab ? AfterAdvert : "launcher");
        return true;
    }

    void SuggestAfterInterstitial()
    {
        if (MaySuggest && Services.HasStore)
            suggestAfter = App.Real.Now + SuggestionDelay;
    }

    /// <summary>
    /// Suggests the VIP pass every third time and a special offer otherwise, but nothing that the player owns. Returns false if the window
    /// can't open yet.
    /// </summary>
    bool OpenSuggestion()
    {
        var (turn, hasOffer, hasPass) = (App.Store.Get(SuggestionTurnKey, 0), HasOffer, StationVipOffer.CanSuggest);
        if (!hasOffer && !hasPass)
            return true;
        if (!(hasPass && (turn % 3 == 2 || !hasOffer) ? vip.TryOpen(AfterAdvert) : TryOpen(randomTab: true)))
            return false;
        App.Store.Set(SuggestionTurnKey, turn + 1);
        StationPreferenceBatch.SaveSoon();
        return true;
    }
}
