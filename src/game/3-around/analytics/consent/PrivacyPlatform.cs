using System.Text.RegularExpressions;

namespace Tollaven;

/// <summary>
/// Reads what the consent service has saved in the store, under the keys of the IAB's Transparency and Consent Framework.
/// </summary>
public static partial class PrivacyPlatform
{
    public const string GdprKey = "IABTCF_gdprApplies", AdditionalConsentKey = "IABTCF_AddtlConsent";
    const string AppEventsProviderId = "89";

    /// <summary>True unless the service has saved that the GDPR doesn't apply.</summary>
    public static bool GdprApplies => Game.Store.Get(GdprKey, -1) != 0;
    public static bool HasAppEventsConsent =>
        HasAdditionalConsentForProvider(Game.Store.Get(AdditionalConsentKey, ""), AppEventsProviderId);

    /// <summary>
    /// Matches "1~35.89" and "2~35.89~dv.41". The player has consented to 35 and 89. Providers after "dv" were only disclosed to them.
    /// </summary>
    [GeneratedRegex(@"\A(1~(?<id>[1-9][0-9]*)(\.(?<id>[1-9][0-9]*))*|2~(?<id>[1-9][0-9]*)(\.(?<id>[1-9][0-9]*))*~dv(\.[^~]*)?)\z")]
    private static partial Regex AdditionalConsent { get; }

    public static bool HasAdditionalConsentForProvider(string value, string provider) =>
        AdditionalConsent.Match(value).Groups["id"].Captures.Any(id => id.Value == provider);
}
