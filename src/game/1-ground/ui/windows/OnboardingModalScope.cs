using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Marks the root of a window. While the window is open, the mouse is free, the advert banner is hidden and the player can't use the world.
/// </summary>
public sealed class OnboardingModalScope : Component
{
    const int Step = 2; // leaves a free level below each window for its shade

    /// <summary>All open windows, from the bottom up.</summary>
    static readonly List<OnboardingModalScope> scopes = [];
    /// <summary>Windows whose opening and closing is reported.</summary>
    static readonly HashSet<string> reported =
        ["level_up_reward", "level_results", "day_reward", "rate_us", "notification_permission", "worker_hire", "tasks", "chip_exchange"];

    string view = "";
    string[] context = [];
    string? reportedPopup;
    Hold? screenHeld;
    (int From, int To)? lift;

    /// <summary>Held to make the game behave as if a window were open: the world doesn't react, and earned coins fly later.</summary>
    public static readonly Holds AsIfOpen = Game.Holds();
    /// <summary>Says which views may be open during the current lesson.</summary>
    public static readonly Holds<string> Wanted = Game.Holds<string>();

    /// <summary>True while a window is laid out invisibly. Nothing in it counts as offered to the player.</summary>
    public static bool Rehearsing { get; set; }

    public static void ResetScopes() => scopes.Clear();

    /// <summary>Call this each time the window is shown. A view whose name begins with "gameplay_" is a full-screen game.</summary>
    public static void Watch(Node? root, string view, params string[] context)
    {
        if (root == null)
            return;
        var scope = root.Get<OnboardingModalScope>() ?? root.Add(new OnboardingModalScope());
        (scope.view, scope.context) = (view, context);
        if (scope.IsLive)
            scope.Register();
    }

    /// <summary>
    /// True if the player can't use the world, because a window is open or the station isn't visible. Full-screen games don't count.
    /// </summary>
    public static bool AnyModalOpen => BlocksCurrencyReward(null);

    /// <summary>
    /// True if earned coins have to wait until a window has closed. Coins that come out of that window don't wait for it.
    /// </summary>
    public static bool BlocksCurrencyReward(Node? rewardSource)
    {
        if (PlayerVisit.IsTravelling || StationOpening.PreparingStation || AsIfOpen.Any)
            return true;
        foreach (var scope in scopes)
        {
            if (scope.IsOpen && !scope.IsGame && (rewardSource == null || !rewardSource.IsPartOf(scope.Node)))
                return true;
        }
        return false;
    }

    /// <summary>Like <see cref="AnyModalOpen"/>, but full-screen games count, too.</summary>
    public static bool BlocksTaskHud => Top != null || AnyModalOpen;
    /// <summary>True if lessons have to wait, because a window is open that the current one doesn't allow.</summary>
    public static bool IsBlocked =>
        scopes.Exists(static scope => scope.IsOpen && !Wanted.On(scope.view));

    /// <summary>The window on top, which Escape closes.</summary>
    public static OnboardingModalScope? Top => scopes.FindLast(scope => scope.IsOpen);
    /// <summary>Names of all open windows, from the bottom up.</summary>
    public static IEnumerable<string> OpenViews => scopes.Where(scope => scope.IsOpen).Select(scope => scope.view);

    bool IsOpen => IsLive && view != "";
    bool IsGame => view.StartsWith("gameplay_", StringComparison.Ordinal);
    int Level => (Node as Canvas ?? Node.InParents<Canvas>())?.Level ?? 0;
    bool Stacks => Level is >= CanvasLevels.Tablet and < CanvasLevels.FlyingCoins;

    void Register()
    {
        ReportOpen();
        if (!scopes.Remove(this))
            screenHeld = Hold.All(App.Input.FreeCursor(), Adverts.BannerHidden.Take());
        RaiseAboveOthers();
        scopes.Insert(scopes.FindLastIndex(scope => scope.Level <= Level) + 1, this);
    }

    void RaiseAboveOthers()
    {
        RestoreLevel();
        if (Node is not Canvas window || !Stacks || scopes.FindLast(scope => scope.Stacks) is not { } below)
            return;
        lift = (window.Level, Math.Clamp(below.Level + Step, window.Level, CanvasLevels.FlyingCoins - 1));
        window.Level = lift.Value.To;
    }

    void RestoreLevel()
    {
        if (lift is var (from, to) && Level == to)
            ((Canvas)Node).Level = from;
        lift = null;
    }

    void ReportOpen()
    {
        if (reportedPopup != null || !reported.Contains(view))
            return;
        reportedPopup = context.Length > 1 ? context[0] : view;
        PlayerView.Push(this, view);
        Deeds.Tell(new PopupOpened(reportedPopup, context.Length > 0 ? context[^1] : "gameplay"));
    }

    void ReportClosed()
    {
        if (reportedPopup == null)
            return;
        Deeds.Tell(new PopupDismissed(reportedPopup));
        reportedPopup = null;
        PlayerView.Close(this);
    }

    protected override void Enabled() => Register();

    protected override void Disabled()
    {
        scopes.Remove(this);
        RestoreLevel();
        screenHeld?.Dispose();
        ReportClosed();
    }
}
