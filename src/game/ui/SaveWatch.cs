using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tells the player when his game is not being saved, keeps trying, and tells him when all is well again.</summary>
public sealed class SaveWatch : Component
{
    const double RetrySeconds = 3;
    const float WarningSeconds = 10, ReliefSeconds = 4;

    protected override void Started() => Run(Watch());

    IEnumerator<Wait> Watch()
    {
        yield return Wait.Until(() => BootGame.IsOver);
        if (App.Store.LostGame is { } oldFile)
            Scene.Add(new LostGameWindow(oldFile)).Open();
        while (true)
        {
            yield return Wait.Until(() => App.Store.IsRefused);
            The.Toasts.OpenNotification("Your progress can't be saved. Is the disk full, or its folder read-only?", WarningSeconds,
                NotificationKind.Error);
            do
                yield return Wait.Seconds(RetrySeconds);
            while (!App.Store.Save());
            The.Toasts.OpenNotification("Your progress is being saved again.", ReliefSeconds, NotificationKind.Success);
        }
    }
}
