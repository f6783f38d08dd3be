namespace Tollaven;

/// <summary>
/// A tool on a hose or a cable, such as a nozzle. The player can carry one at a time. It returns to its place automatically if they go too
/// far away or start something else.
/// </summary>
public abstract class HandTool : InteractableObject
{
    public const string HandsAreFull = "Free your hands first.";

    public static HandTool? Carried => Player.gasPomp?.Get<HandTool>();

    protected static SimulationPlayer Player => The.Player.playerScript;
    static bool IsPlayerFree => Player.state == SimulationPlayer.States.None && !The.Player.IsHaveBoxInHand;

    /// <summary>True if the player has a free hand for a tool.</summary>
    public static bool CanBeTaken => IsPlayerFree && Carried is null or { MakesWay: true };

    public bool IsCarried => Player.gasPomp == Node;
    public override string? FreeHandsHint => CanBeTaken ? null : The.Player.FreeHandsHint;

    /// <summary>True if this tool returns to its place when the player takes another one.</summary>
    protected virtual bool MakesWay => false;
    protected abstract bool IsTooFar { get; }
    protected abstract string TooFar { get; }
    /// <summary>The hint for players who carry this tool and need their hands for something else.</summary>
    public virtual string PutBackFirst => HandsAreFull;

    /// <summary>Returns the tool to its place, wherever it is.</summary>
    public abstract void PutBack();

    /// <summary>Returns the tool to its place and tells the player why.</summary>
    internal void Refuse(string why, NotificationKind kind)
    {
        The.Toasts.OpenNotification(why, 2.5f, kind);
        PutBack();
    }

    protected void EnterHand()
    {
        Carried?.PutBack();
        Player.gasPomp = Node;
        The.Station.pumpButtons.OpenButton();
        Vibrations.Heavy();
    }

    protected void LeaveHand()
    {
        if (!IsCarried)
            return;
        Player.gasPomp = null;
        The.Station.pumpButtons.CloseButton();
        Vibrations.Heavy();
    }

    protected override void Update()
    {
        if (!IsCarried)
            return;
        if (!IsPlayerFree || PlayerVisit.IsVisiting || The.Day.IsOver)
            PutBack();
        else if (IsTooFar)
            Refuse(TooFar, NotificationKind.Warning);
    }
}
