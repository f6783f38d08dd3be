using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Opens the settings where their button is hidden, such as at a counter, so that players can always mute the game or leave it.
/// </summary>
public sealed class SettingsKey(Settings settings) : Component
{
    bool wasFree, opensNow;

    // Opens a frame late, and not in the frame in which a window has closed: one press never does both.
    protected override void Update()
    {
        if (opensNow)
            settings.Open();
        var isFree = !OnboardingModalScope.BlocksTaskHud;
        opensNow = wasFree && isFree && The.Hud is { IsHidden: false, clickableUIList.IsClosed: true }
            && (App.Input.WasPressed("settings") || App.Input.WasPressed("Escape") && IsKeptAtCounter);
        wasFree = isFree;
    }

    /// <summary>Escape leaves a counter, unless the player has money to count or a lesson to finish there.</summary>
    static bool IsKeptAtCounter =>
        The.Player.player.Get<SimulationPlayerController>()?.counter is { IsPlayerUsing: true, ExitButton.IsActive: false };
}
