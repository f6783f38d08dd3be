/*
 * Lays out the tablet's whole screen and decides which part of it is seen. Goods and cart sit
 * together in one shop element, and the pages stand beside it; SelectTop shows one of these and
 * hides the rest. The tabs at the side go through SelectCategory, which sets the goods first,
 * while the links in the header go straight to SelectTop. Tick keeps clock and balance up to date
 * every frame.
 */
using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>
/// The tablet's screen: clock and balance above, what can be ordered at the left, its goods in the middle and the cart at the right.
/// </summary>
public sealed class TabletShopUI : Element
{
    public const float CornerRadius = 56;
    const float HeaderHeight = 182;

    /// <summary>Its measures count in a screen of this size.</summary>
    public static readonly Vector2 DesignSize = new(1800, 1165);

    readonly Element shop;
    readonly Dictionary<TabletCategory, TabletTab> categories = [];
    /// <summary>
    /// The shop itself is not in here, so choosing it leaves no link selected.
    /// </summary>
    readonly Dictionary<Element, TabletTab> topNavigation = [];
    readonly Label clock, balance;
    /// <summary>
    /// NaN is unequal to every number, so the first Tick writes the balance whatever it is.
    /// </summary>
    float previousBalance = float.NaN;

    public TabletShopUI(OrderCartManager orders) : base("Screen")
    {
        // Round above and below, with a straight piece over the joint.
        Add(new Panel(Header with { Radius = CornerRadius })).Put(0, 0, DesignSize.X, HeaderHeight + CornerRadius);
        Add(new Panel(Background with { Radius = CornerRadius })).Put(0, HeaderHeight, DesignSize.X, DesignSize.Y - HeaderHeight);
        Add(new Panel(BelowHeader)).Put(0, HeaderHeight, DesignSize.X, CornerRadius);
        Add(new Panel(HeaderLine)).Put(0, HeaderHeight, DesignSize.X, 3);

        Add(new Panel(Logo)).Put(52, 61, 84, 84);
        Add(Icon("Fuel")).Put(64, 70, 60, 66);
        Add(new Label("TOLLAVEN", Heavy(46, Ink, Align.Start) with { Spacing = 0.02f }) { Verbatim = true }).Put(154, 62, 330, 52);
        Add(new Label("STATION MARKET", Text(24, NavInk, weight: "600SemiBold") with { Spacing = 0.06f })).Put(156, 114, 500, 30);
        Add(Icon("Wifi", NavInk)).Put(1580, 23, 36, 30);
        Add(Icon("Battery")).Put(1630, 24, 32, 28);
        clock = Add(new Label("", Text(24, Ink, Align.End) with { EvenDigits = true })).Put(1668, 22, 80, 32);

        Add(new Panel(White with { Radius = 34 })).Put(1482, 70, 270, 68);
        Add(Icon("Cash")).Put(1499, 80, 52, 48);
        balance = Add(new Label("", Heavy(36, Ink))).Put(1558, 70, 170, 68);

        shop = Add(new Element("Shop"));
        Goods = shop.Add(new TabletCatalogue(orders));
        Cart = shop.Add(new TabletCart(orders).Put(1340, 202, 434, 930));
        // A tab's height comes from how many are stored already: the first stands at 202, the next
        // at 336.
        foreach (var category in TabletCategory.All)
            categories[category] = Add(new TabletTab(category.Title, category.Icon, 67, 28, () => SelectCategory(category))
                .Put(27, 202 + 134 * categories.Count, 278, 119));

        var links = Add(new Row("Pages") { Along = 1, Gap = 10 }.Put(700, 74, 754, 60));
        foreach (var page in (TabletPage[])[new TabletStatistics(), new TabletMessages()])
            topNavigation[Add(page)] = links.Add(new TabletTab(page.Name, page.Name, 45, 25, () => SelectTop(page), isLink: true));
        // Has to follow both loops, since SelectTop goes through the tabs and links they store. It
        // also gives the catalogue its first heading and list.
        SelectCategory(TabletCategory.Market);
        Add(new EachFrame(Tick));
    }

    public TabletCatalogue Goods { get; }
    public TabletCart Cart { get; }

    public void SelectCategory(TabletCategory category)
    {
        // Must come before SelectTop, which compares the tabs with Goods.selectedCategory.
        Goods.Show(category);
        SelectTop(shop);
    }

    void SelectTop(Element selected)
    {
        shop.Active = shop == selected;
        foreach (var (page, link) in topNavigation)
            link.Selected = page.Active = page == selected;
        // No category is lit while a page is open, though the catalogue remembers its own.
        foreach (var (category, tab) in categories)
            tab.Selected = shop.Active && category == Goods.selectedCategory;
    }

    /// <summary>What to press next on the way to this item's card; null when the list with it is shown.</summary>
    public Button? NavigationForOnboarding(OrderItemData item)
    {
        // Throws for an item that no category holds.
        var category = TabletCategory.All.First(category => category.Holds(item));
        // The category comes before the aisle. For a drink, with Fuel open and Snacks chosen last,
        // this gives the Market tab, then the Drinks tab, then null.
        if (!shop.Active || category != Goods.selectedCategory)
            return categories[category];
        return category.HasAisles && item.aisle != Goods.selectedMarketTab ? Goods.TabOf(item.aisle) : null;
    }

    void Tick()
    {
        var now = App.Calendar.Local;
        clock.Show($"{now.Hour:00}:{now.Minute:00}");
        var money = The.Cash.money;
        // The text is made only when the amount differs; the assignment inside the call remembers
        // it for the next frame.
        if (money != previousBalance)
            balance.Text = StationCurrencyFormatter.Balance(previousBalance = money);
    }
}
