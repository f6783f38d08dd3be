using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's music: each day's tune, another in the evening, and that of a place the player visits.</summary>
public sealed class MusicComponents(DayNightCycle day) : Component
{
    const int startHourForNightAmbient = 20;

    Sound? elsewhere;

    protected override void Enabled()
    {
        CheckHourForAmbient();
        DayNightCycle.hourChanged.Add(CheckHourForAmbient);
    }

    protected override void Disabled() => DayNightCycle.hourChanged.Remove(CheckHourForAmbient);

    /// <summary>Another place's music, until the player returns.</summary>
    public void Visit(Sound music)
    {
        elsewhere = music;
        CheckHourForAmbient();
    }

    /// <summary>The station's tune goes on where it was left.</summary>
    public void Return()
    {
        elsewhere = null;
        CheckHourForAmbient();
    }

    void CheckHourForAmbient() => The.Sound.music =
        elsewhere
        ?? (day.CheckHourPassed(startHourForNightAmbient) ? Sounds.backgroundMusics[1]
            : Sounds.dayMusics[Math.Max(day.day - 1, 0) % Sounds.dayMusics.Length]);
}
