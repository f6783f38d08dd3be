using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Takes the player to the casino and back, behind a curtain. The casino is built for each visit and removed after it. Meanwhile, the
/// station's clock stands still. Nothing about the visit itself is saved.
/// </summary>
public sealed partial class CasinoSceneTravel(Func<Scene, IEnumerable<float>> buildRoom) : Singleton<CasinoSceneTravel>
{
    public const string SceneName = "C_Casino";

    const double CrowdPatience = 30, AdPatience = 3;

    static bool returning;

    CasinoTransitionView? curtain;
    Scene? room;
    Hold? stay;
    Spot returnPose;

    /// <summary>Where the player is, for developers. During a journey, it is still the place that they left.</summary>
    public static string Whereabouts => (PlayerVisit.IsTravelling ? returning : PlayerVisit.IsInside) ? "casino" : "station";

    public static bool CanTravel(bool exit) =>
        (exit || CasinoIntro.HasReachedIntro) && !PlayerVisit.IsTravelling && exit == PlayerVisit.IsInside && Active != null
        && The.Player.IsFree && !The.Player.controller.freeze;

    /// <summary>Starts the journey if the player's hands are empty, because things can't be taken along.</summary>
    public static void Travel(bool exit)
    {
        if (!CanTravel(exit) || The.Player.HoldsItem)
            return;
        if (!exit && !Game.App.Assets.Files.Contains(CasinoPlan.File))
        {
            Apologise("Casino could not be loaded. Please try again.");
            Game.Log.Error($"Casino scene is missing: {CasinoPlan.File}");
            return;
        }
        (PlayerVisit.IsTravelling, returning) = (true, exit);
        The.CasinoTravel.Run(The.CasinoTravel.Transition(exit));
    }

    static void Apologise(string text) => The.Toasts.OpenNotification(text, 3, NotificationKind.Error);

    protected override void Created()
    {
        base.Created();
        Node.Clock = App.Real;
    }

    IEnumerator<Wait> Transition(bool exit)
    {
        var player = The.Player.playerScript;
        var held = Hold.All(player.Hold(), player.Occupy(SimulationPlayer.States.EnteringServicePoint));
        curtain ??= Scene.Add(new CasinoTransitionView());
        var banner = Adverts.BannerHidden.Take();
        try
        {
            App.FreeMemory(); // before the loading screen needs some
            yield return Wait.For(curtain.Close(exit));
            curtain.Progress(0.12f);
            yield return Wait.For(exit ? Leave(curtain) : Enter(curtain));
            curtain.Progress(0.97f);
            yield return Wait.Frame;
            yield return Wait.For(curtain.Open());
        }
        finally
        {
            // An interrupted journey must not leave the player between the two places. Unless they have arrived in the casino, they go back
            // to the station.
            if (!PlayerVisit.IsInside && !Scene.IsClosing)
            {
                ComeBack();
                Unload();
            }
            curtain.PutAway();
            PlayerVisit.IsTravelling = false;
            if (!Scene.IsClosing)
                held.Dispose();
            banner.Dispose();
        }
    }

    IEnumerator<Wait> Enter(CasinoTransitionView curtain)
    {
        returnPose = new(The.Player.Feet, The.Player.player.WorldRotation.Yaw() + 180);
        room = App.World.Load(SceneName, buildRoom, Node);
        for (var began = Clock.Now; !room.IsLoaded && !room.HasFailed;)
        {
            // The bar keeps moving slowly even while the room reports no progress.
            curtain.Progress(0.15f + MathF.Max(0.57f * (1 - MathF.Exp((float)(began - Clock.Now) / 3)), 0.6f * room.Progress));
            yield return Wait.Frame;
        }
        if (room.HasFailed || room.InChildren<CasinoRoom>().FirstOrDefault() is not { } marker)
        {
            App.Log.Error("Casino arrival or guest preparation failed; returning to city.");
            Unload();
            Apologise("Casino could not be opened. Please try again.");
            yield break;
        }
        curtain.Progress(0.78f);
        yield return Wait.Frame;
        room.Open();
        var (crowd, readyUntil) = (room.Get<CasinoCrowd>(), Clock.Now + CrowdPatience);
        while (crowd is { IsReady: false } && Clock.Now < readyUntil)
        {
            curtain.Progress(0.8f + 0.16f * crowd.PreparationProgress);
            yield return Wait.Frame;
        }
        if (crowd is { IsReady: false })
            App.Log.Warning("Casino guests are still preparing; entering anyway.");

        stay = CasinoStay.Begin(Place.Of(room));
        Teleport(new(marker.Arrival.WorldPosition, marker.Arrival.WorldRotation.Yaw()));
        PlayerVisit.IsInside = true;
        Deeds.Tell(new CasinoEntered());
        yield return Wait.For(App.WarmUp(Place.Of(room).Models));
    }

    IEnumerator<Wait> Leave(CasinoTransitionView curtain)
    {
        PlayerVisit.IsInside = false;
        ComeBack();
        Deeds.Tell(new CasinoExited());
        curtain.Progress(0.4f);
        yield return Wait.Frame;
        Unload();
        yield return Wait.Frame;
        App.FreeMemory();
        curtain.Progress(0.95f);
        var giveUp = Clock.Now + AdPatience;
        yield return Wait.Until(() => !Adverts.Loading.Any || Clock.Now >= giveUp);
    }

    /// <summary>
    /// Puts the player in front of the entrance, with their back to it. If there is no room, they stand where they were before the visit.
    /// </summary>
    void ComeBack()
    {
        if (stay == null)
            return;
        stay.Dispose();
        var entrance = CasinoIntroRoute.FindDoor(Scene, exit: false);
        Teleport(TryExteriorReturnPose(entrance, The.Player.player.Get<Character>()!)
            ?? returnPose with { Yaw = entrance?.Node.WorldRotation.Yaw() ?? returnPose.Yaw });
        stay = null;
    }

    void Unload()
    {
        if (room == null)
            return;
        room.Close();
        room.Get<Place>()?.ForgetFiles();
        room = null;
        App.Assets.Forget([$"sounds/{Sounds.casinoMusic.Clip}.ogg"]);
    }

    protected override void Destroyed()
    {
        Unload();
        PlayerVisit.Reset();
    }
}
