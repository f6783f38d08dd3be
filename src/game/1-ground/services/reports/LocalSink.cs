namespace Tollaven;

/// <summary>Stand-in for a service that receives reports. It writes them into the ring, under the name of the channel.</summary>
public sealed class LocalSink(EventRing ring, string channel) : IEventSink
{
    public bool IsReady => true;

    public void Send(string name, double value) => ring.Write(new(Game.App.Real.Now, channel, name, value));

    public void Send(string name, IReadOnlyDictionary<string, object>? data) =>
        ring.Write(new(Game.App.Real.Now, channel, name, null, data));

    public void Set(string attribute, object? value) =>
        Send(Report.Attribute, new Dictionary<string, object> { [attribute] = value ?? "none" });
}
