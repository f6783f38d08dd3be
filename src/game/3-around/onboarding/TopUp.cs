namespace Tollaven;

/// <summary>No lesson fails for the price of a box: whoever has spent his money is given what is missing, once.</summary>
static class TopUp
{
    /// <summary>The player can pay for it, with our help if need be. False when he is short again.</summary>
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
