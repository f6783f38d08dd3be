namespace Tollaven.Play;

public sealed partial class Shopkeeper
{
    /// <summary>When the boat market runs low, one box of the dearest thing that finds a board there.</summary>
    bool OrderForBoats()
    {
        if (HarbourMarket.Orders is not { orders.Count: 0 }
            || HarbourMarket.Stock.shelfGeneralManagers.Sum(cabinet => cabinet.items.Count()) >= FewProducts
            || ActiveSet<ProductBox>.First(box => HarbourMarket.Serves(box.Node.WorldPosition)) != null)
            return false;
        var best = Catalogue.Items.Where(item => item.levelToOrder <= The.Stars.level && item.BoxPrice <= Cash
            && ActiveSet<Cabinet>.First(cabinet => cabinet.IsAtHarbour && cabinet.IsProductPlaceable(item.itemType)) != null)
            .MaxBy(item => item.marketPrice);
        return best != null && Buy("H", [best.itemName]);
    }
}
