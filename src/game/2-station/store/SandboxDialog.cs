/*
 * Builds the window in which SandboxStore asks the player to accept a product, with a picture and
 * chips for what it holds. The product is looked up both as a VIP plan and as a catalogue offer,
 * and each match adds its own parts. Only the button calls the given action; closing the window
 * any other way leaves it uncalled.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows what is in a pack, and that it costs nothing.</summary>
sealed class SandboxDialog : StationWindow
{
    const float ChipSize = 34;

    public SandboxDialog(string productId, Action take)
        : base("store", StationProductCatalog.Find(productId)?.Title ?? "VIP PASS", new(900, 560), 0.72f)
    {
        Level = CanvasLevels.Covers;
        var parts = Content.Add(new Row { Grow = 1, Gap = 14, Along = 0.5f });
        if (VipPlan.Find(productId) is { } plan)
        {
            parts.Add(new IconView("Crown") { Size = new(170) });
            parts.Add(new PriceChip("Calendar", plan.Caption, ChipSize));
        }
        if (StationProductCatalog.Find(productId) is { } offer)
        {
            // Workers take precedence over a pack's picture, and an offer with NoAds but no
            // workers gets neither, only the larger icon below.
            if (offer.Workers.Length > 0)
                parts.Add(new Element { Size = new(offer.Workers.Length == 2 ? 290 : 200, 190) }).Add(new TeamPicture(offer.Workers, 190));
            else if (!offer.NoAds)
                parts.Add(new PictureView(Game.App.Assets.Picture("packs/" + productId)) { Size = new(240, 200), Sizing = Sizing.Visible });
            Add("Cash", offer.Cash);
            Add("Energy", offer.Energy);
            Add("Chips", offer.Chips);
            if (offer.NoAds && Adverts.Forced)
                parts.Add(new IconView("NoAds") { Size = new(offer.Workers.Length > 0 ? 76 : 170) });
        }
        var sentence = StationUITheme.Text(TextRole.Body) with { Wrap = true, Lines = 2 };
        Content.Add(new Label("This shop takes no real money. Everything in it is a gift.", sentence) { Height = 90 });
        Content.Add(new StationButton("TAKE IT", Style.Buy, Take) { Height = 96, Key = "take it" });

        // Skips what the offer lacks, so cash_450 shows a single chip.
        void Add(string icon, int amount)
        {
            if (amount > 0)
                parts.Add(new PriceChip(icon, StationCurrencyFormatter.Amount(amount), ChipSize));
        }

        void Take()
        {
            // Must run before Close, because SandboxStore's Closed handler reads whether the
            // product was taken and otherwise reports a cancelled purchase.
            take();
            Close();
        }
    }
}
