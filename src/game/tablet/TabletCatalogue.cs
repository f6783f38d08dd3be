using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A part of the shop with aisles of its own.</summary>
sealed record TabletCategory(string Title, string Subtitle, string Icon, params TabletCategory.Aisle[] Aisles)
{
    public sealed record Aisle(string Name, string Icon, Func<OrderItemData, bool> Holds);

    /// <summary>From the top down. What the station can't use yet is not for sale.</summary>
    public static readonly TabletCategory[] All =
    [
        new("Market", "Stock up for your customers", "Basket",
            new("Snacks", "Snacks", item => item.aisle == Tollaven.Aisles.Snacks),
            new("Drinks", "Drinks", item => item.aisle == Tollaven.Aisles.Drinks),
            new("Car care", "CarCare", item => item.aisle == Tollaven.Aisles.CarCare),
            new("Ice cream", "IceCream", item => item.aisle == Tollaven.Aisles.Frozen)),
        new("Fuel", "Fuel for your station", "Fuel",
            new Aisle("Fuel", "Barrel", item => item.isFuel)),
    ];
}

/// <summary>The goods of one part of the shop, aisle by aisle, those the player can have first.</summary>
sealed class TabletCatalogue : Element
{
    readonly List<(TabletTab Tab, OrderItemUI[] Cards)> aisles = [];
    readonly Scroll scroll;

    public TabletCatalogue(TabletCategory category, OrderCartManager cart) : base(category.Title)
    {
        Add(new PictureView(StationUITheme.Icon(category.Icon)) { Sizing = Sizing.Visible }).Put(334, 208, 56, 56);
        Add(new Label(category.Title, Text(44, Ink))).Put(408, 199, 900, 50);
        Add(new Label(category.Subtitle, Plain(24, NavInk))).Put(410, 249, 900, 30);

        scroll = Add(new Scroll(new Grid(4) { Cell = new(236, 400), Gap = new(18.66f, 18), Padding = new(10, 8, 10, 30) }) { WheelStep = 140 }.Put(314, 405, 1020, 724));
        Add(new Panel(MoreBelow)).Put(314, 1089, 1020, 42);
        for (var i = 0; i < category.Aisles.Length; i++)
        {
            var (aisle, index) = (category.Aisles[i], i);
            var tab = Add(new TabletTab(aisle.Name, aisle.Icon, 53, 27, () => SelectAisle(index)).Put(324 + 252 * i, 305, 244, 86));
            aisles.Add((tab, [.. Catalogue.Items.Where(aisle.Holds).OrderBy(item => item.levelToOrder).Select(item => scroll.Content.Add(new OrderItemUI(item, cart)))]));
        }
        SelectAisle(0);
    }

    public void SelectAisle(int index)
    {
        for (var i = 0; i < aisles.Count; i++)
        {
            aisles[i].Tab.Selected = i == index;
            foreach (var card in aisles[i].Cards)
                card.Active = i == index;
        }
        scroll.Moved = 0;
    }
}
