using Tollaven.Engine;

namespace Tollaven;

/// <summary>Covers everything while there is no connection. It also offers the purchase that lets players play offline.</summary>
public sealed partial class NoInternetWindow : Canvas
{
    const string NoAdsProduct = StationProductCatalog.RemoveAdsProductId, PriceKey = "NoInternet.NoAdsPrice";
    const float FadeIn = 0.2f, FadeOut = 0.25f, PopTime = 0.32f, HintTime = 3.5f, NudgeTime = 0.4f, PriceInterval = 0.5f;
    const float ShownAtLeast = 1; // seconds, so that the window doesn't just flash

    bool visible, wantsPurchase;
    double openedAt, nextPriceCheck;
    /// <summary>When the player last pressed the button although the store couldn't be reached.</summary>
    double? nudgedAt;

    public void Show()
    {
        visible = true;
        if (Active)
            return;
        Opacity = 0;
        openedAt = App.Real.Now;
        nudgedAt = null;
        panel.Zoom = Pop(0);
        Active = true;
        RefreshPrice();
        OnboardingModalScope.Watch(this, "no_internet");
    }

    public void Hide() => visible = false;

    /// <summary>Returns true if the player tried to buy while the store couldn't be reached, and resets this.</summary>
    public bool TakePurchaseRequest()
    {
        var wanted = wantsPurchase;
        wantsPurchase = false;
        return wanted;
    }

    void Move()
    {
        var (age, passed) = ((float)(App.Real.Now - openedAt), App.Real.Delta);
        var stays = visible || age < ShownAtLeast;
        Opacity = Geometry.Towards(Opacity, stays ? 1 : 0, passed / (stays ? FadeIn : FadeOut));
        if (!stays && Opacity == 0)
        {
            Active = false;
            return;
        }
        panel.Zoom = !stays ? 0.94f + 0.06f * Opacity : age < PopTime ? Pop(age / PopTime) : 1;
        panel.Position = new(0, -MathF.Sin(1.8f * age) * ArtHeight * 0.0035f, 0);
        spinner.Angle = MathF.Floor(Spokes * age) % Spokes * 360 / Spokes;

        var nudged = (float)(App.Real.Now - nudgedAt ?? HintTime);
        connectToBuy.Active = nudged < HintTime;
        waiting.Active = !connectToBuy.Active;
        buyRect.Position = new(nudged < NudgeTime ? MathF.Sin(48 * nudged) * 14 * (1 - nudged / NudgeTime) : 0, 0, 0);
        buyRect.Zoom = 1 + 0.025f * MathF.Sin(3.6f * age);
        buyButton.Disabled = Purchases.IsUnderWay;
        if (App.Real.Now >= nextPriceCheck)
            RefreshPrice();
    }

    static float Pop(float t) => 1 + 0.12f * MathF.Exp(-4 * t) * MathF.Sin(MathF.Tau * t) - 0.4f * MathF.Pow(1 - t, 4);

    /// <summary>Shows the current price, or the last known one if the store can't be reached.</summary>
    void RefreshPrice()
    {
        nextPriceCheck = App.Real.Now + PriceInterval;
        var cachedPrice = App.Store.Get(PriceKey, "");
        if (Services.Store.Price(NoAdsProduct) is [_, ..] price && price != cachedPrice)
            App.Store.Set(PriceKey, cachedPrice = price);
        buyButton.Text = cachedPrice == "" ? "BUY" : cachedPrice;
    }

    void Tapped()
    {
        var ready = !ConnectionWatch.Offline && Purchases.CanBuy(NoAdsProduct);
        JourneyAnalytics.NoInternetNoAdsTap(ready);
        if (ready)
            Purchases.Buy(NoAdsProduct);
        else
            (wantsPurchase, nudgedAt) = (true, App.Real.Now);
    }
}
