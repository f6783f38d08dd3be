using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Opens the station behind the loading screen, and removes that once everything is ready.</summary>
public sealed class BootGame(BootCover cover, string sceneName, Func<Scene, IEnumerable<float>> build) : Component
{
    const float LoadedShare = 0.7f; // how full the bar is once the station is built
    const float RestoreCap = 0.95f; // the bar creeps towards this while the station gets ready
    const float FinishTime = 0.2f;
    const double ShownAtLeast = 1.2; // seconds, or the loading screen would only flash up
    const double Patience = 20; // seconds, then the station is opened even if it isn't ready
    const double AdPatience = 3; // seconds
    const double WarmUpPause = 0.5; // seconds between two parts of the warm-up while the player reads the story

    float displayed;
    string label = "GETTING YOUR STATION READY";

    static bool HasQuestions => !PrivacyFlow.SceneActivationAllowed || !NoticationManager.StartupSettled;

    public static void FilterReleaseLogs()
    {
#if !DEBUG
        Game.Log.Least = LogLevel.Warning;
#endif
    }

    protected override void Started()
    {
        StationOpening.Begin();
        Run(Boot());
    }

    IEnumerator<Wait> Boot()
    {
        using var cursor = App.Input.FreeCursor();
        App.Look.ShowsWorld = false;
        cover.Show(0, label);
        yield return Wait.Frame;
        StationOpening.MarkCoverShown();
        LogManager.SendLoading(ProgressionStatus.Start);
        var started = App.Real.Now;
        var station = App.World.Load(sceneName, build, Node);
        // Graphics drivers only compile shaders at the very first launch. That launch begins with the story, which leaves time to prepare
        // the rarely used shaders.
        var dayIsReady = false;
        var warming = Game.Lasting.Run(App.WarmUp(Place.Of(station).Models, () => dayIsReady = true,
            rest: () => StationOpening.IsOver ? WarmUpPause : 0));
        bool IsWarm() => warming.IsDone || dayIsReady && !StoryController.StoryFinished;
        // While shaders are still being prepared, the first loop doesn't wait for the minimum time, because the second loop has to wait for
        // the shaders anyway.
        bool IsEarly() => App.Real.Now - started < ShownAtLeast;
        while (!station.IsLoaded || IsEarly() && IsWarm() || displayed < LoadedShare || HasQuestions)
        {
            if (station.HasFailed)
            {
                cover.Show(displayed, "Unable to open your station", number: false);
                LogManager.SendLoading(ProgressionStatus.Fail);
                yield return Wait.Drawn;
                App.GiveUp(station.Failure!);
                yield break;
            }
            displayed = Geometry.Towards(displayed, station.Progress * LoadedShare, 1.6f * App.Real.Delta);
            cover.Show(displayed, label);
            yield return Wait.Frame;
        }

        label = App.Store.Has("Day") ? "RESTORING YOUR STATION" : "OPENING YOUR STATION";
        cover.Show(displayed, label);
        yield return Wait.Frame;
        station.Open();
        var opened = App.Real.Now;
        while ((!StationOpening.StationReady || !IsWarm() || IsEarly()) && App.Real.Now - opened < Patience)
        {
            Creep();
            yield return Wait.Frame;
        }
        if (!StationOpening.StationReady)
            App.Log.Error("The station was not ready in time. It is opened as it is.");
        opened = App.Real.Now;
        while (Adverts.Loading.Any && App.Real.Now - opened < AdPatience)
        {
            Creep();
            yield return Wait.Frame;
        }

        var from = displayed;
        for (var passed = 0f; passed < FinishTime; passed += App.Real.Delta)
        {
            cover.Show(Geometry.Lerp(from, 1, Geometry.Smooth(passed / FinishTime)), label);
            yield return Wait.Frame;
        }
        App.Look.ShowsWorld = true;
        cover.Show(1, "READY FOR A NEW SHIFT!");
        yield return Wait.Drawn;
        StationOpening.LiftCover();
        LogManager.SendLoading(ProgressionStatus.Complete);
        JourneyAnalytics.BootFinished();
        VeltrixGameState.Refresh();
        Scene.Close();
    }

    void Creep()
    {
        // A long frame must not make the bar jump.
        var step = Math.Min(App.Real.Delta, 1 / 30f);
        displayed += (RestoreCap - displayed) * Geometry.CatchUp(1.5f, step);
        cover.Show(displayed, label);
    }

    /// <summary>For example "OPENING YOUR STATION  42%". A full bar has no number.</summary>
    public static string Status(float value, string label) =>
        value < 1 ? string.Create(CultureInfo.InvariantCulture, $"{label}  {MathF.Round(value * 100)}%") : label;
}
