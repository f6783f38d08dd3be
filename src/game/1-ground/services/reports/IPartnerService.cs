namespace Tollaven;

/// <summary>The partner that receives reports about how the game is played, as long as the player agrees.</summary>
public interface IPartnerService
{
    /// <summary>True if the player has agreed. Setting it to false ends the session.</summary>
    bool CollectionAllowed { get; set; }
    /// <summary>Null without a valid session. Each session is a new object.</summary>
    IEventSink? Session { get; }

    void StartSession(IReadOnlyDictionary<string, object> metadata, Action<bool> started);
}
