using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the adverts and the rest of the game must know of each other, whoever shows them.</summary>
public static class Adverts
{
    const string NoAdsKey = "noADToggle";

    /// <summary>Held while an advert covers the window: the station waits.</summary>
    public static Holds Fullscreen { get; } = Game.Holds();
    /// <summary>Taken by a counter, a window or a game that needs the foot of the screen, where the banner would be.</summary>
    public static Holds BannerHidden { get; } = Game.Holds();
    /// <summary>Held while they load. A cover that then stays a moment longer hides a stall.</summary>
    public static Holds Loading { get; } = Game.Holds();

    /// <summary>The player is to see adverts that he didn't ask for. The town's own shops don't need them.</summary>
    public static bool Forced { get; set; }
    public static bool NoAdsBought => Game.Store.Get(NoAdsKey, false);
    public static Signal Removed { get; } = Game.Signal();

    /// <summary>No more forced adverts, in this run and all later ones.</summary>
    public static void RemoveAds()
    {
        Game.Store.Set(NoAdsKey, true);
        StationPreferenceBatch.Save();
        Removed.Raise();
    }
}
