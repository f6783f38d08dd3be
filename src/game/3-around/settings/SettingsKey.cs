using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Opens the settings by key where their button is hidden, such as at a counter, so that players can always mute or leave the game.
/// </summary>
public sealed class SettingsKey(Settings settings) : Component
{
    bool wasFree, opensNow;

    // One key press must not both open and close a window. So the settings open one frame after the press, and only if no window was open
    // in the frame of the press or the one before.
    protected override void Update()
    {
        if (opensNow)
            settings.Open();
        var isFree = !OnboardingModalScope.BlocksTaskHud;
        opensNow = wasFree && isFree && The.Hud is { IsHidden: false, clickableUIList.IsClosed: true }
            && (App.Input.WasPressed("settings") || App.Input.WasPressed("Escape") && IsKeptAtCounter);
        wasFree = isFree;
    }

    /// <summary>True if Escape can't leave the counter, because the player has change to count or a lesson to finish.</summary>
    static bool IsKeptAtCounter =>
        The.Player.player.Get<SimulationPlayerController>()?.counter is { IsPlayerUsing: true, ExitButton.IsActive: false };
}
