using Tollaven.Engine;
using static Tollaven.ShopNightArt;

namespace Tollaven;

/// <summary>The panel above the upgrade card. It shows the rent, when the box will be full, and its size with one more star.</summary>
public sealed class RentTile : Element
{
    const float LoneChipOffset = 28; // without a next star, there is only one chip, in the middle

    static readonly TextStyle filling = Words(52, MoneyInk, Align.Start, MoneyEdge), full = filling with { Colour = Gold };

    readonly ShopRenovation renovation;
    readonly Element glow, cash, timeChip, fullChip, nextChip;
    readonly Label amountLabel, capLabel, timeLabel;
    readonly LocalizedText nextLabel;
    readonly Bar rentBar;

    public RentTile(ShopRenovation renovation, float width) : base("Rent tile")
    {
        this.renovation = renovation;
        Size = new(width, 118);
        glow = Add(new Panel(PanelGlow));
        Add(new Panel(Plate));
        cash = Add(new IconView("Cash").Put(12, 21, 78, 78));
        Add(new Label("RENT BOX", Golden(22, Align.Start)).Put(98, 12, 116, 54));
        amountLabel = new("", filling);
        capLabel = new("", Words(26, Lilac, Align.Start)) { Margin = new(0, 14, 0, 0) };
        Add(new Row { Gap = 6, Content = { amountLabel, capLabel } }.Put(218, 6, 194, 62));
        rentBar = Add(new Bar().Put(98, 72, 310, 32).Striped());

        timeChip = AddChip(Chip, 9);
        timeChip.Add(new IconView("Clock").Put(8, 9, 26, 26));
        timeLabel = timeChip.Add(new Label("", Words(24, Pale)) { Verbatim = true }.Put(36, 0, 146, 44));
        fullChip = AddChip(ChipRed, 9);
        fullChip.Add(new Label("FULL", Words(26, White, edge: RedEdge)));
        nextChip = AddChip(ChipGold, 63);
        nextChip.Add(new IconView("Upgrade").Put(8, 9, 26, 26));
        nextLabel = nextChip.Add(new LocalizedText("", Words(24, GoldInk)).Put(36, 0, 146, 44));
        Add(new EachFrame(Animate));
    }

    public void Refresh()
    {
        var (rent, cap, isFull) = (renovation.Rent, renovation.RentCap, renovation.RentFull);
        amountLabel.Show($"{rent:N0}");
        amountLabel.Style = isFull ? full : filling;
        capLabel.Show($"/ {cap:N0}");
        rentBar.Set((float)rent / cap);
        timeChip.Active = !isFull;
        fullChip.Active = isFull;
        glow.Active = isFull;
        nextChip.Active = !renovation.Complete;
        timeChip.Position = fullChip.Position = new(0, nextChip.Active ? 0 : LoneChipOffset, 0);
        timeLabel.Text = Duration(renovation.RentSecondsToFull);
        nextLabel.Set("{0} / {1}h", StationCurrencyFormatter.Amount(renovation.RentCapAfterStar), ShopRenovation.RentFillHours);
    }

    /// <summary>Goes from 0 to 1 and back in this many seconds, over and over.</summary>
    public static float Swell(double seconds) => 0.5f - 0.5f * (float)Math.Cos(Math.Tau * Game.App.Real.Now / seconds);

    Panel AddChip(Finish finish, float y) => Add(new Panel(finish).Put(Width - 200, y, 186, 44));

    void Animate()
    {
        var bob = Swell(2.4);
        cash.Position = new(0, -5 * bob, 0);
        cash.Angle = -3 * bob;
        glow.Opacity = 0.45f + 0.55f * Swell(1.5);
    }
}
