using Tollaven.Engine;

namespace Tollaven;

/// <summary>Chooses the music: a tune for the day, another one for the evening, or the music of a place that the player visits.</summary>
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

    /// <summary>Plays the music of another place until <see cref="Return"/>.</summary>
    public void Visit(Sound music)
    {
        elsewhere = music;
        CheckHourForAmbient();
    }

    /// <summary>Continues the station's tune where it stopped.</summary>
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
