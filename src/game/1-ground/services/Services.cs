using System.Diagnostics.CodeAnalysis;

namespace Tollaven;

/// <summary>
/// Access to the services outside the game, such as the store and the adverts. Each has a small interface. By default, all of them are
/// local stand-ins that need no connection.
/// </summary>
public static class Services
{
    /// <summary>The settings file, which is read at every start.</summary>
    public static string SettingsFile { get; set; } = Path.Combine(AppContext.BaseDirectory, ShippingSettings.FileName);
    public static ShippingSettings Settings { get; private set; } = new();
    /// <summary>The latest reports.</summary>
    public static EventRing Reports { get; private set; } = new();
    /// <summary>Receives events with a name and a number.</summary>
    public static IEventSink Events { get; set; } = null!;
    /// <summary>Receives events with named parameters.</summary>
    public static IEventSink Cloud { get; set; } = null!;
    /// <summary>Receives the milestones that show how well adverts for the game work.</summary>
    public static IAppEventsService AppEvents { get; set; } = null!;
    public static IConsentService Consent { get; set; } = null!;
    public static IPartnerService Partner { get; set; } = null!;
    public static IRemoteConfig Remote { get; private set; } = null!;
    /// <summary><c>StoreArea</c> replaces the closed store if the settings allow it, because that area knows what is sold.</summary>
    public static IStoreService Store { get; set; } = null!;
    /// <summary>If false, the game must not mention buying anything for real money.</summary>
    public static bool HasStore => Store is not ClosedStore;
    /// <summary>True if the store sells "Remove Ads". Without forced adverts, there is nothing to remove.</summary>
    public static bool SellsNoAds => HasStore && Adverts.Forced;
    public static IAdService Ads { get; set; } = null!;
    public static IConnectivity Connectivity { get; set; } = new WebProbes("");
    public static IReminderService Reminders { get; private set; } = null!;
    public static IReviewService Review { get; set; } = null!;
    public static IReferrerService Referrer { get; } = FixedReferrer.NoShop;
    /// <summary>Held while the player is being asked for a permission.</summary>
    public static Holds PermissionPrompt { get; } = Game.Holds();

    /// <summary>
    /// Calls a service and catches everything that it throws, because services may be somebody else's code. Returns false and the problem
    /// if the call failed.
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

    /// <summary>Creates new services for a new start of the game.</summary>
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
