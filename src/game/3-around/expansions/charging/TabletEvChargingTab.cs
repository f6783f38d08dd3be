using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The tablet's shop for chargers. Until the player owns the lot, it only explains how to get it.</summary>
public static class TabletEvChargingTab
{
    public static readonly TabletCategory Category = new("EV Charging", "Chargers for your EV charging lot", "EvPlug", 30,
        item => item.furnitureType == Furnitures.FurnitureTypes.EvCharger)
    {
        Lock = new(() => Locked, "Unlock the charging lot to buy chargers", LockedPanel),
        Shown = Shops.Station,
        Fit = AddLockBadge,
    };

    static bool Locked => !StationExpansions.IsOwned(ChargingArea.Id);

    static void AddLockBadge(TabletTab tab)
    {
        var badge = tab.Add(new Panel(new(23, new Coat(0, "#FFFFFF"), new Coat(4, "#2C3E57")))).Put(240, -12, 46, 46);
        badge.Add(Icon("LockWhite", margin: 12));
        tab.Add(new EachFrame(() =>
        {
            if (badge.Active && !Locked && tab.Selected)
                The.Tablet.Select(Category);
            badge.Active = Locked;
            tab.Faint = Locked && !tab.Selected;
        }));
    }

    static Element LockedPanel()
    {
        var entry = StationExpansionCatalog.Find(ChargingArea.Id)!;
        var panel = new Panel(White).Put(494, 330, 660, 620);
        panel.Add(new Element { Clips = true, ClipRadius = 18 }).Put(130, 26, 400, 250)
            .Add(new PictureView(Game.App.Assets.Picture(entry.image)) { Sizing = Sizing.Cover });
        panel.Add(new Label(entry.title, Text(34, Ink, Align.Centre))).Put(30, 296, 600, 46);
        var plain = Plain(24, NavInk) with { Across = Align.Centre };
        panel.Add(new Label("Unlock the charging lot in Expand.", plain)).Put(30, 350, 600, 34);
        panel.Add(new Label("It opens with one charger; buy the rest here.", plain)).Put(30, 384, 600, 34);
        var needs = $"Level {entry.requiredLevel}  ·  {StationCurrencyFormatter.Balance(entry.price)}";
        panel.Add(new Panel(PaleBlue with { Radius = 23 })).Put(160, 440, 340, 46).Add(new Label(needs, Text(24, Ink, Align.Centre)));
        panel.Add(new TabletButton("Tablet EV open expand", BlueFace with { Radius = 36 },
                () => The.Tablet.Show<TabletExpandPage>().Focus(entry.id))).Put(160, 512, 340, 72)
            .Add(new Label("Open Expand", Text(28, Colour.White, Align.Centre)));
        return panel;
    }
}
