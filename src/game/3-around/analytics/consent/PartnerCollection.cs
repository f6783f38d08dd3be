namespace Tollaven;

/// <summary>Allows or forbids the telemetry partner to collect data, and keeps a session running while it is allowed.</summary>
public sealed class PartnerCollection
{
    const double Timeout = 30, FirstWait = 5;

    readonly Backoff retry = new(FirstWait);
    bool startRequested;
    double deadline;
    /// <summary>Numbers the attempts to start a session. Late answers to earlier attempts are ignored.</summary>
    int attempt;

    public void Allow(bool allowed)
    {
        Services.Partner.CollectionAllowed = allowed;
        if (allowed)
        {
            KeepSession();
            return;
        }
        startRequested = false;
        attempt++;
        retry.Reset();
    }

    /// <summary>Starts a session if none is running. Call this in every frame.</summary>
    public void KeepSession()
    {
        var now = Game.App.Real.Now;
        if (startRequested && now >= deadline)
            ScheduleRetry();
        else if (Services.Partner.CollectionAllowed && !startRequested && retry.IsOver)
            Start(now);
    }

    void Start(double now)
    {
        var mine = ++attempt;
        (startRequested, deadline) = (true, now + Timeout);
        if (Services.Try(() => VeltrixSession.TryStart(Answered), out var problem))
            return;
        Game.Log.Warning("[Privacy] Veltrix initialization deferred: " + problem.GetType().Name);
        ScheduleRetry();

        void Answered(bool started)
        {
            if (mine != attempt)
                return;
            if (!started)
            {
                ScheduleRetry();
                return;
            }
            deadline = double.PositiveInfinity;
            retry.Reset();
        }
    }

    void ScheduleRetry()
    {
        startRequested = false;
        attempt++;
        retry.Fail();
    }
}
