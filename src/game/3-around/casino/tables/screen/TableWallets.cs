using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TableStyle;

namespace Tollaven;

/// <summary>Shows the player's chips and the station's cash at the top of a table's screen.</summary>
public sealed class TableWallets : Element
{
    static readonly Colour shortPlate = new(1, 0.8f, 0.65f);
    static readonly TextStyle amountStyle = Words(32, WalletInk), shortStyle = Words(32, new(0.58f, 0.13f, 0.09f));

    readonly Element chips;
    readonly RoulettePanel chipPlate;
    readonly Label balance;
    readonly CasinoCashRewardHUD cash;
    FlyingCoins? notes;

    /// <param name="canPresent">New chips wait while this returns false.</param>
    public TableWallets(Func<bool> canPresent) : base("Wallets")
    {
        chips = Add(new Element("Wallet")).Span(0.615f, 0.08f, 0.785f, 0.92f);
        chipPlate = chips.Add(Plate(Paper));
        chips.Add(new Label("CHIP BALANCE", Words(18, Muted))).Span(0.03f, 0.04f, 0.81f, 0.38f);
        balance = chips.Add(new Label("", amountStyle)).Span(0.04f, 0.33f, 0.79f, 0.96f);
        var chipIcon = chips.Add(new PictureView(CasinoChipVisuals.Icon, "Chip icon")).Span(0.79f, 0.18f, 0.97f, 0.82f);
        chips.Add(new CasinoChipCounter(balance, chipIcon, StationCurrencyFormatter.Amount)
        { Spends = CasinoChipCounter.Spending.CountsDown, CanPresent = canPresent });

        var money = Add(new Element("Total money")).Span(0.825f, 0.08f, 0.99f, 0.92f);
        money.Add(Plate(Paper));
        money.Add(new Label("TOTAL MONEY", Words(18, Muted))).Span(0.04f, 0.04f, 0.98f, 0.38f);
        var amount = money.Add(new Label("", amountStyle)).Span(0.23f, 0.33f, 0.98f, 0.96f);
        var moneyIcon = money.Add(new PictureView(CasinoCashRewardHUD.MoneySprite, "Money icon")).Span(0.055f, 0.36f, 0.25f, 0.88f);
        cash = money.Add(new CasinoCashRewardHUD(money, amount, moneyIcon));
    }

    /// <summary>Colours the chip balance red. Used while a warning says that the player has too few chips.</summary>
    public bool Short { set => (chipPlate.Colour, balance.Style) = value ? (shortPlate, shortStyle) : (Paper, amountStyle); }

    public void ShakeChips()
    {
        chips.Zoom = 1;
        chips.Punch(0.07f, 0.38);
    }

    /// <summary>Makes this many banknotes fly from these points of the world to the cash balance.</summary>
    public IEnumerator<Wait> FlyCashToWallet(IEnumerable<Vector3> origins, int count) =>
        cash.Collect(notes ??= FlyingCoins.Make(Canvas!, "Cash celebration", CasinoCashRewardHUD.MoneySprite), count,
            [.. origins.Select(origin => CurrencyFlowPresentation.WorldOrigin(origin) / App.Size ?? FlyingCoins.Middle)]);
}
