namespace Tollaven;

/// <summary>His legs, his eyes and what he can use.</summary>
public sealed class PlayerArea : Area
{
    public override KeyBinding[] Keys => [new("interact", "E", "Return", "Keypad Enter", "Pad A")];

    public override void Reset() => Game.Store.Set(SimulationMovement.ShownKey, Game.Store.Get(SimulationMovement.ShownKey, true));
}
