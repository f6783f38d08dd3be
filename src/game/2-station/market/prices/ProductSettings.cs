using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sets the sale prices. A price costs energy if it reaches a higher energy level than the current one.</summary>
public sealed class ProductSettings(PricePanel panel) : Singleton<ProductSettings>
{
    const string FirstStockKey = "FirstStockPrice.";

    const double Pause = 0.7; // seconds, so that the player first sees the stocked shelf
    const int EnergyPerLevel = 2;

    /// <summary>The energy levels, as shares of the range from the product's cost to its highest price.</summary>
    public static readonly float[] EnergyLevels = [0.21f, 0.41f, 0.61f, 0.81f];

    readonly List<(OrderItemData Data, ProdutPriceSettingEntry Label, double Due)> firstStockPrompts = [];

    public PricePanel Panel => panel;

    public void Open(OrderItemData data) => panel.Open(data);

    static int EnergyLevel(OrderItemData data, float price)
    {
        var range = data.maxUnitSalePrice - data.unitPurchasePrice;
        return range <= 0 ? 0 : EnergyLevels.Count(share => (price - data.unitPurchasePrice) / range >= share);
    }

    public static int EnergyCost(OrderItemData data, float price) => EnergyCostOfLevel(data, EnergyLevel(data, price));

    public static int EnergyCostOfLevel(OrderItemData data, int level) =>
        Math.Max(0, level - EnergyLevel(data, data.unitSalePrice)) * EnergyPerLevel;

    /// <summary>
    /// Sets the price and takes the energy for it in a single write. Returns false and changes nothing if there is too little energy.
    /// </summary>
    public static bool TryCommitPrice(OrderItemData data, float price, EnergyUser energy)
    {
        using var _ = StationPreferenceBatch.Begin();
        energy.energyToUse = EnergyCost(data, price);
        if (!energy.TryUseEnergy())
            return false;
        Deeds.Tell(new PriceSet(data, Changed: Money.Cents(price) != Money.Cents(data.unitSalePrice)));
        // All loads of fuel have the same price.
        foreach (var item in data.isFuel ? Catalogue.Items.Where(item => item.isFuel) : [data])
        {
            item.unitSalePrice = price;
            item.SaveSalePrice();
        }
        Game.Store.Set(FirstStockKey + data.itemName, true);
        return true;
    }

    /// <summary>While held for a product, the player isn't asked for its price when it first goes on sale.</summary>
    public static readonly Holds<OrderItemData> QuestionHeld = Game.Holds<OrderItemData>();
    /// <summary>While held for a product, the player can only confirm a new price for it, not the current one.</summary>
    public static readonly Holds<OrderItemData> ChangeWanted = Game.Holds<OrderItemData>();

    /// <summary>Asks for the price of a product that went on sale for the first time, as soon as the player is free.</summary>
    public void RequestFirstStockPrice(OrderItemData data, ProdutPriceSettingEntry label)
    {
        if (!App.Store.Has(FirstStockKey + data.itemName) && !QuestionHeld.On(data)
            && !firstStockPrompts.Exists(prompt => prompt.Data == data))
            firstStockPrompts.Add((data, label, Clock.Now + Pause));
    }

    protected override void Update()
    {
        if (firstStockPrompts.Count == 0 || Clock.Now < firstStockPrompts[0].Due)
            return;
        var (data, label, _) = firstStockPrompts[0];
        var isObsolete = !label.IsLive || App.Store.Has(FirstStockKey + data.itemName);
        var player = The.Player;
        if (!isObsolete && (OnboardingModalScope.AnyModalOpen || player.IsHaveBoxInHand
            || !player.IsFree || PlayerVisit.IsVisiting || The.Day.stopTimer))
            return;
        firstStockPrompts.RemoveAt(0);
        if (isObsolete)
            return;
        App.Store.Set(FirstStockKey + data.itemName, true);
        StationPreferenceBatch.Save();
        Open(data);
    }
}
