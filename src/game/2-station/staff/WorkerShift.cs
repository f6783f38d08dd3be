using Tollaven.Engine;

namespace Tollaven;

/// <summary>How long a worker still has to work. It outlasts the game: he goes on with the time that was left.</summary>
public sealed class WorkerShift(string worker)
{
    const float PermanentRest = 10;

    readonly string workedKey = "WorkerShift_" + worker;

    public float totalWorkingTimeInSeconds => WorkerData.ShiftSeconds;
    public float currentTimeInSecondsWorking { get; private set; }
    public bool workForever { get; private set; }
    public bool IsRunning => GetRemainingWorkingTime() > 0;
    /// <summary>The store writes this down before it tells anybody.</summary>
    public bool IsWorkerIAPBought => Store.Get(ForeverKey(worker), false);

    static Store Store => Game.Store;

    /// <summary>Where the saved game notes that he was hired for good.</summary>
    public static string ForeverKey(string worker) => "WorkerIAPBought_" + worker;

    public void Load()
    {
        workForever = IsWorkerIAPBought;
        currentTimeInSecondsWorking = Store.Get(workedKey, totalWorkingTimeInSeconds, 0, totalWorkingTimeInSeconds);
    }

    public float GetRemainingWorkingTime() => workForever ? PermanentRest : totalWorkingTimeInSeconds - currentTimeInSecondsWorking;

    /// <summary>Called in the batch that pays for it, so both are saved or neither.</summary>
    public void Begin() => Store.Set(workedKey, currentTimeInSecondsWorking = 0f);

    public void MakePermanent()
    {
        workForever = true;
        Store.Set(ForeverKey(worker), true);
        Store.Delete(workedKey);
    }

    /// <summary>So many seconds more are worked. Each full one is written down.</summary>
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
