using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The world outside the game, one small interface each. All answers come from stand-ins of our own: the game needs nobody to run.
/// </summary>
public static class Services
{
    /// <summary>What was reported last.</summary>
    public static EventRing Reports { get; private set; } = new();
    public static IEventSink Events => Reports;
    public static IStoreService Store { get; private set; } = null!;
    public static IReminderService Reminders { get; private set; } = null!;
    public static IReviewService Review { get; } = new NoShop();
    public static IReferrerService Referrer { get; } = new NoShop();

    /// <summary>Fresh ones for a new start, with those who speak for them in the game.</summary>
    public static void Start()
    {
        Reports = new();
        Store = new SandboxStore();
        JourneyAnalytics.Reset();
        VeltrixTracking.Reset();
        GameplayTracking.Reset();
        AdMediationManager.Reset();

        var node = Game.Lasting.Add(new Node("Services"));
        Reminders = node.Add(new ToastReminders());
        node.Add(new LogManager());
        node.Add(new PrivacyFlow(new NothingToAsk()));
        node.Add(new AdMediationManager(new HouseSpots()));
    }
}
