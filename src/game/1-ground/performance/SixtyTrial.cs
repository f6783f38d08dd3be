namespace Tollaven;

/// <summary>
/// Decides whether Medium quality runs at 60 frames per second. It tries 60 if there is time to spare, and gives up if frames are missed.
/// If it has failed in two runs of the game, it doesn't try again before the next version.
/// </summary>
public sealed class SixtyTrial
{
    const double CoolSeconds = 60, SixtyHeldSeconds = 60, RetrySeconds = 120;
    const float SixtyBudgetMs = 11, SixtyGpuLimitMs = 15.5f, SixtyMissShare = 0.25f;

    static readonly string NeverHeldKey = "AdaptiveFrameBudget.NeverHeld60" + typeof(Game).Assembly.GetName().Version?.ToString(3);

    bool ruledOut = Game.Store.Get(NeverHeldKey, 0) > 1;
    bool held, heatDrop;
    int missWindows, drops;
    double since, retryAt;
    double warmAt = double.MinValue;

    static double Now => Game.App.Real.Now;

    public bool IsOn { get; private set; }
    /// <summary>True if 60 was only given up because of heat. It will be tried again once the machine has cooled down.</summary>
    public bool IsPending => heatDrop && !ruledOut;

    public string State(bool warm) =>
        IsOn ? "on"
        : ruledOut ? "off this session"
        : warm ? "after cooling"
        : heatDrop ? $"in {Math.Max(0, warmAt + CoolSeconds - Now):F0} s"
        : Now < retryAt ? $"retry in {retryAt - Now:F0} s"
        : "when it fits";

    public void NoteWarm() => warmAt = Now;
    public void ForgetMisses() => missWindows = 0;

    /// <summary>Starts the trial if both times leave room for it. After a pause for heat, the machine only has to be cool again.</summary>
    public bool TryBegin(float gpu90, float cpu90)
    {
        if (ruledOut || Now < retryAt || !(heatDrop ? Now - warmAt >= CoolSeconds : gpu90 < SixtyBudgetMs && cpu90 < SixtyBudgetMs))
            return false;
        IsOn = true;
        heatDrop = false;
        since = Now;
        ForgetMisses();
        return true;
    }

    /// <summary>Gives up after two bad measurements in a row. A single one may just be a busy moment.</summary>
    public void Judge(float gpu90, float missShare, bool warm)
    {
        NoteHeld();
        missWindows = gpu90 > SixtyGpuLimitMs || missShare > SixtyMissShare ? missWindows + 1 : 0;
        if (missWindows == 2)
            Drop(forHeat: warm);
    }

    public void Drop(bool forHeat)
    {
        if (!IsOn)
            return;
        NoteHeld();
        IsOn = false;
        if (forHeat)
            heatDrop = true;
        else if (held)
            retryAt = Now + RetrySeconds * (1 << Math.Min(drops++, 2));
        else
        {
            ruledOut = true;
            Game.Store.Set(NeverHeldKey, Game.Store.Get(NeverHeldKey, 0) + 1);
        }
    }

    void NoteHeld()
    {
        if (held || Now - since < SixtyHeldSeconds)
            return;
        held = true;
        Game.Store.Delete(NeverHeldKey);
    }
}
