/*
 * Shows both balances and animates their changes. Chips are polled: LateUpdate compares the wallet
 * with targetBalance and hands a difference to ShowBalance, which lets gains fly in and counts
 * losses down. Cash comes by the moneyChanged event, which is bound only while the component is
 * enabled. FlyCashToWallet is a routine of its own that a table yields when it pays out notes.
 */
using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TableStyle;

namespace Tollaven;

/// <summary>The chips and the station's cash at the head of a table's screen.</summary>
public sealed class TableWallets : Component
{
    static readonly Colour shortPlate = new(1, 0.8f, 0.65f);
    static readonly TextStyle amountStyle = Words(32, WalletInk), shortStyle = Words(32, new(0.58f, 0.13f, 0.09f));

    readonly Element chips;
    readonly RoulettePanel chipPlate;
    readonly Label balance;
    readonly PictureView moneyIcon;
    readonly CurrencyFlowPresentation chipGainFeedback;
    readonly SlotMoneyFeedback moneyFeedback;
    SlotCelebrationVFX? cashVfx;
    Tween? countdown;
    /// <summary>
    /// The first is the balance last reacted to, the second the number that a countdown has on the
    /// label right now.
    /// </summary>
    float targetBalance, displayedBalance;

    public TableWallets(Element header)
    {
        chips = header.Add(new Element("Wallet")).Span(0.615f, 0.08f, 0.785f, 0.92f);
        chipPlate = chips.Add(Plate(Paper));
        chips.Add(new Label("CHIP BALANCE", Words(18, Muted))).Span(0.05f, 0.04f, 0.79f, 0.38f);
        balance = chips.Add(new Label("", amountStyle)).Span(0.04f, 0.33f, 0.79f, 0.96f);
        var chipIcon = chips.Add(new PictureView(CasinoChipVisuals.Icon, "Chip icon")).Span(0.79f, 0.18f, 0.97f, 0.82f);
        chipGainFeedback = chips.Add(new CurrencyFlowPresentation(balance, chipIcon, () => Wallet.currencyAmount, TableGame.Number));

        var money = header.Add(new Element("Total money")).Span(0.825f, 0.08f, 0.99f, 0.92f);
        money.Add(Plate(Paper));
        money.Add(new Label("TOTAL MONEY", Words(18, Muted))).Span(0.04f, 0.04f, 0.98f, 0.38f);
        var amount = money.Add(new Label("", amountStyle)).Span(0.23f, 0.33f, 0.98f, 0.96f);
        moneyIcon = money.Add(new PictureView(CasinoCashRewardHUD.MoneySprite, "Money icon")).Span(0.055f, 0.36f, 0.25f, 0.88f);
        moneyFeedback = money.Add(
            new SlotMoneyFeedback(money, amount, moneyIcon, SimulationMoneyManager.PrettyCurrency, CasinoCashPayout.FormatCash));
    }

    static ChipManager Wallet => ChipManager.Instance!;

    /// <summary>The chips blush while a warning says that they are too few.</summary>
    public bool Short { set => (chipPlate.Colour, balance.Style) = value ? (shortPlate, shortStyle) : (Paper, amountStyle); }

    protected override void Enabled()
    {
        // Taken over silently, so that a change made while the screen was off is not played as a
        // gain or loss.
        targetBalance = Wallet.currencyAmount;
        ShowMoney();
        SimulationMoneyManager.moneyChanged.Add(ShowMoney);
    }

    protected override void Disabled()
    {
        countdown?.Stop();
        cashVfx?.Clear();
        SimulationMoneyManager.moneyChanged.Remove(ShowMoney);
    }

    void ShowMoney() => moneyFeedback.RefreshBalance(The.Cash.money);

    protected override void LateUpdate()
    {
        if (Wallet.currencyAmount != targetBalance)
            ShowBalance(Wallet.currencyAmount);
    }

    void ShowBalance(float after)
    {
        // A loss during a countdown goes on from the number on show. From 1000 to 600 with 800
        // showing, a further 100 counts from 800 to 500 instead of jumping to 600 first.
        var (before, from) = (targetBalance, countdown is { IsDone: false } ? displayedBalance : targetBalance);
        targetBalance = after;
        countdown?.Stop();
        if (after > before)
        {
            chipGainFeedback.Present(before, after, Wallet.LastChangeScreenOrigin, Wallet.LastChangeUIOrigin);
            return;
        }
        // The last step sets the exact balance, so no rounding of the blend stays on the label.
        void Count(float share) =>
            balance.Text = TableGame.Number(displayedBalance = share < 1 ? Geometry.Lerp(from, after, share) : after);
        chipGainFeedback.Sync();
        // Puts the starting number up at once, before the tween's first step.
        Count(0);
        countdown = chips.Tween("countdown", 0.5, Count).Ease(Ease.CubicOut);
    }

    public void ShakeChips()
    {
        // Back to full size first, so that shakes in quick succession do not build on a half
        // finished one.
        chips.Zoom = 1;
        chips.Punch(0.07f, 0.38);
    }

    /// <summary>So many notes burst out of these points of the world and fly into the cash.</summary>
    public IEnumerator<Wait> FlyCashToWallet(IReadOnlyList<Vector3> origins, int notes)
    {
        cashVfx ??= SlotCelebrationVFX.Make(Scene, "Cash celebration", CasinoCashRewardHUD.MoneySprite, SlotCelebrationVFX.Capacity);
        cashVfx.Clear();
        foreach (var (i, origin) in origins.Index())
        {
            // A point without a place on the screen bursts near the middle instead.
            var place = CurrencyFlowPresentation.WorldOrigin(origin) / App.Size ?? new Vector2(0.5f, 0.52f);
            // The remainder goes to the first points, one note each: 10 notes from 3 points make
            // 4, 3 and 3. Without points the loop does not run, so nothing is divided by 0.
            cashVfx.Burst(place, notes / origins.Count + (i < notes % origins.Count ? 1 : 0));
        }
        yield return Wait.Seconds(0.25);
        // Before Collect, because that is what sends the arrivals to moneyFeedback.
        moneyFeedback.BeginCollection();
        cashVfx.Collect(moneyIcon, moneyFeedback.OnArrival);
        yield return Wait.Until(() => !cashVfx.IsCollecting);
    }
}
