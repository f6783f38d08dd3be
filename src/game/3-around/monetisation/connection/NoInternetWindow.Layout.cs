/*
 * Builds the elements of the no internet window once, in the constructor, at fixed coordinates
 * inside a 1600 by 1076 panel. The fields keep the parts that change later: Move animates the
 * panel, the spinner and the buy button each frame, and RefreshPrice sets the button's text. Show
 * and Hide only switch this finished tree on and off. The offer at the bottom is visible only
 * where there is a store.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public sealed partial class NoInternetWindow
{
    const float ArtWidth = 1600, ArtHeight = 1076, OfferTop = 680, Coverage = 0.86f;
    /// <summary>
    /// Move also turns the spinner by whole spokes, 12 steps of 30 degrees a second, so the drawn
    /// spokes land exactly on each other's places.
    /// </summary>
    const int Spokes = 12;

    static readonly Colour tabEdge = "#0A2E58", brown = "#4A2410", softBrown = "#704628", warning = "#C42C24", stripEdge = "#0A2252";
    static readonly Finish strip = new(44,
        new Coat(0, "#FFF4C4", "#8E551A"), new Coat(3, "#FFE18A", "#D49124"), new Coat(8, "#3F8FE8", "#16409A"));

    readonly Element panel, spinner, buyRect;
    /// <summary>The offer to buy the game without adverts, which can be played offline.</summary>
    readonly Element offer = new("Offer");
    readonly Label waiting, connectToBuy;
    readonly StationButton buyButton;

    public NoInternetWindow() : base("No internet window")
    {
        // Show skips its setup while the window is active, so the window has to start inactive for
        // the first Show to fade it in and set openedAt.
        Active = false;
        Level = CanvasLevels.Covers;
        Whole = true;
        // Dividing by Coverage leaves a border around the art: 1600 / 0.86 is about 1860 units of
        // width, of which the panel fills 86%.
        Reference = new Vector2(ArtWidth, ArtHeight) / Coverage;
        Hit = Hit.Shield;
        Add(new Panel(new(0, new Coat(0, "#080F21C7")), "Veil"));
        // Without a store the panel ends at 680, where the offer would begin.
        var height = Services.HasStore ? ArtHeight : OfferTop;
        panel = Add(new Element("Window") { Anchor = Anchor.Centre, Size = new(ArtWidth, height) });
        // The body starts 70 units down, so that the title plate, which is 142 high, sticks out
        // over its top edge by about half.
        panel.Add(new StationUISurface(Style.Window, 64)).Put(0, 70, ArtWidth, height - 70);

        panel.Add(new StationUISurface(Style.Secondary, 44)).Put(420, 0, 760, 142);
        panel.Add(new IconView("Wifi")).Put(470, 28, 104, 84);
        Say("NO INTERNET", Edged(82, tabEdge) with { Across = Align.Centre }).Put(594, 19, 540, 104);

        panel.Add(new StationUISurface(Style.Card, 44)).Put(56, 168, 696, 476);
        panel.Add(new PictureView(Game.App.Assets.Picture("NoInternet"))).Put(64, 176, 680, 460);
        Say("Your station needs internet.", Plain(74, brown) with { Wrap = true, Lines = 2, LineHeight = 1.08f }).Put(794, 201, 740, 180);
        Say("Connect to Wi-Fi or mobile data.", Plain(48, softBrown)).Put(794, 394, 740, 64);
        spinner = panel.Add(new Shape(DrawSpinner, "Spinner")).Put(796, 509, 52, 52);
        // Shares its place with the next label. Move shows exactly one of the two.
        waiting = Say("Waiting for connection...", Plain(42, softBrown)).Put(862, 505, 672, 60);
        connectToBuy = Say("Connect to the internet to buy.", Plain(42, warning)).Put(862, 505, 672, 60);

        // The offer is built even without a store, because Move and RefreshPrice use its button
        // without checking for one.
        panel.Add(offer).Active = Services.HasStore;
        offer.Add(new Panel(strip)).Put(56, OfferTop, 1488, 340);
        offer.Add(new PictureView(Game.App.Assets.Picture("vip/VipGlow")) { Tint = "#BFE6FFC0" }).Put(90, 690, 450, 320);
        offer.Add(new IconView("NoAds")).Put(185, 720, 260, 260);
        offer.Add(new Label("PLAY OFFLINE + NO ADS", Edged(70, stripEdge) with { Colour = "#FFFADE", Foot = "#FFD660" }))
            .Put(579, 716, 888, 84);
        foreach (var (row, perk) in ((string[])["Play without internet", "No forced ads"]).Index())
        {
            offer.Add(new IconView("VipTick")).Put(580, 845 + 72 * row, 52, 46);
            offer.Add(new Label(perk, Edged(46, stripEdge))).Put(644, 838 + 72 * row, 500, 60);
        }
        // Move shakes and pulses this element, and the button inside moves with it. The button has
        // no text until Show calls RefreshPrice.
        buyRect = offer.Add(new Element()).Put(1177, 823, 340, 122);
        buyButton = buyRect.Add(new StationButton("", Style.Buy, Tapped) { Name = "No Ads button", TextSize = 62, Key = "take it" });
        offer.Add(new Label("One-time purchase", Edged(30, stripEdge) with { Across = Align.Centre })).Put(1167, 954, 360, 44);
        Add(new EachFrame(Move));
    }

    Label Say(string text, TextStyle style) => panel.Add(new Label(text, style));

    static TextStyle Plain(float size, Colour colour) =>
        new(StationUITheme.TitleFont, size) { LeastSize = size / 2, Colour = colour, Across = Align.Start, Lines = 1 };

    static TextStyle Edged(float size, Colour edge) => Plain(size, Colour.White) with { Outline = 0.09f, OutlineColour = edge };

    /// <summary>Draws the spinner. The spoke at the top is the brightest, and the ones behind it fade out.</summary>
    static void DrawSpinner(Pen pen, Vector2 size)
    {
        var radius = size.X / 2;
        for (var spoke = 0; spoke < Spokes; spoke++)
        {
            // Sine for x and negative cosine for y make spoke 0 point up and the others follow
            // clockwise: spoke 3 points right.
            var (sin, cos) = MathF.SinCos(spoke * MathF.Tau / Spokes);
            var along = new Vector2(sin, -cos) * radius;
            // Spoke 11, just behind the top one, gets about 0.93, and the shade falls to 0.18 at
            // spoke 1. The formula alone would give spoke 0 about 0.11, so the top spoke needs its
            // own case.
            var shade = spoke == 0 ? 1 : 1 - 0.82f * (Spokes - spoke) / (Spokes - 1);
            pen.Line([size / 2 + 0.45f * along, size / 2 + 0.85f * along], 0.2f * radius, StationUITheme.Cream.Mix("#A8927A", shade));
        }
    }
}
