namespace Tollaven.Play;

/// <summary>Counts all cash that the player gets, before costs, so that a career shows whether the station keeps growing.</summary>
sealed class Income(Visitor visitor)
{
    readonly List<double> hours = [];

    /// <summary>Has to be called after every start of the game, because a start removes all listeners.</summary>
    public Income Listen()
    {
        Deeds.Hear<CurrencyFlowed>(flow =>
        {
            var hour = (int)(visitor.Played / 3600);
            while (hours.Count <= hour)
                hours.Add(0);
            if (flow is { Currency: Currency.Cash, Amount: > 0 })
                hours[hour] += flow.Amount;
        });
        return this;
    }

    /// <summary>Dollars a minute in each full hour of play.</summary>
    public string PerMinute => string.Join(' ', hours.Take((int)(visitor.Played / 3600)).Select(dollars => $"${dollars / 60:0}"));
}
