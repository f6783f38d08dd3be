namespace Tollaven;

/// <summary>Provides values that the publisher can change after a release.</summary>
public interface IRemoteConfig
{
    /// <summary>Calls back on the game's thread, with null if the values could not be fetched.</summary>
    void Fetch(Action<IReadOnlyDictionary<string, string>?> fetched);
}
