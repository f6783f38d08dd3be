/*
 * Shows the goods of the chosen category as a grid of cards. The cards are all made once, in the
 * constructor; a choice only switches them on or off. Show takes a category and SelectMarketTab an
 * aisle, and both end in Filter, which reads the two selected properties. Show has to be called
 * once before the heading has text and the list has its place.
 */
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The goods of one part of the shop as cards, first those that the player can have first.</summary>
public sealed class TabletCatalogue : Element
{
    /// <summary>
    /// The foot stays put while the top moves: the list is 832 high without tabs and 724 with them.
    /// The tabs end at 305 + 86 = 391, above the lower top.
    /// </summary>
    const float ListFoot = 1129, ListTop = 297, ListTopBelowTabs = 405;

    static readonly (Aisles Aisle, string Name, string Icon)[] aisles =
    [
        (Aisles.Snacks, "Snacks", "Snacks"), (Aisles.Drinks, "Drinks", "Drinks"),
        (Aisles.CarCare, "Car Care", "CarCare"), (Aisles.Frozen, "Ice Cream", "IceCream"),
    ];

    readonly PictureView headingIcon;
    readonly Label sectionTitle, sectionSubtitle;
    readonly Dictionary<Aisles, TabletTab> marketTabButtons = [];
    readonly Scroll scroll;
    readonly OrderItemUI[] cards;

    public TabletCatalogue(OrderCartManager cart, TabletCategory[] categories) : base("Goods")
    {
        headingIcon = Add(new PictureView { Sizing = Sizing.Visible }).Put(334, 208, 56, 56);
        sectionTitle = Add(new Label("", Text(44, Ink))).Put(408, 199, 900, 50);
        sectionSubtitle = Add(new Label("", Plain(24, NavInk))).Put(410, 249, 900, 30);
        // Count is read before the new tab is stored, so the tabs stand at 324, 576, 828 and 1080.
        foreach (var (aisle, name, icon) in aisles)
            marketTabButtons[aisle] = Add(new TabletTab(name, icon, 53, 27, () => SelectMarketTab(aisle))
                .Put(324 + 252 * marketTabButtons.Count, 305, 244, 86));

        scroll = Add(new Scroll(new Grid(4) { Cell = OrderItemUI.CardSize, Gap = new(18.66f, 18), Padding = new(10, 8, 20, 30) })
        { WheelStep = 140 });
        scroll.Add(new ScrollThumb(scroll, Thumb, 6));
        Add(new Panel(MoreBelow)).Put(314, ListFoot - 40, 1016, 42);
        // An item gets one card even if several categories hold it, and none if no category does.
        // Items of equal level keep their catalogue order.
        cards = [.. Catalogue.Items.Where(item => categories.Any(category => category.Holds(item)))
            .OrderBy(item => item.levelToOrder).Select(item => scroll.Content.Add(new OrderItemUI(item, cart)))];
    }

    public TabletCategory selectedCategory { get; private set; } = TabletCategory.Market;
    /// <summary>
    /// Kept while another category is shown, so Market comes back with the aisle last chosen.
    /// </summary>
    public Aisles selectedMarketTab { get; private set; } = Aisles.Snacks;

    public Button TabOf(Aisles aisle) => marketTabButtons[aisle];
    /// <summary>
    /// Finds hidden cards too, but throws for an item that has no card.
    /// </summary>
    public OrderItemUI CardOf(OrderItemData item) => cards.First(card => card.itemData == item);

    /// <summary>Moves the list until the card is whole in sight.</summary>
    public void Reveal(OrderItemData item) => scroll.Show(CardOf(item));

    public void Show(TabletCategory category)
    {
        selectedCategory = category;
        headingIcon.Picture = StationUITheme.Icon(category.Icon);
        (sectionTitle.Text, sectionSubtitle.Text) = (category.Title, category.Subtitle);
        var top = category.HasAisles ? ListTopBelowTabs : ListTop;
        scroll.Put(314, top, 1022, ListFoot - top);
        Filter();
    }

    void SelectMarketTab(Aisles aisle)
    {
        selectedMarketTab = aisle;
        Filter();
    }

    void Filter()
    {
        foreach (var (aisle, tab) in marketTabButtons)
            (tab.Active, tab.Selected) = (selectedCategory.HasAisles, aisle == selectedMarketTab);
        // With Market and Drinks chosen, a snack is held by the category but hidden by its aisle.
        // A category without aisles ignores the aisle.
        foreach (var card in cards)
            card.Active = selectedCategory.Holds(card.itemData)
                && (!selectedCategory.HasAisles || card.itemData.aisle == selectedMarketTab);
        // The old position belonged to another selection, so the list starts from its top again.
        scroll.Moved = 0;
    }
}
