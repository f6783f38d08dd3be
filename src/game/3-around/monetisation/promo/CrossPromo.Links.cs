using System.Text.RegularExpressions;

namespace Tollaven;

// How our games name each other, in links and in reports.
public sealed partial class CrossPromo
{
    /// <param name="UtmSource">What it calls itself in the links it opens.</param>
    /// <param name="ShortCode">The same, where there is little room.</param>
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

    /// <summary>A placement as links and reports may carry it.</summary>
    public static string EventPart(string? text) => string.Concat((text ?? "").Where(char.IsAsciiLetterOrDigit).Take(PlacementLimit));

    /// <summary>MarketTV is market_tv.</summary>
    static string SnakeCase(string text) => BetweenWords.Replace(text, "_").ToLowerInvariant();

    /// <summary>market_tv is MarketTv.</summary>
    public static string PascalCase(string? text) => EventPart(string.Concat(
        (text ?? "").Split('_', StringSplitOptions.RemoveEmptyEntries).Select(word => char.ToUpperInvariant(word[0]) + word[1..])));

    static string CampaignToken(GameInfo from, string medium) => string.Concat($"{from.ShortCode}_{medium}".Take(CampaignTokenLimit));

    /// <summary>
    /// A game's page, with word of who sent the visitor. A shop that wants it in a place of its own has "{referrer}" or "{campaign}"
    /// in its address; any other gets it as a query. Null where no link can be made, or no safe one.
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
