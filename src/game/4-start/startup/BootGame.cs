using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Opens the station behind a cover and lifts the cover once everything is ready.</summary>
public sealed class BootGame(BootCover cover, string sceneName, Func<Scene, IEnumerable<float>> build) : Component
{
    const float LoadedShare = 0.7f; // of the bar, for a station that is built
    const float RestoreCap = 0.95f; // what the bar creeps towards while the station gets ready
    const float FinishTime = 0.2f;
    const double ShownAtLeast = 1.2; // or the cover would only flash
    const double Patience = 20; // a station that never gets ready is opened all the same
    const double AdPatience = 3;
    const double Breath = 0.5; // between two shaders that are made while the player reads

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
        // A machine makes its shaders at the very first start. The story opens that, and behind it there is time for the rarer ones.
        var dayIsReady = false;
        var warming = Game.Lasting.Run(App.WarmUp(Place.Of(station).Models, () => dayIsReady = true,
            rest: () => StationOpening.IsOver ? Breath : 0));
        bool IsWarm() => warming.IsDone || dayIsReady && !StoryController.StoryFinished;
        // Where the picture has yet to warm up, that time counts for the cover as well.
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
            App.Log.Error("The station did not get ready in time and is opened as it is.");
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

    /// <summary>"OPENING YOUR STATION  42%"; a full bar needs no number.</summary>
    public static string Status(float value, string label) =>
        value < 1 ? string.Create(CultureInfo.InvariantCulture, $"{label}  {MathF.Round(value * 100)}%") : label;
}
