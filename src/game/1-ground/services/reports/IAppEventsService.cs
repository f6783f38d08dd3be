namespace Tollaven;

/// <summary>A social network that receives a few milestones. Any call may throw.</summary>
public interface IAppEventsService
{
    bool IsInitialised { get; }
    void Initialise(string appId, Action done);
    /// <summary>Sets whether the network may also collect events automatically and use the player's advertising id.</summary>
    void SetCollection(bool allowed);
    /// <summary>Reports that the player has started the game or returned to it.</summary>
    void Activate();
    void Log(string name, IReadOnlyDictionary<string, object> data);
}
