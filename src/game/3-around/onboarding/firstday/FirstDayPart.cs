namespace Tollaven;

/// <summary>
/// Something that the first day teaches in several steps. In each frame of a step it says what is due, and is true once that is done.
/// </summary>
abstract class FirstDayPart
{
    readonly HashSet<(string, ProgressionStatus)> reported = [];

    protected static double Now => Game.App.Real.Now;

    /// <summary>Once a visit, however often it is said.</summary>
    protected void Report(ProgressionStatus status, string step)
    {
        if (reported.Add((step, status)))
            LogManager.SendOnboarding(status, step);
    }
}
