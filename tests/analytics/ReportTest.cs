using Tollaven.Play;

namespace Tollaven.Tests;

/// <summary>Base class of tests that check the game's reports.</summary>
public abstract class ReportTest : StationTest
{
    protected ReportTest(params string[] settings) : base(Start.Open, settings)
    {
        Player.Wait(5);
        Services.Reports.Written.Add(Heard.Add);
    }

    protected List<Report> Heard { get; } = [];

    /// <summary>Returns all reports whose names begin with this text.</summary>
    protected List<Report> ReportsOf(string beginning) =>
        Heard.FindAll(report => report.Name.StartsWith(beginning, StringComparison.Ordinal));
    protected string Names(string beginning) => string.Join(' ', ReportsOf(beginning).Select(report => report.Name));

    protected static string DataOf(Report report) => string.Join(' ', report.Data!.Select(pair => $"{pair.Key}={pair.Value}"));
    protected static void Funnel(ProgressionStatus status, string name) => The.Milestones.SentFunnelEvent(status, name);

    protected void BeAway(double seconds)
    {
        Player.App.SetFocus(focus: false);
        Player.App.SetFocus(focus: false, paused: true);
        Player.App.Calendar.Skip(TimeSpan.FromSeconds(seconds));
        Player.App.SetFocus(focus: true);
    }

    /// <summary>Ends the game, starts the next run, and waits until it has reported how the last one ended.</summary>
    protected void Restart(Action end)
    {
        end();
        Player.ComeBack();
        Heard.Clear();
        Services.Reports.Written.Add(Heard.Add);
        Player.WaitForStation().Wait(5);
    }
}
