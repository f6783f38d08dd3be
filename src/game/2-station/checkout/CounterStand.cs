using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player's place behind a counter: its view, and all that he gives up while he stands there.</summary>
sealed class CounterStand(CheckoutCounter counter, Spot spot, View view) : Component
{
    const float ViewAngle = 55, ViewShape = 16 / 9f;
    const float LeavingPitch = 22; // when the player steps away, the counter is still before his eyes

    IDisposable? screenHeld;
    Hold? playerHeld, playerState;

    /// <summary>The player has the place, from his first step towards it until he leaves.</summary>
    public bool IsTaken { get; private set; }

    public void Take()
    {
        IsTaken = true;
        playerState = The.Player.playerScript.Occupy(SimulationPlayer.States.EnteringServicePoint);
        playerHeld = The.Player.playerScript.Hold();
        The.Player.player.Get<SimulationPlayerController>()!.counter = counter;
        screenHeld = Hold.All(App.Input.FreeCursor(), Adverts.BannerHidden.Take());
        view.Node.Active = true;
        Run(StepUp());
    }

    IEnumerator<Wait> StepUp()
    {
        yield return Wait.Seconds(App.Look.Camera.BlendSeconds, App.Real);
        if (!IsTaken)
            yield break;
        The.Player.playerScript.PlaceAt(spot.Place, spot.Yaw);
        The.Player.controller.SetCameraPitch(LeavingPitch);
        playerState!.Dispose();
        playerState = The.Player.playerScript.Occupy(SimulationPlayer.States.InServicePoint);
    }

    // A narrow window sees more above and below, not less of the counter.
    protected override void Update()
    {
        if (!IsTaken)
            return;
        var taller = Math.Max(1, ViewShape * App.Size.Y / App.Size.X);
        view.Angle = 2 * MathF.Atan(MathF.Tan(ViewAngle / 2 * Geometry.Degrees) * taller) / Geometry.Degrees;
    }

    /// <summary>The player may walk while his view is still on its way back.</summary>
    public void GiveUp()
    {
        LetScreenGo();
        view.Node.Active = false;
        The.Player.player.Get<SimulationPlayerController>()!.counter = null;
        playerState!.Dispose();
        playerHeld!.Dispose();
    }

    /// <summary>Mouse and banner outlast the station, so they are given back even when it closes.</summary>
    public void LetScreenGo()
    {
        IsTaken = false;
        screenHeld?.Dispose();
    }
}
