using System.Diagnostics.CodeAnalysis;

namespace Tollaven;

/// <summary>
/// The world outside the game, one small interface each. All answers come from stand-ins of our own: the game needs nobody to run.
/// </summary>
public static class Services
{
    /// <summary>Read at every start.</summary>
    public static string SettingsFile { get; set; } = Path.Combine(AppContext.BaseDirectory, ShippingSettings.FileName);
    public static ShippingSettings Settings { get; private set; } = new();
    /// <summary>What was reported last.</summary>
    public static EventRing Reports { get; private set; } = new();
    /// <summary>Counts events by their names.</summary>
    public static IEventSink Events { get; set; } = null!;
    /// <summary>Takes events with named parameters.</summary>
    public static IEventSink Cloud { get; set; } = null!;
    /// <summary>Takes the milestones that adverts for the game are measured by.</summary>
    public static IAppEventsService AppEvents { get; set; } = null!;
    public static IConsentService Consent { get; set; } = null!;
    public static IPartnerService Partner { get; set; } = null!;
    public static IRemoteConfig Remote { get; private set; } = null!;
    /// <summary>The station's own, if the settings allow one: it knows what is sold there.</summary>
    public static IStoreService Store { get; set; } = null!;
    /// <summary>Without one, nothing in the game speaks of buying anything for real money.</summary>
    public static bool HasStore => Store is not ClosedStore;
    /// <summary>Whoever forces no adverts on the player has none to remove.</summary>
    public static bool SellsNoAds => HasStore && Adverts.Forced;
    public static IAdService Ads { get; set; } = null!;
    public static IConnectivity Connectivity { get; set; } = new WebProbes("");
    public static IReminderService Reminders { get; private set; } = null!;
    public static IReviewService Review { get; set; } = null!;
    public static IReferrerService Referrer { get; } = FixedReferrer.NoShop;
    /// <summary>Held while the player is asked for a permission.</summary>
    public static Holds PermissionPrompt { get; } = Game.Holds();

    /// <summary>
    /// Makes a call to a service. Services may be somebody else's code, so nothing that they throw gets past here. Returns false and the
    /// problem if the call failed.
    /// </summary>
    public static bool Try(Action call, [NotNullWhen(false)] out Exception? problem)
    {
        try
        {
            call();
            problem = null;
            return true;
        }
        catch (Exception thrown)
        {
            problem = thrown;
            return false;
        }
    }

    /// <summary>Fresh ones for a new start.</summary>
    public static void Reset()
    {
        Settings = ShippingSettings.Read(SettingsFile);
        Reports = new();
        Events = new LocalSink(Reports, "events");
        Cloud = new LocalSink(Reports, "cloud");
        AppEvents = new LocalAppEvents(new LocalSink(Reports, "social"));
        Partner = new LocalPartner(Reports);
        Consent = new NothingToAsk();
        Remote = new RemoteFile(Path.Combine(Path.GetDirectoryName(SettingsFile)!, Settings.RemoteValues));
        Store = new ClosedStore();
        Ads = new HouseAdverts();
        Adverts.Forced = Settings.ForcedAds;
        Connectivity.Dispose();
        Connectivity = new WebProbes(Settings.ProbeHosts);
        Reminders = new ToastReminders(Settings.Reminders);
        Review = new ReviewPage(Settings.ReviewPage);
    }
}
