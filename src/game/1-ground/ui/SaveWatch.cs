using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Warns players if the game can't be saved, and keeps trying. If they want to leave meanwhile, it first tells them what they would lose.
/// </summary>
public sealed class SaveWatch : Component
{
    const double RetrySeconds = 3;
    const float WarningSeconds = 10, ReliefSeconds = 4;

    readonly UnsavedSign sign = new();
    UnsavedWindow? question;
    DateTime? unsavedSince;

    protected override void Created()
    {
        Scene.Add(sign);
        App.Leave = Leave;
    }

    protected override void Destroyed() => App.Leave = App.Quit;
    protected override void Started() => Run(Watch());

    IEnumerator<Wait> Watch()
    {
        yield return Wait.Until(() => StationOpening.IsOver);
        if (App.Store.LostGame is { } oldFile)
            Scene.Add(new LostGameWindow(oldFile)).Open();
        while (true)
        {
            yield return Wait.Until(() => App.Store.HasSaveFailed);
            unsavedSince ??= App.Calendar.Local;
            sign.Active = true;
            The.Toasts.OpenNotification("Your progress can't be saved. Is the disk full, or the game's folder read-only?", WarningSeconds,
                NotificationKind.Error);
            do
                yield return Wait.Seconds(RetrySeconds);
            while (!App.Store.Save());
            sign.Active = false;
            unsavedSince = null;
            question?.Close();
            The.Toasts.OpenNotification("Your progress is being saved again.", ReliefSeconds, NotificationKind.Success);
        }
    }

    void Leave()
    {
        if (!StationOpening.IsOver || App.Store.Save())
            App.Quit();
        else
            (question ??= Scene.Add(new UnsavedWindow())).Ask(unsavedSince ??= App.Calendar.Local);
    }
}
