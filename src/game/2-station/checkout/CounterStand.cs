using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The player's place behind a counter, with its own view. While the player is there, they can't walk, the cursor is free, and the
/// advert banner is hidden.
/// </summary>
sealed class CounterStand(CheckoutCounter counter, Spot spot, View view) : Component
{
    const float ViewAngle = 55, ViewShape = 16 / 9f;
    const float LeavingPitch = 22; // degrees, so that the player still sees the counter after stepping away

    IDisposable? screenHeld;
    Hold? playerHeld, playerState;

    /// <summary>True from the player's first step towards the place until they leave.</summary>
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

    // A narrow window shows more above and below, instead of less of the counter.
    protected override void Update()
    {
        if (!IsTaken)
            return;
        var taller = Math.Max(1, ViewShape * App.Size.Y / App.Size.X);
        view.Angle = 2 * MathF.Atan(MathF.Tan(ViewAngle / 2 * Geometry.Degrees) * taller) / Geometry.Degrees;
    }

    /// <summary>Frees the player, who can walk while the camera is still on its way back.</summary>
    public void Leave()
    {
        ReleaseScreen();
        view.Node.Active = false;
        The.Player.player.Get<SimulationPlayerController>()!.counter = null;
        playerState!.Dispose();
        playerHeld!.Dispose();
    }

    /// <summary>
    /// Releases the cursor and the banner. They exist longer than the station, so this is also necessary when the station closes.
    /// </summary>
    public void ReleaseScreen()
    {
        IsTaken = false;
        screenHeld?.Dispose();
    }
}
