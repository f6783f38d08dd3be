using Tollaven.Play;

namespace Tollaven.Tests;

/// <summary>A test that listens to what the game reports.</summary>
public abstract class ReportTest : StationTest
{
    protected ReportTest(params string[] settings) : base(Start.Open, settings)
    {
        Player.Wait(5);
        Services.Reports.Written.Add(Heard.Add);
    }

    protected List<Report> Heard { get; } = [];

    protected List<Report> Told(string beginning) => Heard.FindAll(report => report.Name.StartsWith(beginning, StringComparison.Ordinal));
    protected string Names(string beginning) => string.Join(' ', Told(beginning).Select(report => report.Name));

    protected static string DataOf(Report report) => string.Join(' ', report.Data!.Select(pair => $"{pair.Key}={pair.Value}"));
    protected static void Funnel(ProgressionStatus status, string name) => LogManager.Active!.SentFunnelEvent(status, name);

    protected void BeAway(double seconds)
    {
        Player.App.Attend(focus: false);
        Player.App.Attend(focus: false, paused: true);
        Player.App.Calendar.Skip(TimeSpan.FromSeconds(seconds));
        Player.App.Attend(focus: true);
    }

    /// <summary>Ends the game, begins the next run and waits for what that has to tell of the last.</summary>
    protected void Restart(Action end)
    {
        end();
        Player.ComeBack();
        Heard.Clear();
        Services.Reports.Written.Add(Heard.Add);
        Player.WaitForStation().Wait(5);
    }
}
