namespace Tollaven;

/// <summary>The wait after a failure, in real time: twice as long each time, and five minutes at most.</summary>
public sealed class Backoff(double firstWait)
{
    const double Longest = 300;

    int failures;
    double end;

    public bool IsOver => Game.App.Real.Now >= end;

    public void Fail() => end = Game.App.Real.Now + Math.Min(Longest, firstWait * Math.Pow(2, failures++));
    public void Reset() => (failures, end) = (0, 0);
}
