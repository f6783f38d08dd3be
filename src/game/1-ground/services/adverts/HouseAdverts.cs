/*
 * Serves adverts from a fixed list and reports each step through the callback that Start receives.
 * Show opens an AdvertWindow, which calls Pay if a rewarded showing runs to its end, and its
 * closing reports Hidden. Pay starts a rest that holds back only rewarded adverts; IsReady applies
 * it, but Show does not check, so callers ask IsReady first.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The built-in advert service. It shows adverts for the town's own shops, and connects to nothing.</summary>
public sealed class HouseAdverts : IAdService
{
    static readonly Advert[] adverts =
    [
        new("TWO SCOOPS", "Ice cream so good, the seagulls queue up.", "icons/IceCream", "#FFD6E4", "#FF8FB6",
            "icons/Gull", VisitorMove.Hopping),
        new("LIGHTHOUSE TOURS", "Twice around the lighthouse. Sea air is free.", "slot/lifebuoy", "#C9F1FF", "#5FC3EE",
            "slot/sailboat", VisitorMove.Sailing),
        new("THE EARLY GULL", "Coffee that wakes up even the harbour master.", "icons/Coffee", "#FFE9C2", "#E9B46C",
            "icons/Cat", VisitorMove.Hopping),
        new("OTTO'S TACKLE SHOP", "The fish know the name. They are worried.", "products/FishingLures", "#D5F5DC", "#6FCB94",
            "icons/Fish", VisitorMove.Leaping),
    ];

    const double Rest = 300; // seconds between two rewards; prices and levels are balanced for it
    const string RestKey = "Ads.RestsUntilUtc";

    int next;
    // The pause ends as soon as one of these times has passed. The date also advances while the game is closed. The clock still advances
    // if the player sets the date back.
    DateTime restsUntilUtc = Game.Store.GetInstant(RestKey);
    /// <summary>
    /// Each launch starts with a full rest on this clock, so only the saved date can end it sooner.
    /// </summary>
    double restsUntil = Game.App.Real.Now + Rest;
    AdvertWindow? shown;
    Canvas? banner;
    Action<AdNews> tell = _ => { };

    public AdMediator Mediator { get; } = new("house");
    public bool RewardsLate => false;
    /// <summary>
    /// The shorter wait counts. With 140 seconds left by the date and 300 by the clock, it is 140;
    /// if the date is set back an hour, the clock still limits it to 300. The lower bound makes it
    /// exactly 0 afterwards, which IsReady compares with.
    /// </summary>
    public double SecondsUntilRewarded =>
        Math.Max(0, Math.Min(restsUntil - Game.App.Real.Now, (restsUntilUtc - Game.App.Calendar.Utc).TotalSeconds));

    public void Start(Action started, Action<AdNews> tell)
    {
        this.tell = tell;
        started();
    }

    public void Load(AdKind kind) => tell(new(kind, AdStep.Loaded));
    public bool IsReady(AdKind kind) => shown is not { IsDestroyed: false } && (kind != AdKind.Rewarded || SecondsUntilRewarded == 0);

    public void Show(AdKind kind, string placement)
    {
        // All kinds share this counter. A rewarded showing plays the whole list from here, for
        // example 2, 3, 0, 1, and the others play one advert.
        var first = next++ % adverts.Length;
        shown = Game.Lasting.Add(kind == AdKind.Rewarded
            ? new AdvertWindow([.. adverts[first..], .. adverts[..first]], Pay)
            : new AdvertWindow([adverts[first]], earned: null));
        // The window is destroyed before Hidden is reported, because IsReady refuses every kind
        // while it exists.
        shown.Closed.Add(() =>
        {
            shown.Destroy();
            tell(new(kind, AdStep.Hidden));
        });
        shown.Open();
        tell(new(kind, AdStep.Displayed));
    }

    void Pay()
    {
        using var _ = StationPreferenceBatch.Begin();
        // Both ends are set before the reward is reported, so a listener that asks at once already
        // sees the new rest.
        restsUntil = Game.App.Real.Now + Rest;
        restsUntilUtc = Game.App.Calendar.Utc.AddSeconds(Rest);
        Game.Store.SetInstant(RestKey, restsUntilUtc);
        StationPreferenceBatch.Save();
        tell(new(AdKind.Rewarded, AdStep.RewardReceived));
    }

    public void ShowBanner(bool visible)
    {
        // The banner is built when first shown, then only switched on and off. Hiding it before
        // that does nothing.
        if (visible && banner == null)
        {
            var advert = adverts[^1];
            banner = Game.Lasting.Add(new Canvas("Banner") { Hit = Hit.BranchThrough });
            var strip = banner.Add(new Row { Anchor = Anchor.Bottom, Size = new(320, 50), Padding = new(10, 4, 14, 4), Gap = 8 })
                .On(Style.Card, 12);
            strip.Add(new PictureView(Game.App.Assets.Picture(advert.Picture)) { Width = 40 });
            strip.Add(new Label(advert.Shop, StationUITheme.Text(TextRole.Action, size: 20)) { Grow = 1 });
        }
        if (banner != null)
            banner.Active = visible;
    }
}
