using Tollaven.Engine;

namespace Tollaven;

/// <summary>The privacy card, the consent service, and the social network's service, which only starts with consent.</summary>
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

    public override DebugOption[] DebugOptions =>
    [
        new("Privacy", "Privacy_Card") { Run = () => The.Privacy.ShowNotice() },
        new("Privacy", "Consent_Form") { Run = () => SimulatedConsent.Begin(failing: false) },
        new("Privacy", "Consent_Failure") { Run = () => SimulatedConsent.Begin(failing: true) },
        new("Privacy", "consent")
        {
            Value = () => The.Privacy.State.Busy ? "asking" : The.Privacy.Requests.Error == null ? "resolved" : "failed",
        },
        new("Privacy", "sharing") { Value = () => Services.Partner.CollectionAllowed },
    ];

    public override void Start(Scene lasting)
    {
        var node = lasting.Add(new Node("Consent"));
        node.Add(new PrivacyFlow());
        AdMediationManager.LoadsHeld.While(static () => !PrivacyFlow.CanLoadAds);
        AdMediationManager.ShowsHeld.While(static () => !PrivacyFlow.CanShowAds);
        PrivacyFlow.RegisterAds(The.AdMediation.StartService);
        node.Add(new AppEventsManager());
    }
}
