namespace Tollaven;

/// <summary>Finds out whether the internet can be reached.</summary>
public interface IConnectivity : IDisposable
{
    /// <summary>Number of pages that can be requested. If there are none, the game counts as connected.</summary>
    int Pages { get; }
    /// <summary>False if the machine is not connected to any network.</summary>
    bool HasNetwork { get; }
    /// <summary>A counter that changes whenever the machine's networks change.</summary>
    int Network { get; }
    /// <summary>Requests a page. Returns true for any response, whatever its status. Never throws.</summary>
    Task<bool> Answers(int page, CancellationToken abort);
}
