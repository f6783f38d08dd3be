using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>Today's income, costs, profit and customers.</summary>
sealed class TabletStatistics : TabletPage
{
    readonly Label[] statisticValues;

    public TabletStatistics() : base("Statistics", "Statistics")
    {
        statisticValues =
            [Card(0, "Sales", "Banknote"), Card(1, "Costs", "Truck"), Card(2, "Profit", "Statistics"), Card(3, "Customers", "Customer")];
    }

    Label Card(int place, string name, string icon)
    {
        var card = Add(new Element(name).Put(place % 2 * 735, 103 + place / 2 * 230, 715, 210));
        card.Add(new Panel(White));
        card.Add(new Panel(PictureWell)).Put(30, 45, 120, 120);
        card.Add(Icon(icon)).Put(50, 65, 80, 80);
        card.Add(new Label(name, Text(28, NavInk))).Put(184, 48, 500, 40);
        return card.Add(new Label("", Heavy(60, Ink, Align.Start))).Put(184, 92, 500, 76);
    }

    protected override void RefreshLiveData()
    {
        var today = DayStatistics.Today;
        statisticValues[0].Text = StationCurrencyFormatter.Full(today.Income);
        statisticValues[1].Text = StationCurrencyFormatter.Full(Math.Abs(today.Cost));
        statisticValues[2].Text = StationCurrencyFormatter.Signed(today.Profit);
        statisticValues[3].Show($"{today.Customers}");
    }
}
