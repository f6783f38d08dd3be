using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player's legs, his eyes and what he can use.</summary>
public sealed class PlayerArea : Area
{
    public override KeyBinding[] Keys => [new("interact", "E", "Return", "Keypad Enter", "Pad A")];

    // At a counter, a wallet's key may be the first digit of the change.
    public override void Start(Scene lasting) =>
        Wallet.PlusHeld.While(static () => SimulationSceneComponents.Active?.playerComponents.IsAtServicePoint == true);
}
