using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The tablet's screen: clock and balance above, what can be ordered at the left, its goods in the middle and the cart at the right.</summary>
public sealed class TabletShopUI : Element
{
    /// <summary>Its measures count in a screen of this size.</summary>
    public static readonly Vector2 DesignSize = new(1800, 1165);

    const float CornerRadius = 56;

    readonly Element catalogue;
    readonly TabletCatalogue[] categories;
    readonly TabletTab[] categoryTabs;
    readonly Row navigation;
    readonly (TabletTab Tab, Element Page)[] pages;
    readonly Label clock, balance;
    int selectedCategory;

    public TabletShopUI(OrderCartManager cart) : base("Screen")
    {
        Add(new Element { Clips = true, ClipRadius = CornerRadius, Content = { new Panel(Background), new Panel(Header) { Height = 182, Anchor = Anchor.TopSide } } });
        Add(new Panel(HeaderLine)).Put(0, 182, DesignSize.X, 3);

        Add(new Panel(Logo)).Put(52, 61, 84, 84);
        Add(new PictureView(StationUITheme.Icon("Fuel")) { Sizing = Sizing.Visible }).Put(64, 70, 60, 66);
        Add(new Label("TOLLAVEN", Heavy(46, Ink, Align.Start) with { Spacing = 0.02f }) { Verbatim = true }).Put(154, 62, 330, 52);
        Add(new Label("STATION MARKET", Text(24, NavInk, weight: "600SemiBold") with { Spacing = 0.06f })).Put(156, 114, 330, 30);
        Add(new PictureView(StationUITheme.Icon("Wifi")) { Tint = NavInk }).Put(1580, 22, 36, 32);
        Add(new PictureView(StationUITheme.Icon("Battery"))).Put(1632, 24, 28, 28);
        clock = Add(new Label("", Text(24, Ink, Align.End) with { EvenDigits = true })).Put(1668, 22, 80, 32);

        Add(new Panel(White with { Radius = 34 })).Put(1482, 70, 270, 68);
        Add(new PictureView(StationUITheme.Icon("Cash")) { Sizing = Sizing.Visible }).Put(1499, 80, 52, 48);
        balance = Add(new Label("", Heavy(36, Ink))).Put(1558, 70, 170, 68);

        catalogue = Add(new Element("Catalogue") { Content = { new TabletCart(cart).Put(1340, 202, 434, 930) } });
        categories = [.. TabletCategory.All.Select(category => catalogue.Add(new TabletCatalogue(category, cart)))];
        categoryTabs = [.. TabletCategory.All.Select((category, i) =>
            Add(new TabletTab(category.Title, category.Icon, 67, 28, () => SelectCategory(i)).Put(27, 202 + 134 * i, 278, 119)))];

        navigation = Add(new Row("Pages") { Along = 1, Gap = 10 }.Put(900, 74, 554, 60));
        pages = [Page("Statistics", "Statistics", new TabletStatistics()), Page("Messages", "Messages", new TabletMessages())];
        SelectCategory(0);
        Add(new Watcher(this));
    }

    (TabletTab, Element) Page(string name, string icon, Element page)
    {
        var tab = navigation.Add(new TabletTab(name, icon, 45, 25, () => SelectPage(page), isLink: true) { Size = new(212, 60) });
        return (tab, Add(page.Put(324, 202, 1450, 930)));
    }

    public void SelectCategory(int index)
    {
        selectedCategory = index;
        SelectPage(null);
    }

    /// <summary>Null goes back to the goods.</summary>
    void SelectPage(Element? selected)
    {
        catalogue.Active = selected == null;
        foreach (var (tab, page) in pages)
            tab.Selected = page.Active = page == selected;
        for (var i = 0; i < categories.Length; i++)
            categoryTabs[i].Selected = categories[i].Active = selected == null && i == selectedCategory;
    }

    sealed class Watcher(TabletShopUI screen) : Component
    {
        protected override void Update()
        {
            screen.pages[1].Tab.Active = TabletMessages.Tasks.Any(); // a new player has none yet
            var now = App.Calendar.Local;
            screen.clock.Show($"{now.Hour:00}:{now.Minute:00}");
            screen.balance.Text = StationCurrencyFormatter.Balance(SimulationGameComponents.Instance!.moneyManager.money);
        }
    }
}
