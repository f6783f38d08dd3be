using Tollaven.Engine;

namespace Tollaven;

/// <summary>One of the five chips that the player can bet with, and its value.</summary>
public sealed class TableChipButton : CasinoButton
{
    readonly RoulettePanel disc;
    readonly PictureView chip;

    public TableChipButton(int index, Action action, Func<bool> usable) : base("Chip " + ValueOf(index), KeyOf(index), action, usable)
    {
        disc = Add(new RoulettePanel(Colour.Clear) { HasChipArtwork = true, Border = Colour.Clear });
        chip = Add(new PictureView(CasinoChipVisuals.PictureOf(index), "Canonical chip")).Span(0.12f, 0.07f, 0.88f, 0.71f);
        Add(new Label(ValueOf(index), TableStyle.Words(22, TableStyle.WalletInk))).Span(0, 0.76f, 1, 1);
        Add(new KeyCap(KeyOf(index)) { Anchor = Anchor.TopLeft, Offset = new(0, 2) });
    }

    public static string KeyOf(int index) => $"chip {index + 1}";

    static string ValueOf(int index) => CasinoChipBalanceHUD.FormatBalance(CasinoChipVisuals.Denominations[index]);

    public bool Selected
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            disc.Border = value ? TableStyle.Gold : Colour.Clear;
            chip.ScaleTo(new(value ? 1.04f : 1), 0.24).Ease(Ease.BackOut);
        }
    }
}
