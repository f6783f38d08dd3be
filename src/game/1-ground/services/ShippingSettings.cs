using System.Collections.Immutable;

namespace Tollaven;

/// <summary>
/// The publisher's settings. They are read from a file next to the program, in which each line is "name = value". docs/shipping.md
/// explains them.
/// </summary>
public sealed record ShippingSettings
{
    public const string FileName = "shipping.ini";

#if SHIPPED
    /// <summary>
    /// Packages have no store unless the settings file asks for it, because the sandbox store hands out everything for free.
    /// </summary>
    public bool Store { get; init; }
#else
    public bool Store { get; init; } = true;
#endif
    /// <summary>Adverts that reward the player for watching.</summary>
    public bool RewardedAds { get; init; } = true;
    public bool ForcedAds { get; init; }
    /// <summary>
    /// Hosts that show whether the internet can be reached, separated by spaces. Without any, the game counts as connected.
    /// </summary>
    public string ProbeHosts { get; init; } = "";
    /// <summary>
    /// The company that receives reports about how players play, if they agree. If it is empty, nobody is asked and nothing is sent.
    /// </summary>
    public string Partner { get; init; } = "";
    /// <summary>The game's id at a social network. Without it, the network is never contacted.</summary>
    public string SocialAppId { get; init; } = "";
    /// <summary>Path of the file with the remote values, relative to the settings file.</summary>
    public string RemoteValues { get; init; } = "remote.json";
    /// <summary>Also writes every report into a file next to the saved game.</summary>
    public bool EventLog { get; init; }
    public string PrivacyPolicy { get; init; } = "";
    public string Terms { get; init; } = "";
    /// <summary>The web address of the store, where players manage their subscriptions.</summary>
    public string StoreSite { get; init; } = "";
    /// <summary>The store's name for this game.</summary>
    public string Package { get; init; } = "";
    /// <summary>Store pages of our other games. The television in the market shows the games that have one.</summary>
    public ImmutableDictionary<CrossPromoGame, string> GamePages { get; init; } = ImmutableDictionary<CrossPromoGame, string>.Empty;
    public bool Reminders { get; init; }
    /// <summary>The page where players rate the game. Without it, nobody is asked for a rating.</summary>
    public string ReviewPage { get; init; } = "";

    /// <summary>Reads the settings. Without the file, all defaults apply.</summary>
    public static ShippingSettings Read(string path)
    {
        try
        {
            return File.Exists(path) ? Parse(File.ReadAllLines(path), Game.Log.Error) : new();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Game.Log.Error($"{FileName} could not be read, so the defaults are used: {problem.Message}");
            return new();
        }
    }

    public static ShippingSettings Parse(string[] lines, Action<string> complain)
    {
        var settings = new ShippingSettings();
        foreach (var (index, line) in lines.Select(line => line.Trim()).Index())
        {
            if (line is "" or ['#', ..])
                continue;
            if (line.Split('=', 2, StringSplitOptions.TrimEntries) is [var name, var value] && settings.With(name, value) is { } changed)
                settings = changed;
            else
                complain($"{FileName}, line {index + 1}: \"{line}\" is not valid, so the default is used.");
        }
        return settings;
    }

    ShippingSettings? With(string name, string value) => (name, value) switch
    {
        ("store", "sandbox" or "off") => this with { Store = value != "off" },
        // Settings files written for older versions say "spots".
        ("rewarded_ads" or "spots", "on" or "off") => this with { RewardedAds = value == "on" },
        ("forced_ads", "on" or "off") => this with { ForcedAds = value == "on" },
        ("probe_hosts", _) when WebProbes.Addresses(value) != null => this with { ProbeHosts = value },
        ("partner", _) => this with { Partner = value },
        ("event_log", "on" or "off") => this with { EventLog = value == "on" },
        ("social_app_id", _) when value.All(char.IsAsciiDigit) => this with { SocialAppId = value },
        ("remote_values", not "") => this with { RemoteValues = value },
        ("privacy_policy", _) when IsAddress(value) => this with { PrivacyPolicy = value },
        ("terms", _) when IsAddress(value) => this with { Terms = value },
        ("store_site", _) when IsAddress(value) => this with { StoreSite = value.TrimEnd('/') },
        ("package", _) => this with { Package = value },
        ("brambleford_page", _) when IsAddress(value) => WithPage(CrossPromoGame.Brambleford, value),
        ("kestrelmoor_page", _) when IsAddress(value) => WithPage(CrossPromoGame.Kestrelmoor, value),
        ("reminders", "on" or "off") => this with { Reminders = value == "on" },
        ("review_page", _) when IsAddress(value) => this with { ReviewPage = value },
        _ => null,
    };

    ShippingSettings WithPage(CrossPromoGame game, string page) =>
        this with { GamePages = page == "" ? GamePages.Remove(game) : GamePages.SetItem(game, page) };

    /// <summary>Only these links may be opened. For any other address, the system might start a program or a file.</summary>
    public static bool IsLink(string value) => Uri.TryCreate(value, UriKind.Absolute, out var address) && address.Scheme == "https";

    static bool IsAddress(string value) => value == "" || IsLink(value);
}
