namespace Tollaven;

/// <summary>Shows adverts.</summary>
public interface IAdService
{
    /// <summary>Still fetching something that a loading cover could hide.</summary>
    bool IsLoading { get; }
    /// <summary>A spot that pays for watching can begin now.</summary>
    bool IsRewardedReady { get; }
    /// <summary>Until the next one; 0 when it is there, or when nobody knows.</summary>
    double SecondsUntilRewarded { get; }
    /// <summary>Calls earned when the player has watched enough, and then in every case closed: never the other way round.</summary>
    void ShowRewarded(string placement, Action earned, Action closed);
    /// <summary>The strip at the foot of the window.</summary>
    void ShowBanner(bool visible);
}
