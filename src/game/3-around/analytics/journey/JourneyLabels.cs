namespace Tollaven;

/// <summary>Describes the player's machine and their current situation, in the words of the reports.</summary>
public static class JourneyLabels
{
    public static string Tier => DeviceQualityTier.Current.ToString().ToLowerInvariant();
    public static string Quality => VeltrixGameState.Quality + (DeviceQualityTier.HeatLow ? "_heat" : "");
    public static float Cash => (float)(SimulationGameComponents.Active?.moneyManager.currencyAmount ?? 0);
    public static int Level => SimulationGameComponents.Active?.starManager.level ?? 0;

    /// <summary>True while the player is being asked for a permission.</summary>
    public static bool IsAsked => PrivacyFlow.PermissionPromptVisible || Services.PermissionPrompt.Any;

    /// <summary>What the player is doing.</summary>
    public static string Context =>
        Purchases.IsUnderWay ? "iap"
        : Adverts.Fullscreen.Any ? "ad"
        : Services.PermissionPrompt.Any ? "permission"
        : PlayerVisit.IsVisiting ? "casino"
        : CasinoIntroCoordinator.IsPresenting ? "story"
        : StationOpening.PreparingStation || SimulationSceneComponents.Active == null ? "loading"
        : OnboardingModalScope.AnyModalOpen ? "menu"
        : The.Player.State is not SimulationPlayer.States.None and var state ? $"{state}"
        : "free";
}
