namespace Tollaven;

/// <summary>What the game reports of how it is played. It is started with the services that listen.</summary>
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
                Game.App.Attend(focus: false);
                Game.App.Calendar.Skip(TimeSpan.FromMinutes(minutes));
                Game.App.Attend(focus: true);
            },
        },
    ];
}
