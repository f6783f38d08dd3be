using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sells what StationProductCatalog lists.</summary>
public interface IStoreService
{
    /// <summary>As it stands on the button; empty when it can't be had at all.</summary>
    string Price(string productId);
    /// <summary>It is known, not owned, and no other purchase is under way.</summary>
    bool CanSell(string productId);
    /// <summary>Asks the player, hands over what he buys, and then tells whether he did.</summary>
    void Purchase(string productId, Action<bool>? ended = null);
    /// <summary>Something was bought, or can be bought again: cards should look anew.</summary>
    Signal Changed { get; }
}
