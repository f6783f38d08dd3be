using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>Offers to hire the station's own team for good: all of them on one large card, and fewer on the small ones.</summary>
public sealed class StationWorkerShop : Element
{
    const string Featured = "all_team_1";
    const float Gap = 16, FeaturedWidth = 430, OthersWidth = 1004, CardHeight = 407;

    static readonly Colour FeaturedColour = new(0.25f, 0.1f, 0.6f);
    static readonly Colour[] roleColours =
        [new(0.05f, 0.56f, 0.87f), new(0.69f, 0.19f, 0.78f), new(1, 0.43f, 0.06f), new(0.05f, 0.68f, 0.54f)];

    public StationWorkerShop() : base("Station team")
    {
        Card(StationProductCatalog.Find(Featured)!, 0, FeaturedColour, new(0, 0, FeaturedWidth, 2 * CardHeight + Gap));
        var others = Array.FindAll(StationProductCatalog.Workers,
            offer => offer.Id != Featured && StationExpansionCatalog.workers.All(worker => worker.identifier != offer.Id));
        var size = new Vector2((OthersWidth + Gap) / ((others.Length + 1) / 2) - Gap, CardHeight);
        foreach (var (i, offer) in others.Index())
        {
            var place = new Vector2(FeaturedWidth + Gap, 0) + new Vector2(i / 2, i % 2) * (size + new Vector2(Gap));
            Card(offer, i + 1, roleColours[i % roleColours.Length], new(place.X, place.Y, size.X, size.Y));
        }
    }

    void Card(StationProductCatalog.Offer offer, int number, Colour colour, Rect place)
    {
        var isFeatured = number == 0;
        var inner = place.Width - 24;
        var button = isFeatured ? 100 : 68;
        var caption = isFeatured ? 112 : 44;
        var wellHeight = place.Height - button - caption - 26;
        var card = Add(new Element("Staff-" + offer.Id).Put(place.X, place.Y, place.Width, place.Height));
        card.Add(new Panel(White));

        var well = card.Add(new Sunburst(colour.Mix(Colour.White, 0.45f), colour, 16, 0.2f).Put(12, 12, inner, wellHeight));
        well.Add(new StationShopSparkle(number));
        var people = offer.Workers.Length switch { 1 => 204, 2 => 184, _ => 450 };
        well.Add(new TeamPicture(offer.Workers, people)).Add(new StationPortraitFloat(number));
        var ribbon = well.Add(new Element("Role ribbon").Put(8, 8, inner - 16, isFeatured ? 74 : 50));
        ribbon.Add(new Panel(new(12, new Coat(0, colour.Mix("#000000", 0.2f)))));
        ribbon.Add(new Label(offer.Title, Heavy(isFeatured ? 43 : 28, Colour.White, Align.Centre)) { Margin = new(10, 0) });

        var below = 12 + wellHeight;
        if (isFeatured)
        {
            card.Add(new Label("YOUR DREAM TEAM", Heavy(34, Ink, Align.Centre))).Put(12, below + 14, inner, 46);
            card.Add(new Label($"{offer.Workers.Length} PERMANENT WORKERS", Text(26, NavInk, Align.Centre))).Put(12, below + 60, inner, 36);
        }
        else
            card.Add(new Label("HIRE FOREVER", Text(24, NavInk, Align.Centre))).Put(12, below, inner, caption);
        card.Add(new StoreButton(offer.Id, textSize: isFeatured ? 40 : 32).Put(16, below + caption, inner - 8, button));
    }
}
