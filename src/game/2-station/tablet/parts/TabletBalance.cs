using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The balance in the tablet's header, in cash unless the page uses another currency. It jumps when it grows.</summary>
sealed class TabletBalance : Element
{
    readonly PictureView icon;
    readonly Label balance;
    Currency shown;
    double previousBalance = double.NaN;

    public TabletBalance() : base("Balance")
    {
        Add(new Panel(White with { Radius = 34 }));
        icon = Add(Icon("Cash")).Put(17, 10, 52, 48);
        balance = Add(new Label("", Heavy(36, Ink) with { LeastSize = 20 })).Put(76, 0, 170, 68);
    }

    public void Show(Currency currency)
    {
        var amount = currency switch
        {
            Currency.Cash => The.Cash.currencyAmount,
            Currency.Energy => The.Energy.currencyAmount,
            _ => The.Chips.currencyAmount,
        };
        if (amount == previousBalance && currency == shown)
            return;
        if (amount > previousBalance && currency == shown)
        {
            Zoom = 1;
            this.Punch(0.25f, 0.5);
        }
        (shown, previousBalance) = (currency, amount);
        icon.Picture = StationUITheme.Icon($"{currency}");
        balance.Text = StationCurrencyFormatter.Balance(amount, currency);
    }
}
