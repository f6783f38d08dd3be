namespace Tollaven;

/// <summary>Finds out whether the internet is there.</summary>
public interface IConnectivity : IDisposable
{
    /// <summary>How many pages there are to ask. With none, the game counts as connected.</summary>
    int Pages { get; }
    /// <summary>The machine is plugged into something.</summary>
    bool HasNetwork { get; }
    /// <summary>Another number whenever the machine's networks have changed.</summary>
    int Network { get; }
    /// <summary>Whether the page answered, with whatever status. It never fails.</summary>
    Task<bool> Answers(int page, CancellationToken abort);
}
