using Tollaven.Engine;

namespace Tollaven;

/// <summary>An amount of each currency that the player gets together, in a pack or a gift.</summary>
public readonly record struct Bundle(int Cash, int Energy, int Chips)
{
    /// <summary>True while the station is open. Before that, there are no wallets.</summary>
    public static bool CanBePaid => SimulationGameComponents.Active?.chipManager != null;

    /// <summary>Pays everything in one write, together with the changes in the caller's batch.</summary>
    /// <param name="chipSource">The source for the chips, if the reports need another one there.</param>
    /// <param name="origin">Returns the element that the coins of a currency fly from.</param>
    public void Pay(string source, string? chipSource = null, Func<Currency, Element>? origin = null)
    {
        using var _ = StationPreferenceBatch.Begin();
        if (Cash > 0)
            The.Cash.IncreaseCurrencyAndSave(Cash, source, origin?.Invoke(Currency.Cash));
        if (Energy > 0)
            The.Energy.IncreaseCurrencyAndSave(Energy, source, origin?.Invoke(Currency.Energy));
        if (Chips > 0)
            The.Chips.IncreaseCurrencyAndSave(Chips, chipSource ?? source, origin?.Invoke(Currency.Chips));
        StationPreferenceBatch.Save();
    }
}
