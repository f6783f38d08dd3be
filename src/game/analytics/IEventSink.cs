using System.Globalization;

namespace Tollaven;

/// <summary>Somebody outside who wants to know how the game is played.</summary>
public interface IEventSink
{
    /// <summary>Something happened: "Blocked:NoMoney:cola", with the number that belongs to it.</summary>
    void Send(string name, double value);
    void Send(string name, IReadOnlyDictionary<string, object>? data = null);
    /// <summary>Something is so from now on; null: it no longer is.</summary>
    void Set(string attribute, object? value);
}

/// <summary>Keeps the last reports for the debug panel. Nothing leaves the player's machine.</summary>
public sealed class EventRing : IEventSink
{
    const int Room = 200;

    readonly Queue<string> lines = new(Room);

    /// <summary>The newest last.</summary>
    public IReadOnlyCollection<string> Lines => lines;
    /// <summary>All there ever were.</summary>
    public int Count { get; private set; }

    public void Send(string name, double value) => Write(value == 0 ? name : string.Create(CultureInfo.InvariantCulture, $"{name}  {value:0.##}"));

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
