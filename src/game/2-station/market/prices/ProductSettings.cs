using Tollaven.Engine;

namespace Tollaven;

/// <summary>What things cost is the player's decision. A bolder price than ever before takes energy.</summary>
public sealed class ProductSettings(PricePanel panel) : Singleton<ProductSettings>
{
    const string FirstStockKey = "FirstStockPrice.";

    const double Pause = 0.7; // to look at the full shelf first
    const int EnergyForALevel = 2;

    /// <summary>Between what a product costs and the most anybody pays for it, a price becomes bolder at these shares of the way.</summary>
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
        Math.Max(0, level - EnergyLevel(data, data.unitSalePrice)) * EnergyForALevel;

    /// <summary>Price and energy are one write. False when there is too little energy; then nothing changes.</summary>
    public static bool TryCommitPrice(OrderItemData data, float price, EnergyUser energy)
    {
        using var _ = StationPreferenceBatch.Begin();
        energy.energyToUse = EnergyCost(data, price);
        if (!energy.TryUseEnergy())
            return false;
        Deeds.Tell(new PriceSet(data, Changed: Money.Cents(price) != Money.Cents(data.unitSalePrice)));
        // Fuel is fuel, whatever load it came in.
        foreach (var item in data.isFuel ? Catalogue.Items.Where(item => item.isFuel) : [data])
        {
            item.unitSalePrice = price;
            item.SaveSalePrice();
        }
        Game.Store.Set(FirstStockKey + data.itemName, true);
        return true;
    }

    /// <summary>The player is not asked for the price of these, when they first go on sale.</summary>
    public static readonly Holds<OrderItemData> QuestionHeld = Game.Holds<OrderItemData>();
    /// <summary>The price that stands can't be set again for these.</summary>
    public static readonly Holds<OrderItemData> ChangeWanted = Game.Holds<OrderItemData>();

    /// <summary>A product went on sale for the first time: the player is asked for its price as soon as he is free.</summary>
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
        var isMoot = !label.IsLive || App.Store.Has(FirstStockKey + data.itemName);
        var player = The.Player;
        if (!isMoot && (OnboardingModalScope.AnyModalOpen || player.IsHaveBoxInHand
            || !player.IsFree || PlayerVisit.IsVisiting || The.Day.stopTimer))
            return;
        firstStockPrompts.RemoveAt(0);
        if (isMoot)
            return;
        App.Store.Set(FirstStockKey + data.itemName, true);
        StationPreferenceBatch.Save();
        Open(data);
    }
}
