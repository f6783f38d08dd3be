namespace Tollaven;

/// <summary>The shop in the player's hands.</summary>
public sealed class TabletArea : Area
{
    public override KeyBinding[] Keys =>
    [
        new("shop", "Tab"),
        new("harbour", "H"),
    ];
}
