namespace Tollaven;

/// <summary>What the player feels in his hands, where the machine has something to shake.</summary>
public static class Vibrations
{
    public const string Key = "isVibrationOpen";

    public static void Selection() => Feel(0);
    public static void Succes() => Feel(1);
    public static void Warning() => Feel(2);
    public static void Light() => Feel(4);
    public static void Medium() => Feel(5);
    public static void Heavy() => Feel(6);
    public static void Soft() => Feel(8);

    /// <param name="hapticType">The number of one of the device's patterns.</param>
    static void Feel(int hapticType)
    {
        if (Game.Store.Get(Key, false))
            HapticManager.Haptic(hapticType);
    }
}
