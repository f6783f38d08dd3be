namespace Tollaven;

/// <summary>
/// Base class for a part of the first day that has several steps, such as the first car. Each step is a method that runs in every frame: it
/// shows what to do next, and returns true once that is done.
/// </summary>
abstract class FirstDayPart
{
    readonly HashSet<(string, ProgressionStatus)> reported = [];

    protected static double Now => Game.App.Real.Now;

    /// <summary>Sends each report only once until the game restarts, however often this is called.</summary>
    protected void Report(ProgressionStatus status, string step)
    {
        if (reported.Add((step, status)))
            LogManager.SendOnboarding(status, step);
    }
}
