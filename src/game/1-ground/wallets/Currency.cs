namespace Tollaven;

/// <summary>The three balances. Each has an icon of its name.</summary>
public enum Currency { Cash, Energy, Chips }
