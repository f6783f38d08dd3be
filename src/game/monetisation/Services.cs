using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The world outside the game, one small interface each. All answers come from stand-ins of our own: the game needs nobody to run.
/// </summary>
public static class Services
{
    /// <summary>What was reported last.</summary>
    public static EventRing Reports { get; private set; } = new();
    /// <summary>Counts events by their names.</summary>
    public static IEventSink Events { get; set; } = null!;
    /// <summary>Takes events with named parameters.</summary>
    public static IEventSink Cloud { get; set; } = null!;
    /// <summary>Takes the milestones that adverts for the game are measured by.</summary>
    public static IEventSink Social { get; set; } = null!;
    public static IAppEventsService AppEvents { get; set; } = null!;
    public static IConsentService Consent { get; set; } = null!;
    public static IPartnerService Partner { get; set; } = null!;
    /// <summary>Read at every start.</summary>
    public static string SettingsFile { get; set; } = Path.Combine(AppContext.BaseDirectory, ShippingSettings.FileName);
    public static ShippingSettings Settings { get; private set; } = new();
    public static IStoreService Store { get; set; } = null!;
    public static IAdService Ads { get; set; } = null!;
    public static IConnectivity Connectivity { get; set; } = new WebProbes("");
    public static IReminderService Reminders { get; private set; } = null!;
    public static IReviewService Review { get; set; } = null!;
    public static IReferrerService Referrer { get; } = FixedReferrer.NoShop;

    /// <summary>Fresh ones for a new start, with those who speak for them in the game.</summary>
    public static void Start()
    {
        Reports = new();
        (Events, Cloud, Social) = (new LocalSink(Reports, "events"), new LocalSink(Reports, "cloud"), new LocalSink(Reports, "social"));
        Partner = new LocalPartner(Reports);
        (AppEvents, Consent) = (new LocalAppEvents(Social), new NothingToAsk());
        Settings = ShippingSettings.Read(SettingsFile);
        Store = Settings.Store ? new SandboxStore() : new ClosedStore();
        Ads = new HouseSpots();
        Connectivity.Dispose();
        Connectivity = new WebProbes(Settings.ProbeHosts);
        VeltrixTracking.Reset();
        GameplayTracking.Reset();
        AdMediationManager.Reset();

        var node = Game.Lasting.Add(new Node("Services"));
        JourneyAnalytics.Bootstrap(node);
        VeltrixSession.Create(node);
        if (Settings.EventLog)
            node.Add(new EventFile(Reports));
        Reminders = node.Add(new Node("Reminders") { Clock = Game.App.Real }).Add(new ToastReminders(Settings.Reminders));
        Review = new ReviewPage(Settings.ReviewPage);
        node.Add(new LogManager());
        node.Add(new PrivacyFlow());
        node.Add(new AppEventsManager());
        node.Add(new AnalyticsManager(new RemoteFile(Path.Combine(Path.GetDirectoryName(SettingsFile)!, Settings.RemoteValues))));
        node.Add(new RevenueAnalytics());
        node.Add(new AdMediationManager());
        node.Add(new ConnectionWatch());
        node.Add(new Purchases());
        node.Every(1, StationVip.Tick);
    }
}
