namespace Tollaven;

/// <summary>Checks whether the player is busy. Forced adverts only appear after the player has been free for a few seconds.</summary>
static class QuietMoment
{
    public const double Seconds = 3;

    /// <summary>What keeps the player busy, in the words of the reports. Null while they can move freely in the station.</summary>
    public static string? Occupation =>
        CasinoIntroCoordinator.IsPresenting || PlayerVisit.IsVisiting ? "casino"
        : IsSystemBusy ? "system"
        : OnboardingModalScope.BlocksTaskHud ? "menu"
        : InterstitialTimer.CurrentDayCycle == null || !The.Player.IsFree || !The.Hud.IsFree ? "service"
        : null;

    // An interstitial doesn't count: if it fails to appear, the next one may follow at once.
    static bool IsSystemBusy =>
        The.AppOpenAds.IsShowing || RewardedAds.IsShowing || Services.PermissionPrompt.Any || Purchases.IsUnderWay;
}
