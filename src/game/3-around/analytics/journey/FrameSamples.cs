namespace Tollaven;

/// <summary>Measures how smoothly the game has run since the last report about it.</summary>
sealed class FrameSamples
{
    const float SlowFrame = 0.05f; // seconds
    const int LeastFrames = 30; // for a report

    double time;
    int frames, slow;

    /// <summary>False until loading has finished. Frames behind the loading screen don't count.</summary>
    public bool IsOn { get; set; }

    public void Add(float seconds)
    {
        if (!IsOn)
            return;
        time += seconds;
        frames++;
        if (seconds > SlowFrame)
            slow++;
    }

    public void Clear()
    {
        time = 0;
        frames = 0;
        slow = 0;
    }

    public void SendPerformance()
    {
        if (frames < LeastFrames || time <= 0)
            return;
        JourneyAnalytics.Send($"Perf:Fps:{JourneyLabels.Quality}", frames / time);
        JourneyAnalytics.Send($"Perf:SlowFramePct:{JourneyLabels.Quality}", slow * 100.0 / frames);
        Clear();
    }
}
