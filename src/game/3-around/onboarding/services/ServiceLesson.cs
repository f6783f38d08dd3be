using Tollaven.Engine;

namespace Tollaven;

/// <summary>One of the lessons of <see cref="StationServiceOnboarding"/>. While it runs, it guides whenever the moment is right.</summary>
public abstract class ServiceLesson
{
    float waited;

    public bool IsRunning { get; private set; }
    public bool IsGuiding { get; private set; }
    /// <summary>The hire window is open for the worker whom it introduces.</summary>
    public virtual bool IsHiring => false;
    public abstract string AnalyticsName { get; }

    public int Stage
    {
        get;
        protected set => (waited, field) = (value == field ? waited : 0, value);
    }

    protected static LessonFlags Flags => StationServiceOnboarding.Flags;
    protected static OrderComputerUI Tablet => The.Orders.orderComputerUI;

    /// <summary>Nothing new turns his view away while he carries a nozzle to a car, either.</summary>
    protected bool IsPlayerBusy =>
        The.Player.State is not (SimulationPlayer.States.None or SimulationPlayer.States.InOrderComputer)
        || !IsGuiding && HandTool.Carried is GasPomp { type: not MarinaBoat.Wants };

    /// <summary>The player is not busy, and has not taken the tablet out for something of his own.</summary>
    protected bool MayInterrupt => !IsPlayerBusy && (IsGuiding || !Tablet.isOpen);

    /// <summary>The lesson should begin. Asked while no lesson runs.</summary>
    protected abstract bool IsDue();

    /// <summary>Finds the stage, ends the lesson if it is over, and tells whether there is something to show.</summary>
    protected abstract bool Advance();

    public abstract void Guide();

    public bool TryBegin()
    {
        if (!IsDue())
            return false;
        IsRunning = true;
        Stage = 0;
        waited = 0;
        LogManager.SendOnboarding(ProgressionStatus.Start, AnalyticsName);
        return true;
    }

    public void Tick() => IsGuiding = Advance() && IsRunning;

    public void Pause() => IsGuiding = false;

    protected void Finish(string doneFlag, ProgressionStatus status = ProgressionStatus.Complete)
    {
        using var _ = StationPreferenceBatch.Begin();
        Flags.Save(doneFlag);
        LogManager.SendOnboarding(status, AnalyticsName);
        Drop();
    }

    /// <summary>Drops the lesson without a trace: it may begin again.</summary>
    protected void Drop() => IsRunning = false;

    /// <summary>Counts the station's time in this stage, for as long as it is asked.</summary>
    protected bool Waited(float seconds) => (waited += StationSimulationTime.Delta) >= seconds;

    protected static void HangUp(string title, string body) => The.Guidance.UI(The.Station.pumpButtons.putBackPumpBtn, title, body);

    /// <summary>Leads to a gun, a plug or a nozzle. Who arrives with his hands full is told why he can't take it.</summary>
    protected static void Take(HandTool tool, string title, string body)
    {
        const float Near = 4;
        var isNear = Geometry.FlatDistance(tool.Node.WorldPosition, The.Player.Feet) < Near;
        if (HandTool.CanBeTaken || !isNear || !The.Guidance.FreeHands())
            The.Guidance.World(tool.Node, title, body, dim: false);
    }

    protected static void WaitFor(Node place, string title, string body)
    {
        The.Guidance.Guide(title, body);
        The.Guidance.Point(place);
    }
}
