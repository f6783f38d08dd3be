using System.Text.RegularExpressions;

namespace Tollaven;

/// <summary>What a consent service has left in the store, under the keys of the IAB's Transparency and Consent Framework.</summary>
public static partial class PrivacyPlatform
{
    public const string GdprKey = "IABTCF_gdprApplies", AdditionalConsentKey = "IABTCF_AddtlConsent";
    const string AppEventsProviderId = "89";

    /// <summary>The law applies unless it is known not to.</summary>
    public static bool GdprApplies => Game.Store.Get(GdprKey, -1) != 0;
    public static bool HasAppEventsConsent =>
        HasAdditionalConsentForProvider(Game.Store.Get(AdditionalConsentKey, ""), AppEventsProviderId);

    /// <summary>"1~35.89", or "2~35.89~dv.41" with those who were only named to the player at its end.</summary>
    [GeneratedRegex(@"\A(1~(?<id>[1-9][0-9]*)(\.(?<id>[1-9][0-9]*))*|2~(?<id>[1-9][0-9]*)(\.(?<id>[1-9][0-9]*))*~dv(\.[^~]*)?)\z")]
    private static partial Regex AdditionalConsent { get; }

    public static bool HasAdditionalConsentForProvider(string value, string provider) =>
        AdditionalConsent.Match(value).Groups["id"].Captures.Any(id => id.Value == provider);
}
