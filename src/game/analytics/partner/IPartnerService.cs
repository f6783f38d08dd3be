namespace Tollaven;

/// <summary>The partner who gets reports of play, for as long as the player agrees.</summary>
public interface IPartnerService
{
    /// <summary>Taking it back ends the session.</summary>
    bool CollectionAllowed { get; set; }
    /// <summary>Null while none is valid. Each session is another object.</summary>
    IEventSink? Session { get; }

    void StartSession(IReadOnlyDictionary<string, object> metadata, Action<bool> started);
}
