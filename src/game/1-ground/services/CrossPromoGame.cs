namespace Tollaven;

/// <summary>Our games, in the order of their table.</summary>
public enum CrossPromoGame { Brambleford, Tollaven, Kestrelmoor }
