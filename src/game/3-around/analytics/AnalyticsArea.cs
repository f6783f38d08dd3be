using Tollaven.Engine;

namespace Tollaven;

/// <summary>The game's reports about how it is played and what it earns.</summary>
public sealed class AnalyticsArea : Area
{
    public override DebugOption[] DebugOptions =>
    [
        new("Reports", "away")
        {
            Title = "Stage; be away for minutes",
            Value = () => JourneyAnalytics.Stage,
            SetNumber = minutes =>
            {
                Game.App.SetFocus(focus: false);
                Game.App.Calendar.Skip(TimeSpan.FromMinutes(minutes));
                Game.App.SetFocus(focus: true);
            },
        },
        new("Reports", "paid_ad")
        {
            SetNumber = dollars => The.Revenue.PaidAdArrived(
                RevenuePaidAdInbox.From("REWARDED", "debug", new("Rehearsal", Math.Round(dollars, 6), "Debug"))),
        },
        new("Reports", "revenue_pending") { Value = () => The.Revenue.Pending },
        new("Reports", "ad_interval") { Value = () => AnalyticsManager.InterstitialFrequency },
    ];

    public override void Reset() => VeltrixTracking.Reset();

    public override void Start(Scene lasting)
    {
        var node = lasting.Add(new Node("Reports"));
        JourneyAnalytics.Bootstrap(node);
        VeltrixSession.Create(node);
        if (Services.Settings.EventLog)
            node.Add(new EventFile(Services.Reports));
        node.Add(new LogManager());
        node.Add(new AnalyticsManager(Services.Remote));
        node.Add(new RevenueAnalytics());
        GameReports.Listen();
        StoreReports.Listen();
        CasinoReports.Listen();
    }
}
