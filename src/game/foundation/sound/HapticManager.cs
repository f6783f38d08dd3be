using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shakes the gamepad, while that is what the player holds.</summary>
public static class HapticManager
{
    /// <summary>By their numbers.</summary>
    static readonly (float Heavy, float Light, double Seconds)[] patterns =
    [
        (0, 0.25f, 0.03), // selection
        (0.35f, 0.7f, 0.18), // success
        (0.6f, 0.2f, 0.22), // warning
        (0.9f, 0.3f, 0.35), // failure
        (0, 0.45f, 0.05), // light
        (0.45f, 0.45f, 0.08), // medium
        (0.9f, 0.6f, 0.12), // heavy
        (0.2f, 1, 0.04), // rigid
        (0.3f, 0, 0.08), // soft
    ];

    public static void Haptic(int hapticType)
    {
        if (Game.App.Input.LastDevice != Device.Gamepad)
            return;
        var (heavy, light, seconds) = patterns[hapticType];
        Game.App.Gamepads?.Rumble(heavy, light, seconds);
    }
}
