namespace Tollaven;

/// <summary>
/// The slot machine's vibrations. If one follows another too soon, it is skipped, unless it has a higher priority.
/// </summary>
public static class SlotHaptics
{
    const double MinimumGap = 0.22;

    static double lastPulse;
    static int lastPriority;

    public static void Reset() => (lastPulse, lastPriority) = (double.NegativeInfinity, 0);

    public static void Spin(bool automatic)
    {
        if (!automatic)
            Play(Vibrations.Medium, 2);
    }

    public static void ReelsSettled() => Play(Vibrations.Selection, 1);
    public static void BonusStarted() => Play(Vibrations.Medium, 2);
    public static void BonusCoinsLanded() => Play(Vibrations.Selection, 1);
    public static void Claim() => Play(Vibrations.Selection, 1);
    public static void Collected() => Play(Vibrations.Light, 1);
    public static void Win(float amount, float bet) => Celebration(SlotWinTierLabels.GetLabel(amount, bet));

    public static void Celebration(string? label) =>
        Play(label switch { null => Vibrations.Light, "NICE WIN" or "TREASURE WIN" => Vibrations.Medium, _ => Vibrations.Succes }, 3);

    static void Play(Action pulse, int priority)
    {
        var now = Game.App.Real.Now;
        if (CasinoAudio.Held.Any || now - lastPulse < MinimumGap && lastPriority >= priority)
            return;
        (lastPulse, lastPriority) = (now, priority);
        pulse();
    }
}
