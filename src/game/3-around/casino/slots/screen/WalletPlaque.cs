using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A balance on a plum plaque, for a game that covers the HUD. It keeps itself up to date.</summary>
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

/// <summary>The station's cash. It counts up when coins have landed on it.</summary>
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

/// <summary>The chips. A gain flies in once the plaque can be seen; a bet is gone at once, since its game shows where it goes.</summary>
public sealed class ChipPlaque : WalletPlaque
{
    public ChipPlaque(Func<bool> canPresent) : base("TOTAL CHIPS", CasinoChipVisuals.Icon) =>
        Add(new CasinoChipCounter(Amount, Icon, FormatChipBalance) { Spends = CasinoChipCounter.Spending.AtOnce, CanPresent = canPresent });

    /// <summary>999, 1.00K, 1.50M</summary>
    public static string FormatChipBalance(double amount) => amount switch
    {
        >= 999.995e3 => (amount / 1e6).ToString("0.00M", CultureInfo.InvariantCulture), // rather than 1000.00K
        >= 1e3 => (amount / 1e3).ToString("0.00K", CultureInfo.InvariantCulture),
        _ => amount.ToString("0", CultureInfo.InvariantCulture),
    };
}
