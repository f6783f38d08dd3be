using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Warns players if the game can't be saved, and keeps trying. If they want to leave meanwhile, it first tells them what they would lose.
/// </summary>
public sealed class SaveWatch : Component
{
    const double RetrySeconds = 3, LongestWrite = 20; // some disks need ten seconds to wake up
    const float WarningSeconds = 10, ReliefSeconds = 4;

    readonly UnsavedSign sign = new();
    UnsavedWindow? question;
    DateTime? unsavedSince;
    int progress;
    double progressAt;

    /// <summary>True if the disk hangs, for example because a network drive is gone. Nobody may wait for it then.</summary>
    bool IsStuck => App.Real.Now > progressAt + LongestWrite;

    protected override void Created()
    {
        Scene.Add(sign);
        App.Leave = Leave;
        progressAt = App.Real.Now;
    }

    protected override void Destroyed() => App.Leave = App.Quit;
    protected override void Started() => Run(Watch());

    protected override void Update()
    {
        if (!SaveQueue.IsBusy || progress != SaveQueue.Progress)
            (progress, progressAt) = (SaveQueue.Progress, App.Real.Now);
    }

    IEnumerator<Wait> Watch()
    {
        yield return Wait.Until(() => StationOpening.IsOver);
        if (App.Store.LostGame is { } oldFile)
            Scene.Add(new LostGameWindow(oldFile)).Open();
        while (true)
        {
            yield return Wait.Until(() => App.Store.HasSaveFailed || IsStuck);
            unsavedSince ??= App.Calendar.Local;
            sign.Active = true;
            The.Toasts.OpenNotification("Your progress can't be saved. Is the disk full, or the game's folder read-only?", WarningSeconds,
                NotificationKind.Error);
            do
            {
                yield return Wait.Seconds(RetrySeconds);
                App.Store.SaveInBackground();
            }
            while (App.Store.HasSaveFailed || IsStuck);
            sign.Active = false;
            unsavedSince = null;
            question?.Close();
            The.Toasts.OpenNotification("Your progress is being saved again.", ReliefSeconds, NotificationKind.Success);
        }
    }

    void Leave()
    {
        if (!StationOpening.IsOver || !IsStuck && App.Store.Save())
            App.Quit();
        else
            (question ??= Scene.Add(new UnsavedWindow())).Ask(unsavedSince ??= App.Calendar.Local);
    }
}
