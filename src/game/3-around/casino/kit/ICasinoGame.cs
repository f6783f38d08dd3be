namespace Tollaven;

/// <summary>A slot machine or table, as the guests see it. It is a component of the game's top node.</summary>
public interface ICasinoGame
{
    /// <summary>True while the player plays this game. Guests who sit there get up.</summary>
    bool IsOpen { get; }

    /// <summary>Called when a guest has placed a bet. Roulette then spins its wheel, only for show.</summary>
    void BeginAmbientSpin(float duration) { }
}
