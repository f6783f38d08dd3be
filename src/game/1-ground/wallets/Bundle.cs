using Tollaven.Engine;

namespace Tollaven;

/// <summary>Cash, energy and chips that come together: a pack or a gift.</summary>
public readonly record struct Bundle(int Cash, int Energy, int Chips)
{
    /// <summary>There are wallets only while the station is open.</summary>
    public static bool CanBePaid => SimulationGameComponents.Active?.chipManager != null;

    /// <summary>In one write, together with what the caller has put into his batch.</summary>
    /// <param name="chipSource">The reports have another word for chips from the store.</param>
    /// <param name="origin">Where on the screen each currency flies from.</param>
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
