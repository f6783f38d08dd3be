using System.Text.RegularExpressions;

namespace Tollaven;

// The names of our games in links and reports.
public sealed partial class CrossPromo
{
    /// <param name="UtmSource">The game's name in links that it opens.</param>
    /// <param name="ShortCode">A shorter name, for shops that only allow a few letters.</param>
    public sealed record GameInfo(CrossPromoGame Game, string Name, string UtmSource, string ShortCode);

    const string Campaign = "crosspromo";
    const int CampaignTokenLimit = 40, PlacementLimit = 32;

    public static readonly GameInfo[] Games =
    [
        new(CrossPromoGame.Brambleford, "Brambleford", "brambleford", "bfd"),
        new(CrossPromoGame.Tollaven, "Tollaven", "tollaven", "tl"),
        new(CrossPromoGame.Kestrelmoor, "Kestrelmoor", "kestrelmoor", "km"),
    ];

    public static GameInfo SelfInfo => Info(CrossPromoGame.Tollaven);

    [GeneratedRegex("(?<=[^A-Z])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])")]
    private static partial Regex BetweenWords { get; }

    public static GameInfo Info(CrossPromoGame game) => Games[(int)game];

    public static GameInfo? FindByUtmSource(string? source) => Array.Find(Games, game => game.UtmSource == source);

    /// <summary>Removes all characters that a placement can't have in links and reports, and shortens it.</summary>
    public static string EventPart(string? text) => string.Concat((text ?? "").Where(char.IsAsciiLetterOrDigit).Take(PlacementLimit));

    /// <summary>Converts "MarketTV" to "market_tv".</summary>
    static string SnakeCase(string text) => BetweenWords.Replace(text, "_").ToLowerInvariant();

    /// <summary>Converts "market_tv" to "MarketTv".</summary>
    public static string PascalCase(string? text) => EventPart(string.Concat(
        (text ?? "").Split('_', StringSplitOptions.RemoveEmptyEntries).Select(word => char.ToUpperInvariant(word[0]) + word[1..])));

    static string CampaignToken(GameInfo from, string medium) => string.Concat($"{from.ShortCode}_{medium}".Take(CampaignTokenLimit));

    /// <summary>
    /// Makes a link to a game's page which also says where the visitor comes from. This replaces "{referrer}" or "{campaign}" in the page's
    /// address, or is added as a query if the address has neither. Null if there is no page or no placement, or if the link isn't safe.
    /// </summary>
    public static string? Link(string? page, string placement)
    {
        placement = EventPart(placement);
        if (page == null || placement == "")
            return null;
        var medium = SnakeCase(placement);
        var referrer = $"utm_source={SelfInfo.UtmSource}&utm_medium={medium}&utm_campaign={Campaign}&utm_content={placement}";
        var link = page.Replace("{referrer}", Uri.EscapeDataString(referrer)).Replace("{campaign}", CampaignToken(SelfInfo, medium));
        if (link == page)
        {
            var end = page.Contains('#') ? page.IndexOf('#') : page.Length;
            link = page.Insert(end, (page[..end].Contains('?') ? "&" : "?") + referrer);
        }
        return ShippingSettings.IsLink(link) ? link : null;
    }
}
