/*
 * Chooses the background tune by the hour, once on being enabled and again at each hourChanged.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's music: one tune by day, another in the evening.</summary>
public sealed class MusicComponents(DayNightCycle day) : Component
{
    const int startHourForNightAmbient = 20;

    protected override void Enabled()
    {
        CheckHourForAmbient();
        DayNightCycle.hourChanged.Add(CheckHourForAmbient);
    }

    /// <summary>
    /// The signal is static and would go on calling a disabled component.
    /// </summary>
    protected override void Disabled() => DayNightCycle.hourChanged.Remove(CheckHourForAmbient);

    void CheckHourForAmbient() =>
        SoundManager.Instance!.music = Sounds.backgroundMusics[day.CheckHourPassed(startHourForNightAmbient) ? 1 : 0];
}
