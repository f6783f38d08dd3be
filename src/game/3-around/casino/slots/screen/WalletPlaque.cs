using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows a balance of the player on a casino game's screen, which covers the HUD.</summary>
public abstract class WalletPlaque : Element
{
    static readonly TextStyle
        titleStyle = SlotHudTypography.Words(20, new(1, 0.97f, 0.84f), new(1, 0.87f, 0.65f)),
        amountStyle = SlotHudTypography.Figures(28, new(1, 0.94f, 0.64f), new(1, 0.78f, 0.31f)) with { Across = Align.Start };

    protected WalletPlaque(string title, Picture icon) : base(title)
    {
        Size = new(163, 116);
        Verbatim = true;
        Add(new PictureView(CozySlotArt.Get("WalletPlaque")));
        Add(new Label(title, titleStyle)).Put(12, 14, 139, 34);
        Icon = Add(new PictureView(icon) { Sizing = Sizing.Visible }).Put(14, 52, 36, 37);
        Amount = Add(new Label("", amountStyle)).Put(56, 50, 95, 40);
    }

    public PictureView Icon { get; }
    public Label Amount { get; }
}

/// <summary>Shows the player's cash. It counts up when banknotes have landed on it.</summary>
public sealed class MoneyPlaque : WalletPlaque
{
    public MoneyPlaque() : base("TOTAL MONEY", CasinoCashRewardHUD.MoneySprite)
    {
        Cash = Add(new CasinoCashRewardHUD(this, Amount, Icon, SlotHaptics.Collected));
        var gain = Cash.Feedback.Gain;
        gain.Style = SlotHudTypography.Figures(34, SlotHudTypography.GoldTop, SlotHudTypography.GoldBottom) with { Outline = 0.1f };
        gain.Size = new(200, 44);
        gain.Offset = new(-10, 16);
    }

    public CasinoCashRewardHUD Cash { get; }
}

/// <summary>Shows the player's chips. New ones fly in, but a bet is deducted at once: the game itself shows where those chips go.</summary>
public sealed class ChipPlaque : WalletPlaque
{
    public ChipPlaque(Func<bool> canPresent) : base("TOTAL CHIPS", CasinoChipVisuals.Icon) =>
        Add(new CasinoChipCounter(Amount, Icon, FormatChipBalance) { Spends = CasinoChipCounter.Spending.AtOnce, CanPresent = canPresent });

    /// <summary>For example 999, 1.00K or 1.50M.</summary>
    public static string FormatChipBalance(double amount) => amount switch
    {
        >= 999.995e3 => (amount / 1e6).ToString("0.00M", CultureInfo.InvariantCulture), // would otherwise be 1000.00K
        >= 1e3 => (amount / 1e3).ToString("0.00K", CultureInfo.InvariantCulture),
        _ => amount.ToString("0", CultureInfo.InvariantCulture),
    };
}
