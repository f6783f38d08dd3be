namespace Tollaven;

/// <summary>The tablet, on which the player orders goods and buys businesses.</summary>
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
