namespace Tollaven;

/// <summary>Stand-in for the partner's service. It writes the reports into the ring.</summary>
public sealed class LocalPartner(EventRing ring) : IPartnerService
{
    public bool CollectionAllowed
    {
        get;
        set => (field, Session) = (value, value ? Session : null);
    }

    public IEventSink? Session { get; private set; }

    public void StartSession(IReadOnlyDictionary<string, object> metadata, Action<bool> started)
    {
        Session = CollectionAllowed ? new LocalSink(ring, "partner") : null;
        Session?.Send("session_started", metadata);
        started(Session != null);
    }
}
