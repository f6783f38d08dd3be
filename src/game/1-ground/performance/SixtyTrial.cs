namespace Tollaven;

/// <summary>
/// Whether Medium runs at 60 frames a second. It is tried when there is room and given up when it stumbles; a machine that never
/// held it in two runs of one version is spared further tries.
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
    /// <summary>The trial was only given up for heat, and comes back.</summary>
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

    /// <summary>The chip's time is what it would be without extra pixels.</summary>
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

    /// <summary>One bad moment is no reason: a car park full of people passes.</summary>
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
