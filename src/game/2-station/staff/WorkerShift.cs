using Tollaven.Engine;

namespace Tollaven;

/// <summary>How long a worker still has to work. This is saved, so the shift continues after a restart.</summary>
public sealed class WorkerShift(string worker)
{
    const float PermanentRest = 10; // seconds that always remain if the worker was hired for good

    readonly string workedKey = "WorkerShift_" + worker;

    public float totalWorkingTimeInSeconds => WorkerData.ShiftSeconds;
    public float currentTimeInSecondsWorking { get; private set; }
    public bool workForever { get; private set; }
    public bool IsRunning => GetRemainingWorkingTime() > 0;
    /// <summary>True if the worker was bought in the store. The store saves this before it announces the purchase.</summary>
    public bool IsWorkerIAPBought => Store.Get(ForeverKey(worker), false);

    static Store Store => Game.Store;

    /// <summary>The saved game's key that says whether a worker was hired for good.</summary>
    public static string ForeverKey(string worker) => "WorkerIAPBought_" + worker;

    public void Load()
    {
        workForever = IsWorkerIAPBought;
        currentTimeInSecondsWorking = Store.Get(workedKey, totalWorkingTimeInSeconds, 0, totalWorkingTimeInSeconds);
    }

    public float GetRemainingWorkingTime() => workForever ? PermanentRest : totalWorkingTimeInSeconds - currentTimeInSecondsWorking;

    /// <summary>Starts a new shift. Call this in the batch that pays for it, so that both are saved or neither.</summary>
    public void Begin() => Store.Set(workedKey, currentTimeInSecondsWorking = 0f);

    public void MakePermanent()
    {
        workForever = true;
        Store.Set(ForeverKey(worker), true);
        Store.Delete(workedKey);
    }

    /// <summary>Counts these seconds as worked. This is saved once per full second.</summary>
    public void Timer(float seconds)
    {
        if (workForever || !IsRunning)
            return;
        var before = (int)currentTimeInSecondsWorking;
        currentTimeInSecondsWorking = MathF.Min(currentTimeInSecondsWorking + seconds, totalWorkingTimeInSeconds);
        if ((int)currentTimeInSecondsWorking == before)
            return;
        if (IsRunning)
            Store.Set(workedKey, currentTimeInSecondsWorking);
        else
            Store.Delete(workedKey);
        StationPreferenceBatch.SaveSoon();
    }
}
