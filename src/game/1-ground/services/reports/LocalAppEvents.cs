namespace Tollaven;

/// <summary>Stand-in for the social network. It adds the milestones to the game's own reports.</summary>
public sealed class LocalAppEvents(IEventSink sink) : IAppEventsService
{
    public bool IsInitialised { get; private set; }

    public void Initialise(string appId, Action done)
    {
        IsInitialised = true;
        done();
    }

    public void SetCollection(bool allowed) => sink.Set("collection", allowed);
    public void Activate() => sink.Send("ActivateApp");
    public void Log(string name, IReadOnlyDictionary<string, object> data) => sink.Send(name, data);
}
