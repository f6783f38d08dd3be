namespace Tollaven;

public enum AdKind { Rewarded, Interstitial, AppOpen, Banner }

public enum AdStep { Loaded, LoadFailed, Displayed, Clicked, RewardReceived, Hidden, DisplayFailed }

/// <summary>What has become of an advert. A failure may come with the service's own word for it.</summary>
public readonly record struct AdNews(AdKind Kind, AdStep Step, string? Code = null);

/// <summary>Who serves the adverts, as the reports name him. What he pays in his test mode is no revenue.</summary>
public sealed record AdMediator(string Name, string Country = "", bool TestMode = false);

/// <summary>Fetches and shows adverts. It answers on the main thread, at once or later.</summary>
public interface IAdService
{
    AdMediator Mediator { get; }
    /// <summary>It may tell of an advert's reward after its end.</summary>
    bool RewardsLate { get; }
    /// <summary>Until the next advert that pays; 0 when it is there, or when nobody knows.</summary>
    double SecondsUntilRewarded { get; }
    /// <summary>Called once, when the player's consent allows it, and before all else.</summary>
    void Start(Action started, Action<AdNews> tell);
    /// <summary>Fetches an advert. Ends in Loaded or LoadFailed.</summary>
    void Load(AdKind kind);
    bool IsReady(AdKind kind);
    /// <summary>Shows an advert over the whole window. Ends in Hidden or DisplayFailed.</summary>
    void Show(AdKind kind, string placement = "");
    /// <summary>The strip in the middle of the window's foot, 320 wide.</summary>
    void ShowBanner(bool visible);
}
