using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes the gamepad vibrate, if the player uses one and has not switched vibration off.</summary>
public static class Vibrations
{
    public const string Key = "isVibrationOpen";

    public static void Selection() => Shake(heavy: 0, light: 0.25f, seconds: 0.03);
    public static void Succes() => Shake(heavy: 0.35f, light: 0.7f, seconds: 0.18);
    public static void Warning() => Shake(heavy: 0.6f, light: 0.2f, seconds: 0.22);
    public static void Light() => Shake(heavy: 0, light: 0.45f, seconds: 0.05);
    public static void Medium() => Shake(heavy: 0.45f, light: 0.45f, seconds: 0.08);
    public static void Heavy() => Shake(heavy: 0.9f, light: 0.6f, seconds: 0.12);
    public static void Soft() => Shake(heavy: 0.3f, light: 0, seconds: 0.08);

    static void Shake(float heavy, float light, double seconds)
    {
        if (Game.App.Input.LastDevice == Device.Gamepad && Game.Store.Get(Key, true))
            Game.App.Gamepads?.Rumble(heavy, light, seconds);
    }
}
