/*
 * Counts down a stored minute, only in frames where no condition in Update holds it back, and then
 * schedules and attaches the casino's invitation.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Gives the player a minute of free play between the first day's lessons and the casino's invitation.</summary>
public sealed class FreePlayBeforeInvitation : Component
{
    const string FreePlayKey = FirstDay.Prefix + "InvitationFreePlayLeft";
    const float Seconds = 60;

    protected override void Update()
    {
        if (FirstDay.Active || CasinoIntro.HasReachedIntro || !FirstDay.HasRefuelled
            || StationOpening.PreparingStation || The.Day.dayPart == DayNightCycle.DayParts.End)
            return;
        // Without a stored value the count starts at 60. It is stored again every frame, so pauses
        // don't reset it.
        var left = App.Store.Get(FreePlayKey, Seconds, 0, Seconds) - App.Game.Delta;
        App.Store.Set(FreePlayKey, left);
        if (left > 0)
            return;
        // Removed before StartCasinoInvitationWhenReady saves, so the finished countdown isn't
        // kept.
        App.Store.Delete(FreePlayKey);
        StartCasinoInvitationWhenReady();
    }

    static void StartCasinoInvitationWhenReady()
    {
        CasinoIntro.ScheduleInvitation();
        StationPreferenceBatch.Save();
        The.Invitation.Attach();
    }
}
