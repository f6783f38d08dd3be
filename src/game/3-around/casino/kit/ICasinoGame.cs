namespace Tollaven;

/// <summary>A machine or a table, as the guests know it. It sits on the game's top node.</summary>
public interface ICasinoGame
{
    /// <summary>The player is at it: whoever plays there gets up.</summary>
    bool IsOpen { get; }

    /// <summary>A guest has made his bet: the wheel turns for show.</summary>
    void BeginAmbientSpin(float duration) { }
}
