using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the bet next to a chip. The chip tilts one way if the bet rises, and the other way if it falls.</summary>
public sealed class SlotBetDisplay : Element
{
    readonly PictureView glow;
    readonly Label betText;

    public SlotBetDisplay() : base("Bet")
    {
        glow = Add(CozySlotArt.Glow(new(0.45f, 0.95f, 1)));
        ChipIcon = new(CasinoChipVisuals.Icon) { Size = new(32), Sizing = Sizing.Visible };
        betText = new("", SlotHudTypography.Figures(36, Colour.White, new(0.85f, 0.97f, 0.9f)) with { EvenDigits = true }, "Bet value");
        Add(new Row { Gap = 8, Along = 0.5f, Content = { ChipIcon, betText } });
    }

    public PictureView ChipIcon { get; }
    public float Bet { get; private set; }

    public void Set(float bet) => betText.Text = StationCurrencyFormatter.Amount(Bet = bet);

    public void ChangeTo(float bet)
    {
        var tilt = bet > Bet ? 12 : -12;
        Set(bet);
        betText.Pop(1.1f, 0.09, 0.23, Ease.BackOut);
        ChipIcon.Pop(1.18f, 0.09, 0.23, Ease.BackOut);
        ChipIcon.Tween("turn", 0.09, share => ChipIcon.Angle = tilt * share)
            .Then(() => ChipIcon.Tween("turn", 0.23, share => ChipIcon.Angle = tilt * (1 - share)).Ease(Ease.CubicOut));
        glow.FadeFrom(0.4f, 0, 0.38);
        Vibrations.Light();
    }
}
