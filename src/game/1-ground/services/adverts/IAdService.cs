namespace Tollaven;

public enum AdKind { Rewarded, Interstitial, AppOpen, Banner }

public enum AdStep { Loaded, LoadFailed, Displayed, Clicked, RewardReceived, Hidden, DisplayFailed }

/// <summary>A step in the life of an advert. If it is a failure, the service may add its own error code.</summary>
public readonly record struct AdNews(AdKind Kind, AdStep Step, string? Code = null);

/// <summary>The provider of the adverts, by its name in the reports. Adverts in its test mode earn no money.</summary>
public sealed record AdMediator(string Name, string Country = "", bool TestMode = false);

/// <summary>Loads and shows adverts. It calls back on the main thread, at once or later.</summary>
public interface IAdService
{
    AdMediator Mediator { get; }
    /// <summary>True if the service may report a reward after its advert has closed.</summary>
    bool RewardsLate { get; }
    /// <summary>Seconds until the next rewarded advert. 0 if one is available, or if the time is unknown.</summary>
    double SecondsUntilRewarded { get; }
    /// <summary>Called once, before anything else, as soon as the player's consent allows it.</summary>
    void Start(Action started, Action<AdNews> tell);
    /// <summary>Loads an advert. Ends with Loaded or LoadFailed.</summary>
    void Load(AdKind kind);
    bool IsReady(AdKind kind);
    /// <summary>Shows an advert over the whole window. Ends with Hidden or DisplayFailed.</summary>
    void Show(AdKind kind, string placement = "");
    /// <summary>Shows or hides the banner, a strip of 320 units at the centre of the window's bottom edge.</summary>
    void ShowBanner(bool visible);
}
