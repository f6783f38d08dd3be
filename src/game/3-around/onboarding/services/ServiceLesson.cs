using Tollaven.Engine;

namespace Tollaven;

/// <summary>A lesson of <see cref="StationServiceOnboarding"/>. While it runs, it guides only when it doesn't disturb the player.</summary>
public abstract class ServiceLesson
{
    float waited;

    public bool IsRunning { get; private set; }
    public bool IsGuiding { get; private set; }
    /// <summary>True while the hire window shows the worker that this lesson introduces.</summary>
    public virtual bool IsHiring => false;
    public abstract string AnalyticsName { get; }

    public int Stage
    {
        get;
        protected set => (waited, field) = (value == field ? waited : 0, value);
    }

    protected static LessonFlags Flags => StationServiceOnboarding.Flags;
    protected static OrderComputerUI Tablet => The.Orders.orderComputerUI;

    /// <summary>
    /// True if the player is doing something else. Carrying a nozzle to a car only counts if the lesson isn't guiding yet.
    /// </summary>
    protected bool IsPlayerBusy =>
        The.Player.State is not (SimulationPlayer.States.None or SimulationPlayer.States.InOrderComputer)
        || !IsGuiding && HandTool.Carried is GasPomp { type: not MarinaBoat.Wants };

    /// <summary>True if the player isn't busy and hasn't opened the tablet for something else.</summary>
    protected bool MayInterrupt => !IsPlayerBusy && (IsGuiding || !Tablet.isOpen);

    /// <summary>True if the lesson should begin. Only asked while no lesson runs.</summary>
    protected abstract bool IsDue();

    /// <summary>Updates the stage, or ends the lesson. Returns true if there is something to show.</summary>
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

    /// <summary>Ends the lesson without saving anything, so that it may begin again.</summary>
    protected void Drop() => IsRunning = false;

    /// <summary>
    /// Returns true once the station's clock has run for this many seconds in this stage. Only counts frames in which it is called.
    /// </summary>
    protected bool Waited(float seconds) => (waited += StationSimulationTime.Delta) >= seconds;

    /// <summary>Converts the id of a business for the names of reports: "clothing_store" becomes "ClothingStore".</summary>
    protected static string PascalCase(string id) =>
        string.Concat(id.Split('_').Select(word => char.ToUpperInvariant(word[0]) + word[1..]));

    protected static void HangUp(string title, string body) => The.Guidance.UI(The.Station.pumpButtons.putBackPumpBtn, title, body);

    /// <summary>
    /// Guides the player to a spray gun, a plug or a nozzle. If they arrive with full hands, asks them to free their hands first.
    /// </summary>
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
