namespace Tollaven;

/// <summary>The three currencies. Each has an icon with the same name.</summary>
public enum Currency { Cash, Energy, Chips }
