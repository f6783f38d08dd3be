using System.Collections.Immutable;

namespace Tollaven;

/// <summary>What whoever ships the game decides, in a file beside the program: "name = value", a line each.</summary>
public sealed record ShippingSettings
{
    public const string FileName = "shipping.ini";

#if SHIPPED
    /// <summary>The sandbox store takes no money, so a package that has lost its settings has no store.</summary>
    public bool Store { get; init; }
#else
    public bool Store { get; init; } = true;
#endif
    /// <summary>Adverts that pay the player for watching them.</summary>
    public bool RewardedAds { get; init; } = true;
    public bool ForcedAds { get; init; }
    /// <summary>Who is asked whether the internet is there, apart by blanks. With nobody, the game counts as connected.</summary>
    public string ProbeHosts { get; init; } = "";
    /// <summary>Who gets the reports of players who agree; nobody when it is empty, and then nobody is asked.</summary>
    public string Partner { get; init; } = "";
    /// <summary>The game's number at a social network; without one, that is never started.</summary>
    public string SocialAppId { get; init; } = "";
    /// <summary>A file, by its path from the folder of this one.</summary>
    public string RemoteValues { get; init; } = "remote.json";
    /// <summary>Every report is also written into a file beside the saved game.</summary>
    public bool EventLog { get; init; }
    public string PrivacyPolicy { get; init; } = "";
    public string Terms { get; init; } = "";
    /// <summary>Where the store lets players manage their subscriptions, and what it calls this game.</summary>
    public string StoreSite { get; init; } = "";
    public string Package { get; init; } = "";
    /// <summary>Where our other games can be had. The television shows those that have a page.</summary>
    public ImmutableDictionary<CrossPromoGame, string> GamePages { get; init; } = ImmutableDictionary<CrossPromoGame, string>.Empty;
    public bool Reminders { get; init; }
    /// <summary>Where the game is rated. Without it, nobody is asked to.</summary>
    public string ReviewPage { get; init; } = "";

    /// <summary>Without the file, all is as it is by default.</summary>
    public static ShippingSettings Read(string path)
    {
        try
        {
            return File.Exists(path) ? Parse(File.ReadAllLines(path), Game.Log.Error) : new();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Game.Log.Error($"{FileName} could not be read, so its defaults hold: {problem.Message}");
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
                complain($"{FileName}, line {index + 1}: \"{line}\" is not understood, so the default holds.");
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

    /// <summary>Only these are opened: the system would start any program or file that an address names.</summary>
    public static bool IsLink(string value) => Uri.TryCreate(value, UriKind.Absolute, out var address) && address.Scheme == "https";

    static bool IsAddress(string value) => value == "" || IsLink(value);
}
