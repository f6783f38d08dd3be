namespace Tollaven.Play;

/// <summary>
/// Counts the cash that the running station brings in each hour of play. Money spent on growth (furniture, businesses, renovation) is
/// not deducted, so the figures show whether the player earns more as the station grows.
/// </summary>
sealed class Earnings(Visitor visitor)
{
    readonly List<double> hours = [];

    /// <summary>Has to be called after every start of the game, because a start removes all listeners.</summary>
    public Earnings Listen()
    {
        Deeds.Hear<CurrencyFlowed>(flow =>
        {
            var isGrowth = flow.Source is "furniture_sale" || flow.Amount < 0
                && (flow.Source is "coffee shop" || flow.Source.StartsWith("expansion_", StringComparison.Ordinal));
            if (flow.Currency == Currency.Cash && !isGrowth)
                Count(flow.Amount);
        });
        Deeds.Hear<GoodsOrdered>(order => Count(order.Item.furnitureType == null ? 0 : order.Item.BoxPrice));
        return this;
    }

    void Count(double dollars)
    {
        var hour = (int)(visitor.Played / 3600);
        while (hours.Count <= hour)
            hours.Add(0);
        hours[hour] += dollars;
    }

    /// <summary>Dollars a minute in each full hour of play.</summary>
    public string PerMinute => string.Join(' ', hours.Take((int)(visitor.Played / 3600)).Select(dollars => $"${dollars / 60:0}"));
}
