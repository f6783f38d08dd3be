using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the player's chips on the HUD, next to cash and energy. They are hidden until the casino's invitation.</summary>
public sealed class CasinoChipBalanceHUD(Element wallet, Label amountText, PictureView icon) : Component
{
    readonly CasinoChipCounter counter = new(amountText, icon, FormatBalance);

    static bool IsUnlocked => CasinoIntro.HasReachedIntro || PlayerVisit.IsInside;

    protected override void Created() => wallet.Add(counter);

    // Casino games show the chips on their own screens. The counter is off meanwhile, so it doesn't show those changes again.
    protected override void LateUpdate() => (wallet.Active, counter.On) = (IsUnlocked, CasinoSeat.Taken == null);

    /// <summary>For example 840, 1.5K or 12M.</summary>
    public static string FormatBalance(double amount)
    {
        var (value, suffix) = amount switch
        {
            >= 999.95e6 => (amount / 1e9, "B"), // would otherwise be rounded to 1000M
            >= 999.95e3 => (amount / 1e6, "M"),
            >= 1e3 => (amount / 1e3, "K"),
            _ => (Math.Max(amount, 0), ""),
        };
        return value.ToString(suffix == "" ? "0" : "0.#", CultureInfo.InvariantCulture) + suffix;
    }
}
