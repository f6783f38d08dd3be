using Tollaven.Engine;

namespace Tollaven;

/// <summary>Walking, aiming, carrying and using things.</summary>
public sealed class PlayerArea : Area
{
    public override KeyBinding[] Keys => [new("interact", "E", "Return", "Keypad Enter", "Pad A")];

    // At a counter, the wallets' keys 1, 2 and 3 are digits of the change.
    public override void Start(Scene lasting) =>
        Wallet.PlusHeld.While(static () => SimulationSceneComponents.Active?.playerComponents.IsAtServicePoint == true);
}
