namespace Tollaven;

// What the wallets tell.

/// <summary>Something came or, below zero, went.</summary>
/// <param name="Source">For what, in a word.</param>
/// <param name="IsTheDays">It counts for the day's results.</param>
public readonly record struct CurrencyFlowed(Currency Currency, double Amount, string Source, bool IsTheDays = false);

/// <summary>The player wanted something and could not have it.</summary>
/// <param name="Reason">"NoEnergy" or "NoMoney".</param>
public readonly record struct WalletFellShort(string Reason, string What, float Value);
