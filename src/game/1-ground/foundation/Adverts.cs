using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tells the rest of the game about adverts, so that no other code has to know who shows them.</summary>
public static class Adverts
{
    const string NoAdsKey = "noADToggle";

    /// <summary>Held while an advert covers the window. The station pauses meanwhile.</summary>
    public static Holds Fullscreen { get; } = Game.Holds();
    /// <summary>Held by a counter, a window or a game that needs the bottom of the screen, where the banner would be.</summary>
    public static Holds BannerHidden { get; } = Game.Holds();
    /// <summary>
    /// Held while adverts load. The loading screen and the casino's curtain then stay a little longer, to hide the stutter.
    /// </summary>
    public static Holds Loading { get; } = Game.Holds();

    /// <summary>
    /// True if there are adverts that players don't choose to watch. The line "forced_ads = on" in the settings file switches them on.
    /// </summary>
    public static bool Forced { get; set; }
    public static bool NoAdsBought => Game.Store.Get(NoAdsKey, false);
    public static Signal Removed { get; } = Game.Signal();

    /// <summary>Switches forced adverts off for good.</summary>
    public static void RemoveAds()
    {
        Game.Store.Set(NoAdsKey, true);
        StationPreferenceBatch.Save();
        Removed.Raise();
    }
}
