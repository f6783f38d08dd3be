using System.Globalization;
using System.Numerics;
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
        (Size, Verbatim) = (new(163, 116), true);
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
    const double ScatterTime = 0.22;

    public MoneyPlaque() : base("TOTAL MONEY", CasinoCashRewardHUD.MoneySprite)
    {
        Feedback = Add(new SlotMoneyFeedback(this, Amount, Icon, SimulationMoneyManager.PrettyCurrency, StationCurrencyFormatter.Full)
        {
            CollectedHaptic = SlotHaptics.Collected,
        });
        Feedback.Gain.Style =
            SlotHudTypography.Figures(34, SlotHudTypography.GoldTop, SlotHudTypography.GoldBottom) with { Outline = 0.1f };
        (Feedback.Gain.Size, Feedback.Gain.Offset) = (new(200, 44), new(-10, 16));
        Add(new Watch(Feedback));
    }

    public SlotMoneyFeedback Feedback { get; }

    /// <summary>Throws up notes at a share of the screen and ends when the last one has landed here.</summary>
    public IEnumerator<Wait> Collect(SlotCelebrationVFX notes, Vector2 origin, int count)
    {
        notes.Clear();
        notes.Burst(origin, count);
        Feedback.BeginCollection();
        yield return Wait.Seconds(ScatterTime);
        // On their way they pass over everything, the plaque included.
        var level = notes.Layer.Level;
        notes.Layer.Level = Math.Max(level, Canvas!.Level + 1);
        notes.Collect(Icon, Feedback.OnArrival, origin);
        try
        {
            while (notes.IsCollecting)
                yield return Wait.Frame;
        }
        finally
        {
            notes.Layer.Level = level;
        }
    }

    sealed class Watch(SlotMoneyFeedback feedback) : Component
    {
        protected override void Enabled()
        {
            feedback.RefreshBalance(The.Cash.money, immediate: true);
            SimulationMoneyManager.moneyChanged.Add(Refresh);
        }

        protected override void Disabled() => SimulationMoneyManager.moneyChanged.Remove(Refresh);

        void Refresh() => feedback.RefreshBalance(The.Cash.money);
    }
}

/// <summary>The chips. A gain flies in once the plaque can be seen; a bet is gone at once, since its game shows where it goes.</summary>
public sealed class ChipPlaque : WalletPlaque
{
    public ChipPlaque(Func<bool>? canPresent = null) : base("TOTAL CHIPS", CasinoChipVisuals.Icon)
    {
        var chips = ChipManager.Instance!;
        var flow = new CurrencyFlowPresentation(Amount, Icon, () => chips.currencyAmount, FormatChipBalance) { CanPresent = canPresent };
        Add(new Watch(chips, Add(flow)));
    }

    /// <summary>999, 1.00K, 1.50M</summary>
    public static string FormatChipBalance(float amount) => amount switch
    {
        >= 1e6f => (amount / 1e6).ToString("0.00M", CultureInfo.InvariantCulture),
        >= 1e3f => (amount / 1e3).ToString("0.00K", CultureInfo.InvariantCulture),
        _ => amount.ToString("0", CultureInfo.InvariantCulture),
    };

    sealed class Watch(ChipManager chips, CurrencyFlowPresentation flow) : Component
    {
        float shown;

        protected override void Enabled()
        {
            shown = chips.currencyAmount;
            chips.BalanceChanged.Add(OnChipBalanceChanged);
        }

        protected override void Disabled() => chips.BalanceChanged.Remove(OnChipBalanceChanged);

        void OnChipBalanceChanged(float amount)
        {
            if (amount > shown)
                flow.Present(shown, amount, chips.LastChangeScreenOrigin, chips.LastChangeUIOrigin);
            else
                flow.Sync();
            shown = amount;
        }
    }
}
