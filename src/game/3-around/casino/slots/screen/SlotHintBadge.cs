using Tollaven.Engine;

namespace Tollaven;

/// <summary>A hint below the console. It says how many chips are missing for a spin, or what the next welcome spin pays.</summary>
public sealed class SlotHintBadge : Row
{
    static readonly Finish face = new(14, new(0, "#1B063080") { Down = 4 }, new(0, "#FFF3A8", "#D9700A"), new(3, "#0A3338", "#061A1C"));
    static readonly TextStyle
        warning = SlotHudTypography.Words(24, new(1, 0.96f, 0.84f), new(1, 0.96f, 0.84f)),
        gift = warning with { Colour = new(1, 0.94f, 0.7f), Foot = null };

    readonly Label hint;
    (float Shortfall, bool Reserved, int WelcomeRound) shown;

    public SlotHintBadge() : base("Hint")
    {
        Height = 44;
        Padding = new(30, 0);
        Active = false;
        Add(new Panel(face) { Floats = true });
        hint = Add(new Label("", warning));
    }

    /// <param name="chips">The number of missing chips. At 0, the hint is hidden.</param>
    /// <param name="reserved">True if the player has enough chips, but they are kept for the welcome spins.</param>
    public void ShowShortfall(float chips, bool reserved)
    {
        Active = chips > 0;
        if (!Active || !Changes((chips, reserved, -1)))
            return;
        hint.Style = warning;
        hint.Text = reserved ? KeyNames.Fit("OWNER'S WELCOME CHIPS RESERVED // CHIPS KEPT FOR YOUR WELCOME SPINS")
            : $"NEED {StationCurrencyFormatter.Amount(chips)} MORE CHIPS";
    }

    /// <param name="round">The index of the current or next welcome spin. Once all are played, this is the number of spins.</param>
    public void ShowWelcome(int round)
    {
        Active = true;
        if (!Changes((0, true, round)))
            return;
        hint.Style = gift;
        hint.Text = round == CasinoWelcomeSpins.SpinCount
            ? $"WELCOME GIFTS COLLECTED  •  +{CasinoCashPayout.FormatWin(CasinoWelcomeSpins.PayoutsFrom(0))}"
            : $"WELCOME GIFT {round + 1}/{CasinoWelcomeSpins.SpinCount}  •  {CasinoWelcomeSpins.Multiplier(round)}x  •  " +
                $"{CasinoWelcomeSpins.Bet} CHIPS = {CasinoCashPayout.FormatWin(CasinoWelcomeSpins.Payout(round))}";
    }

    bool Changes((float, bool, int) now)
    {
        var before = shown;
        shown = now;
        return before != now;
    }
}
