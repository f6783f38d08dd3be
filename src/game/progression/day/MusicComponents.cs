using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's music: each day's tune, another in the evening, and the casino's own during a visit.</summary>
public sealed class MusicComponents(DayNightCycle day) : Component
{
    const int startHourForNightAmbient = 20;

    bool casinoMusicActive;

    protected override void Enabled()
    {
        CheckHourForAmbient();
        DayNightCycle.hourChanged.Add(CheckHourForAmbient);
    }

    protected override void Disabled() => DayNightCycle.hourChanged.Remove(CheckHourForAmbient);

    public void EnterCasinoMusic()
    {
        casinoMusicActive = true;
        CheckHourForAmbient();
    }

    /// <summary>The station's tune goes on where it was left.</summary>
    public void ExitCasinoMusic()
    {
        casinoMusicActive = false;
        CheckHourForAmbient();
    }

    void CheckHourForAmbient() => SoundManager.Instance!.music =
        casinoMusicActive ? Sounds.casinoMusic
        : day.CheckHourPassed(startHourForNightAmbient) ? Sounds.backgroundMusics[1]
        : Sounds.dayMusics[Math.Max(day.day - 1, 0) % Sounds.dayMusics.Length];
}
