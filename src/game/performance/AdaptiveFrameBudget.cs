using Tollaven.Engine;

namespace Tollaven;

/// <summary>A machine that stumbles at 60 frames a second gets a steady 30, and now and then another try.</summary>
public sealed class AdaptiveFrameBudget : Component
{
    const int Full = 60, Steady = 30;
    const int Samples = 90;
    const float Miss = 0.022f; // more than a frame takes on a 50 Hz screen
    const float MissShare = 0.25f;
    const double RetrySeconds = 120; // doubles with every try that fails

    Quality? quality;
    int count, misses, missWindows, drops;
    double retryAt;

    protected override void Update()
    {
        if (quality != App.Look.Quality)
        {
            quality = App.Look.Quality;
            drops = 0;
            TryFull();
        }
        if (App.FrameRate == Steady)
        {
            if (App.Real.Now >= retryAt)
                TryFull();
            return;
        }
        if (BootGame.PreparingStation || App.IsPaused)
            return;
        if (App.Real.Delta > Miss)
            misses++;
        if (++count < Samples)
            return;
        // One bad moment is no reason: a car park full of people passes.
        missWindows = misses > Samples * MissShare ? missWindows + 1 : 0;
        (count, misses) = (0, 0);
        if (missWindows < 2)
            return;
        App.FrameRate = Steady;
        retryAt = App.Real.Now + RetrySeconds * Math.Pow(2, drops++);
    }

    void TryFull()
    {
        App.FrameRate = Full;
        count = misses = missWindows = 0;
    }
}
