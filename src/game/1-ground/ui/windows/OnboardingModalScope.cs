using Tollaven.Engine;

namespace Tollaven;

/// <summary>Marks the root of a window. While it is open the mouse is free, no banner shows and the world does not react.</summary>
public sealed class OnboardingModalScope : Component
{
    const int Step = 2; // leaves a level below each window for its shade

    /// <summary>From the bottom up.</summary>
    static readonly List<OnboardingModalScope> scopes = [];
    /// <summary>Windows that are worth a report.</summary>
    static readonly HashSet<string> reported =
        ["level_up_reward", "level_results", "day_reward", "rate_us", "notification_permission", "worker_hire", "tasks", "chip_exchange"];

    string view = "";
    string[] context = [];
    string? reportedPopup;
    Hold? screenHeld;
    (int From, int To)? lift;

    /// <summary>As if a window were open: the world does not react, and coins that are earned now fly later.</summary>
    public static readonly Holds AsIfOpen = Game.Holds();
    /// <summary>Views that whoever leads the player has asked him to open.</summary>
    public static readonly Holds<string> Wanted = Game.Holds<string>();

    /// <summary>A window is being built unseen: nothing in it was offered to the player.</summary>
    public static bool Rehearsing { get; set; }

    public static void ResetScopes() => scopes.Clear();

    /// <summary>Called by a window's owner whenever he shows it. A view that begins with "gameplay_" is a full-screen game.</summary>
    public static void Watch(Node? root, string view, params string[] context)
    {
        if (root == null)
            return;
        var scope = root.Get<OnboardingModalScope>() ?? root.Add(new OnboardingModalScope());
        (scope.view, scope.context) = (view, context);
        if (scope.IsLive)
            scope.Register();
    }

    /// <summary>The player can't act in the world: he is at a window or sees no station. A full-screen game is no window.</summary>
    public static bool AnyModalOpen => BlocksCurrencyReward(null);

    /// <summary>Coins wait until the window is gone, unless they come out of that very window.</summary>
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

    /// <summary>The same, and a full-screen game counts, too.</summary>
    public static bool BlocksTaskHud => Top != null || AnyModalOpen;
    /// <summary>Whatever leads the player somewhere has to wait, unless it asked for the windows that are open.</summary>
    public static bool IsBlocked =>
        scopes.Exists(static scope => scope.IsOpen && !Wanted.On(scope.view));

    /// <summary>The window on top, for Escape.</summary>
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
        Rise();
        scopes.Insert(scopes.FindLastIndex(scope => scope.Level <= Level) + 1, this);
    }

    void Rise()
    {
        Sink();
        if (Node is not Canvas window || !Stacks || scopes.FindLast(scope => scope.Stacks) is not { } below)
            return;
        lift = (window.Level, Math.Clamp(below.Level + Step, window.Level, CanvasLevels.FlyingCoins - 1));
        window.Level = lift.Value.To;
    }

    void Sink()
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
        Deeds.Tell(new PopupLeft(reportedPopup));
        reportedPopup = null;
        PlayerView.Close(this);
    }

    protected override void Enabled() => Register();

    protected override void Disabled()
    {
        scopes.Remove(this);
        Sink();
        screenHeld?.Dispose();
        ReportClosed();
    }
}
