namespace Tollaven;

// Deeds of the wallets.

/// <summary>A balance has changed. The amount is negative if something was spent.</summary>
/// <param name="Source">What the money was earned with or spent on, in a word.</param>
/// <param name="CountsForDay">True if the amount is part of the day's results.</param>
public readonly record struct CurrencyFlowed(Currency Currency, double Amount, string Source, bool CountsForDay = false);

/// <summary>The player could not afford something.</summary>
/// <param name="Reason">"NoEnergy" or "NoMoney".</param>
public readonly record struct BalanceTooLow(string Reason, string What, float Value);
