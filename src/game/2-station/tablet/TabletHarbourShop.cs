using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>Marks the tablet as the boat market's shop, with a name in the header and a card below the buttons at the side.</summary>
sealed class TabletHarbourShop : Element
{
    public TabletHarbourShop() : base("Harbour shop")
    {
        Add(Badge(SeaBlue)).Put(52, 61, 84, 84);
        Add(new Label("MARINA", Heavy(46, Ink, Align.Start) with { Spacing = 0.02f })).Put(154, 62, 330, 52);
        Add(new Label("BOAT MARKET", Text(24, NavInk, weight: "600SemiBold") with { Spacing = 0.06f })).Put(156, 114, 500, 30);

        var card = Add(new Element("Tablet harbour card").Put(27, 1006, 278, 119));
        card.Add(new Panel(new(24, new Coat(0, SeaBlue))));
        card.Add(new Panel(new(42, new Coat(0, "#FFFFFF")))).Put(16, 17, 84, 84);
        card.Add(Badge(Deep)).Put(22, 23, 72, 72);
        card.Add(new Label("Boat Market", Text(25, Colour.White) with { Wrap = true, Lines = 2, Down = Align.End })).Put(110, 8, 160, 62);
        card.Add(new Label("Marina", Plain(21, Foam))).Put(110, 70, 160, 30);
    }

    /// <summary>An anchor on a disc.</summary>
    public static Element Badge(Colour colour, float margin = 14) =>
        new() { Content = { new Panel(new(42, new Coat(0, colour))), Icon("Anchor", margin: margin) } };
}
