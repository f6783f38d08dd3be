namespace Tollaven;

/// <summary>Somebody outside who wants to know how the game is played.</summary>
public interface IEventSink
{
    /// <summary>He has started and listens.</summary>
    bool IsReady { get; }

    /// <summary>Something happened: "Blocked:NoMoney:cola", with the number that belongs to it.</summary>
    void Send(string name, double value);
    void Send(string name, IReadOnlyDictionary<string, object>? data = null);
    /// <summary>Something is so from now on; null: it no longer is.</summary>
    void Set(string attribute, object? value);
}
