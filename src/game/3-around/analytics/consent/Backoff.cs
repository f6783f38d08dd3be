namespace Tollaven;

/// <summary>The waiting time before a new try, in real time. It doubles with each failure, up to five minutes.</summary>
public sealed class Backoff(double firstWait)
{
    const double Longest = 300; // seconds

    int failures;
    double end;

    public bool IsOver => Game.App.Real.Now >= end;

    public void Fail() => end = Game.App.Real.Now + Math.Min(Longest, firstWait * Math.Pow(2, failures++));
    public void Reset() => (failures, end) = (0, 0);
}
