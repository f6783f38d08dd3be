namespace Tollaven;

/// <summary>A social network that wants to hear of a few milestones. Any call may throw.</summary>
public interface IAppEventsService
{
    bool IsInitialised { get; }
    void Initialise(string appId, Action done);
    /// <summary>Whether the network may log by itself, and learn the player's advertiser id.</summary>
    void SetCollection(bool allowed);
    /// <summary>The player has come to the game, or back to it.</summary>
    void Activate();
    void Log(string name, IReadOnlyDictionary<string, object> data);
}
