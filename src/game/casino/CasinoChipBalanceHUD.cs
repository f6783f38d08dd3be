using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the chips beside cash and energy, from the casino's invitation on. Until then its wallet sleeps.</summary>
public sealed class CasinoChipBalanceHUD(Element wallet, Label amountText, PictureView icon) : Component
{
    CurrencyFlowPresentation rewardPresentation = null!;
    ChipManager chips = null!;
    float previousBalance;

    public static bool IsUnlocked => CasinoIntroCoordinator.HasReachedIntro || CasinoSceneTravel.IsInside;

    protected override void Created()
    {
        chips = ChipManager.EnsureSharedWallet(Scene);
        rewardPresentation = wallet.Add(new CurrencyFlowPresentation(amountText, icon, () => chips.currencyAmount, FormatBalance));
    }

    protected override void Enabled()
    {
        previousBalance = chips.currencyAmount;
        chips.BalanceChanged.Add(OnBalanceChanged);
    }

    protected override void Disabled() => chips.BalanceChanged.Remove(OnBalanceChanged);

    protected override void Update() => wallet.Active = IsUnlocked;

    void OnBalanceChanged(float amount)
    {
        var before = previousBalance;
        previousBalance = amount;
        if (!wallet.IsActive)
            return; // a gift before the invitation: it is there when the wallet wakes
        // A game shows the chips on its own screen.
        if (CasinoSeat.Taken == null)
            rewardPresentation.Present(before, amount, chips.LastChangeScreenOrigin, chips.LastChangeUIOrigin);
        else
            rewardPresentation.Sync();
    }

    /// <summary>840, 1.5K, 12M</summary>
    public static string FormatBalance(float amount)
    {
        var (value, suffix) = amount switch
        {
            >= 1e9f => (amount / 1e9, "B"),
            >= 1e6f => (amount / 1e6, "M"),
            >= 1e3f => (amount / 1e3, "K"),
            _ => (Math.Max(amount, 0), ""),
        };
        return value.ToString(suffix == "" ? "0" : "0.#", CultureInfo.InvariantCulture) + suffix;
    }
}
