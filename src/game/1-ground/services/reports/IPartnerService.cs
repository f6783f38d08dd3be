namespace Tollaven;

/// <summary>The partner who gets reports of play, for as long as the player agrees.</summary>
public interface IPartnerService
{
    /// <summary>The player agrees. Taking that back ends the session.</summary>
    bool CollectionAllowed { get; set; }
    /// <summary>Null while no session is valid. Each session is another object.</summary>
    IEventSink? Session { get; }

    void StartSession(IReadOnlyDictionary<string, object> metadata, Action<bool> started);
}
