namespace Tollaven;

/// <summary>Our games. This one is among them, because each game advertises the others.</summary>
public enum CrossPromoGame { Brambleford, Tollaven, Kestrelmoor }
