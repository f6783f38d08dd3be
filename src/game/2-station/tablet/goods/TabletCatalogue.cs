using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The goods of one category as cards, sorted by the level that they require.</summary>
public sealed class TabletCatalogue : Element
{
    const float ListFoot = 1129, ListTop = 297, ListTopBelowTabs = 405;

    readonly PictureView headingIcon;
    readonly Element headingAnchor;
    readonly Label sectionTitle, sectionSubtitle;
    readonly Dictionary<TabletSection, TabletTab> tabs = [];
    /// <summary>The tab that was last chosen in each category.</summary>
    readonly Dictionary<TabletCategory, TabletSection> chosen = [];
    readonly Dictionary<TabletCategory, Element> lockedPanels = [];
    readonly Scroll scroll;
    readonly OrderItemUI[] cards;

    public TabletCatalogue(OrderCartManager cart, TabletCategory[] categories) : base("Goods")
    {
        headingIcon = Add(new PictureView { Sizing = Sizing.Visible }).Put(334, 208, 56, 56);
        headingAnchor = Add(TabletHarbourShop.Badge(SeaBlue, 10)).Put(332, 206, 60, 60);
        sectionTitle = Add(new Label("", Text(44, Ink))).Put(408, 197, 900, 50);
        sectionSubtitle = Add(new Label("", Plain(24, NavInk))).Put(410, 253, 900, 30);
        foreach (var category in categories)
        {
            if (category.Lock != null)
                lockedPanels[category] = Add(category.Lock.Panel());
            var pitch = category.Sections.Length > 3 ? 252 : 300;
            foreach (var (i, section) in category.Sections.Index())
                tabs[section] = Add(new TabletTab(section.Title, Artwork(section.Picture), 53, 27, () => Select(section))
                    .Put(324 + pitch * i, 305, pitch - 8, 86));
        }

        scroll = Add(new Scroll(new Grid(4) { Cell = OrderItemUI.CardSize, Gap = new(18.66f, 18), Padding = new(10, 8, 20, 30) })
        { WheelStep = 140 });
        scroll.Add(new ScrollThumb(scroll, Thumb, 6));
        Add(new Panel(MoreBelow)).Put(314, ListFoot - 40, 1016, 42);
        cards = [.. Catalogue.Items.Where(item => categories.Any(category => category.Holds(item)))
            .OrderBy(item => item.furnitureType != Furnitures.FurnitureTypes.SelfCheckout).ThenBy(item => item.levelToOrder)
            .Select(item => scroll.Content.Add(new OrderItemUI(item, cart)))];
    }

    public TabletCategory selectedCategory { get; private set; } = TabletCategory.Market;
    TabletSection? SelectedSection => chosen.GetValueOrDefault(selectedCategory) ?? selectedCategory.Sections.FirstOrDefault();

    /// <summary>The tab of the current category that shows this item. Null if no tab has to be pressed.</summary>
    public Button? TabTo(OrderItemData item) =>
        selectedCategory.Sections.FirstOrDefault(section => section.Holds(item)) is { } own && own != SelectedSection ? tabs[own] : null;

    public bool Sells(OrderItemData item) => cards.Any(card => card.itemData == item);
    public OrderItemUI CardOf(OrderItemData item) => cards.First(card => card.itemData == item);

    public bool IsInSight(OrderItemUI card) => scroll.OnScreen.Contains(card.buyButton.OnScreen.Centre);

    /// <summary>Scrolls until the whole card is visible.</summary>
    public void Reveal(OrderItemData item) => scroll.Show(CardOf(item));

    public void ScrollToTop() => scroll.Moved = 0;

    public void Show(TabletCategory category)
    {
        selectedCategory = category;
        headingIcon.Picture = StationUITheme.Icon(category.Icon);
        headingAnchor.Active = category == TabletCategory.HarbourMarket;
        headingIcon.Active = !headingAnchor.Active;
        var closed = category.Lock?.Holds() == true ? category.Lock : null;
        (sectionTitle.Text, sectionSubtitle.Text) = (category.Title, closed?.Subtitle ?? category.Subtitle);
        scroll.Active = closed == null;
        foreach (var (owner, panel) in lockedPanels)
            panel.Active = closed != null && owner == category;
        var top = category.Sections.Length > 0 ? ListTopBelowTabs : ListTop;
        scroll.Put(314, top, 1022, ListFoot - top);
        Filter();
    }

    public void SetHarbour(bool on)
    {
        sectionTitle.Style = Text(44, on ? Deep : Ink);
        foreach (var tab in tabs.Values)
            tab.InHarbourShop = on;
        foreach (var card in cards)
            card.SetHarbour(on);
        if (on)
            chosen.Remove(TabletCategory.HarbourMarket);
    }

    public void Select(TabletSection section)
    {
        chosen[selectedCategory] = section;
        Filter();
    }

    void Filter()
    {
        foreach (var (section, tab) in tabs)
            (tab.Active, tab.Selected) = (selectedCategory.Sections.Contains(section), section == SelectedSection);
        foreach (var card in cards)
            card.Active = (SelectedSection?.Holds ?? selectedCategory.Holds)(card.itemData);
        ScrollToTop();
    }
}
