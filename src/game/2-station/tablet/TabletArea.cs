namespace Tollaven;

/// <summary>The shop in the player's hands.</summary>
public sealed class TabletArea : Area, IOnTablet
{
    public override KeyBinding[] Keys =>
    [
        new("shop", "Tab"),
        new("harbour", "H"),
    ];

    public TabletEntry[] TabletEntries =>
    [
        TabletCategory.Market,
        TabletCategory.Fuel,
        new("Statistics", "Statistics", 20) { IsLink = true, Shown = Shops.Station, Page = () => new TabletStatistics() },
    ];
}
