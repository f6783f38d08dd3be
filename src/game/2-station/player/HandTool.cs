namespace Tollaven;

/// <summary>A thing on a hose or a cable. The player carries one at a time, and it goes home by itself when he may not keep it.</summary>
public abstract class HandTool : InteractableObject
{
    public const string HandsAreFull = "Free your hands first.";

    public static HandTool? Carried => Player.gasPomp?.Get<HandTool>();

    protected static SimulationPlayer Player => The.Player.playerScript;
    static bool IsPlayerFree => Player.state == SimulationPlayer.States.None && !The.Player.IsHaveBoxInHand;

    /// <summary>The player has a hand free for a tool.</summary>
    public static bool CanBeTaken => IsPlayerFree && Carried is null or { MakesWay: true };

    public bool IsCarried => Player.gasPomp == Node;

    /// <summary>It goes home when the player reaches for another one.</summary>
    protected virtual bool MakesWay => false;
    protected abstract bool IsTooFar { get; }
    protected abstract string TooFar { get; }
    /// <summary>The hint for players who carry this tool and need their hands for something else.</summary>
    public virtual string PutBackFirst => HandsAreFull;

    /// <summary>Sends the tool home, from wherever it is.</summary>
    public abstract void PutBack();

    /// <summary>The player is told why, and it goes home.</summary>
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
