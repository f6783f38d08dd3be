using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the chips beside cash and energy, from the casino's invitation on. Until then its wallet sleeps.</summary>
public sealed class CasinoChipBalanceHUD(Element wallet, Label amountText, PictureView icon) : Component
{
    readonly CasinoChipCounter counter = new(amountText, icon, FormatBalance);

    static bool IsUnlocked => CasinoIntro.HasReachedIntro || PlayerVisit.IsInside;

    protected override void Created() => wallet.Add(counter);

    // A game shows the chips on its own screen; what happened there is not shown a second time.
    protected override void LateUpdate() => (wallet.Active, counter.On) = (IsUnlocked, CasinoSeat.Taken == null);

    /// <summary>840, 1.5K, 12M</summary>
    public static string FormatBalance(double amount)
    {
        var (value, suffix) = amount switch
        {
            >= 999.95e6 => (amount / 1e9, "B"), // which would be rounded to 1000M
            >= 999.95e3 => (amount / 1e6, "M"),
            >= 1e3 => (amount / 1e3, "K"),
            _ => (Math.Max(amount, 0), ""),
        };
        return value.ToString(suffix == "" ? "0" : "0.#", CultureInfo.InvariantCulture) + suffix;
    }
}
