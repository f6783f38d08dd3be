using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>
/// The tablet's screen: clock and balance at the top, categories at the left, goods in the middle and the cart at the right.
/// </summary>
public sealed class TabletShopUI : Element
{
    public const float CornerRadius = 56;
    const float HeaderHeight = 182;
    /// <summary>How many buttons fit at the side.</summary>
    public const int MostAtSide = 7;

    /// <summary>Size of the screen in the units of its layout.</summary>
    public static readonly Vector2 DesignSize = new(1800, 1165);

    readonly OrderCartManager orders;
    readonly Element shop, brand, harbour;
    readonly Dictionary<TabletEntry, TabletTab> tabs = [];
    readonly Dictionary<TabletEntry, TabletPage> pages = [];
    readonly Label clock;
    readonly TabletBalance balance;

    public TabletShopUI(OrderCartManager orders, TabletEntry[] entries) : base("Screen")
    {
        this.orders = orders;
        // Two panels with round corners. The third covers the corners where they meet.
        Add(new Panel(Header with { Radius = CornerRadius })).Put(0, 0, DesignSize.X, HeaderHeight + CornerRadius);
        Add(new Panel(Background with { Radius = CornerRadius })).Put(0, HeaderHeight, DesignSize.X, DesignSize.Y - HeaderHeight);
        Add(new Panel(BelowHeader)).Put(0, HeaderHeight, DesignSize.X, CornerRadius);
        Add(new Panel(HeaderLine)).Put(0, HeaderHeight, DesignSize.X, 3);

        brand = Add(new Element("Brand"));
        brand.Add(new Panel(Logo)).Put(52, 61, 84, 84);
        brand.Add(Icon("Fuel")).Put(64, 70, 60, 66);
        brand.Add(new Label("TOLLAVEN", Heavy(46, Ink, Align.Start) with { Spacing = 0.02f }) { Verbatim = true }).Put(154, 62, 330, 52);
        brand.Add(new Label("STATION MARKET", Text(24, NavInk, weight: "600SemiBold") with { Spacing = 0.06f }))
            .Put(156, 114, 500, 30);
        harbour = Add(new TabletHarbourShop());
        Add(Icon("Wifi", NavInk)).Put(1580, 23, 36, 30);
        Add(new TabletBattery()).Put(1630, 28, 32, 20);
        clock = Add(new Label("", Text(24, Ink, Align.End) with { EvenDigits = true })).Put(1668, 22, 80, 32);

        balance = Add(new TabletBalance().Put(1482, 70, 270, 68));

        shop = Add(new Element("Shop"));
        Goods = shop.Add(new TabletCatalogue(orders, [.. entries.OfType<TabletCategory>()]));
        Cart = shop.Add(new TabletCart(orders).Put(1340, 202, 434, 930));
        var side = Add(new Column("Side") { Gap = 15 }.Put(27, 202, 278, 134 * MostAtSide));
        var links = Add(new Row("Pages") { Along = 1, Gap = 10 }.Put(700, 74, 754, 60));
        foreach (var entry in entries.OrderBy(entry => entry.Place))
        {
            tabs[entry] = entry.IsLink
                ? links.Add(new TabletTab(entry.Title, Icon(entry.Icon), 45, 25, () => Select(entry), isLink: true))
                : side.Add(new TabletTab(entry.Title, Icon(entry.Icon), 67, 28, () => Select(entry)) { Height = 119 });
            entry.Fit?.Invoke(tabs[entry]);
            if (entry.Page != null)
                pages[entry] = Add(entry.Page());
        }
        ShowEntries();
        Select(TabletCategory.Market);
        Add(new EachFrame(Tick));
    }

    public TabletCatalogue Goods { get; }
    public TabletCart Cart { get; }

    /// <summary>The entry whose page or goods are shown.</summary>
    public TabletEntry Selected { get; private set; } = TabletCategory.Market;
    public TabletPage? ShownPage => pages.GetValueOrDefault(Selected);

    public bool HarbourMode => orders.harbour;
    /// <summary>The main goods of the shop that is shown.</summary>
    TabletCategory Market => HarbourMode ? TabletCategory.HarbourMarket : TabletCategory.Market;

    TabletEntry EntryOf<T>() => pages.Single(page => page.Value is T).Key;
    bool IsShown(TabletEntry entry) => entry.Shown.HasFlag(HarbourMode ? Shops.Harbour : Shops.Station);

    /// <summary>Switches between the boat market's shop and the station's. Does nothing if the player has no boat market.</summary>
    public void ShowHarbour(bool on)
    {
        on &= HarbourMarket.Orders != null;
        if (on == HarbourMode)
            return;
        orders.SetHarbour(on);
        Goods.SetHarbour(on);
        foreach (var page in pages.Values)
            page.SetHarbour(on);
        ShowEntries();
        Select(on ? Market : tabs.Keys.First(entry => entry.Title == Selected.Title && IsShown(entry)));
    }

    void ShowEntries()
    {
        (brand.Active, harbour.Active) = (!HarbourMode, HarbourMode);
        foreach (var (entry, tab) in tabs)
        {
            if (entry.Shown != Shops.Both)
                tab.Active = IsShown(entry);
            tab.InHarbourShop = HarbourMode;
        }
    }

    T Page<T>() where T : TabletPage => (T)pages[EntryOf<T>()];

    public T Show<T>() where T : TabletPage
    {
        Select(EntryOf<T>());
        return Page<T>();
    }

    public void Select(TabletEntry selected)
    {
        if (selected is TabletCategory category)
            Goods.Show(category);
        else if (selected.Page == null)
            return;
        Selected = selected;
        Cart.GoesToHarbour = HarbourMode && selected != TabletCategory.Fuel;
        shop.Active = selected is TabletCategory;
        foreach (var (entry, page) in pages)
            page.Active = entry == selected;
        foreach (var (entry, tab) in tabs)
            tab.Selected = entry == selected;
    }

    /// <summary>The button to press next on the way to this item's card. Null if the card's list is already shown.</summary>
    public Button? NavigationForOnboarding(OrderItemData item)
    {
        var category = tabs.Keys.OfType<TabletCategory>().First(category => IsShown(category) && category.Holds(item));
        return category != Selected ? tabs[category] : Goods.TabTo(item);
    }

    /// <summary>The button that leads to the page with the businesses. Null if that page is already shown.</summary>
    public Button? ExpandNavigationForOnboarding => ShownPage is TabletExpandPage ? null : tabs[EntryOf<TabletExpandPage>()];

    public Button? ExpandUnlockForOnboarding(string id) => (ShownPage as TabletExpandPage)?.UnlockButton(id);

    void Tick()
    {
        var now = App.Calendar.Local;
        clock.Show($"{now.Hour:00}:{now.Minute:00}");
        balance.Show(ShownPage?.Balance ?? Currency.Cash);
    }
}
