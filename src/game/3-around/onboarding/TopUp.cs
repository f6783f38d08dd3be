namespace Tollaven;

/// <summary>Gives players the money that is missing for a lesson's order, once for each order.</summary>
static class TopUp
{
    /// <summary>True if the player can pay for a box of this product. Adds the missing money the first time.</summary>
    public static bool CanPay(OrderItemData data, LessonFlags flags, string onceFlag)
    {
        if (The.Cash.CanPay(data.BoxPrice))
            return true;
        if (flags.Saved(onceFlag))
            return false;
        using var _ = StationPreferenceBatch.Begin();
        flags.Save(onceFlag);
        The.Cash.IncreaseCurrencyAndSave(The.Cash.Missing(data.BoxPrice), "onboarding", position: The.Player.Feet);
        return true;
    }
}
