namespace Tollaven;

/// <summary>Values that whoever ships the game can change afterwards.</summary>
public interface IRemoteConfig
{
    /// <summary>Hands the values over on the game's thread, or null when they could not be had.</summary>
    void Fetch(Action<IReadOnlyDictionary<string, string>?> fetched);
}
