using System.Globalization;

namespace Tollaven;

/// <summary>Keeps the last reports for the debug panel. Nothing leaves the player's machine.</summary>
public sealed class EventRing : IEventSink
{
    const int Room = 200;

    readonly Queue<string> lines = new(Room);

    /// <summary>The newest last.</summary>
    public IReadOnlyCollection<string> Lines => lines;
    /// <summary>All there ever were.</summary>
    public int Count { get; private set; }

    public void Send(string name, double value) =>
        Write(value == 0 ? name : string.Create(CultureInfo.InvariantCulture, $"{name}  {value:0.##}"));

    public void Send(string name, IReadOnlyDictionary<string, object>? data) =>
        Write(data is not { Count: > 0 } ? name : $"{name}  {string.Join(", ", data.Select(pair => Text(pair.Key, pair.Value)))}");

    public void Set(string attribute, object? value) => Write(Text(attribute, value ?? "none"));

    static string Text(string key, object value) => string.Create(CultureInfo.InvariantCulture, $"{key}={value}");

    void Write(string line)
    {
        if (lines.Count == Room)
            lines.Dequeue();
        lines.Enqueue(string.Create(CultureInfo.InvariantCulture, $"{Game.App.Real.Now:0.0}  {line}"));
        Count++;
    }
}
