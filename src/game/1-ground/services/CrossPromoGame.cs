namespace Tollaven;

/// <summary>Our games. <c>CrossPromo.Games</c> lists them in the same order.</summary>
public enum CrossPromoGame { Brambleford, Tollaven, Kestrelmoor }
