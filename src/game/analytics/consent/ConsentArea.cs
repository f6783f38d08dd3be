/*
 * Registers the privacy card's key bindings and a set of debug options. The options are lambdas
 * that look up the live services on each use, so a service replaced during play is still the one
 * that gets read or driven.
 */
namespace Tollaven;

/// <summary>The privacy card, and what a consent service or an ad network might do.</summary>
public sealed class ConsentArea : Area
{
    const string Card = "privacy card";

    public override KeyBinding[] Keys =>
    [
        new("privacy options", "O") { In = Card },
        new("share", "Space") { In = Card },
        new("privacy policy", "P") { In = Card },
        new("terms", "T") { In = Card },
    ];

    /// <summary>
    /// The consent value reads "asking" both while the flow is busy and while there is no flow,
    /// since null fails the pattern too. "resolved" needs a flow that is not busy and has no error.
    /// </summary>
    public override DebugOption[] DebugOptions =>
    [
        new("Privacy", "Privacy_Card") { Run = () => PrivacyFlow.Instance?.ShowNotice() },
        new("Privacy", "Consent_Form") { Run = () => RehearsedConsent.Begin(failing: false) },
        new("Privacy", "Consent_Failure") { Run = () => RehearsedConsent.Begin(failing: true) },
        new("Privacy", "consent")
        {
            Value = () => PrivacyFlow.Instance is not { State.Busy: false } flow ? "asking" : flow.Error == null ? "resolved" : "failed",
        },
        new("Privacy", "sharing") { Value = () => Services.Partner.CollectionAllowed },
        new("Services", "paid_ad")
        {
            SetNumber = dollars => RevenueAnalytics.Instance?.PaidAdArrived(
                RevenuePaidAdInbox.From("REWARDED", "debug", new("Rehearsal", Math.Round(dollars, 6), "Debug"))),
        },
        new("Services", "revenue_pending") { Value = () => RevenueAnalytics.Instance?.Pending },
        new("Services", "ad_interval") { Value = () => AnalyticsManager.InterstitialFrequency },
    ];
}
