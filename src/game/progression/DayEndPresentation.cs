/*
 * Builds three rows of figures and a button once, in the constructor. Each Present then only
 * rewrites the title and the figures before opening the window.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The card that shows how the day went.</summary>
public sealed class DayEndPresentation : StationWindow
{
    readonly Label sales, costs, profit;

    public DayEndPresentation() : base("level_results", "DAY 1", new(800, 700))
    {
        sales = Value("Sales");
        costs = Value("Costs");
        profit = Value("Profit");
        Content.Add(new StationButton("START NEW DAY", clicked: Close) { Height = 110 });
    }

    Label Value(string name)
    {
        // Growing over the rest of the row and aligning to its end lines the figures up at the
        // right.
        var value = new Label("", StationUITheme.Text(TextRole.Body) with { Across = Align.End }) { Grow = 1 };
        Content.Add(new Row { Height = 80, Content = { new Label(name, StationUITheme.Text(TextRole.Body)), value } });
        return value;
    }

    public void Present(int day, DayTotals totals, float cash)
    {
        Title!.Text = $"DAY {day}";
        sales.Text = StationCurrencyFormatter.Signed(totals.Income);
        // Cost is booked as a negative amount, so it is negated for Full and the minus is written
        // here: -12.5 is passed as 12.5.
        costs.Text = "-" + StationCurrencyFormatter.Full(-totals.Cost);
        profit.Text = StationCurrencyFormatter.Signed(totals.Profit);
        Open();
    }
}
