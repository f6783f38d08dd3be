namespace Tollaven;

/// <summary>An outside service that receives reports about how the game is played.</summary>
public interface IEventSink
{
    /// <summary>True once the service accepts reports.</summary>
    bool IsReady { get; }

    /// <summary>Reports an event with its number. The name can have several parts: "Blocked:NoMoney:cola".</summary>
    void Send(string name, double value);
    void Send(string name, IReadOnlyDictionary<string, object>? data = null);
    /// <summary>Sets an attribute of the player. Null removes it.</summary>
    void Set(string attribute, object? value);
}
