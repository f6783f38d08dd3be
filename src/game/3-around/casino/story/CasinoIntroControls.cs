using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Borrows the player's legs and eyes for the owner's story, when he can spare them.</summary>
public sealed class CasinoIntroControls : Component
{
    const double TurnSeconds = 0.65;
    const float TooNear = 0.1f;

    Hold? held;
    Tween? cameraTween;
    Quaternion previousRotation;

    public bool AreCaptured => held != null;

    /// <summary>He is about nothing, and no window is open.</summary>
    public static bool PlayerIsIdle =>
        The.Player.IsFree && StationOpening.StationReady && !OnboardingModalScope.BlocksTaskHud;

    public static bool PlayerIsAtCheckout => The.Player.IsAtServicePoint;

    // A captured mouse is never quite still, so of all looking around only a drag counts.
    public static bool ReadyForStory =>
        PlayerIsIdle && The.Player is { HoldsItem: false, controller.freeze: false, lookZone.HasPointerInput: false };

    public void CaptureControls()
    {
        if (AreCaptured)
            return;
        The.InteractButton.CancelPress();
        previousRotation = The.Player.playerCamera.WorldRotation;
        var player = The.Player.playerScript;
        held = Hold.All(player.Hold(), player.Occupy(SimulationPlayer.States.EnteringServicePoint));
    }

    /// <param name="restoreAim">He looks where he looked before.</param>
    public void RestoreControls(bool restoreAim)
    {
        cameraTween?.Stop();
        if (held == null)
            return;
        if (restoreAim)
            The.Player.lookZone.ApplyViewRotation(previousRotation);
        The.Player.lookZone.ResetForOnboarding();
        held.Dispose();
        held = null;
    }

    public IEnumerator<Wait> AimAt(Vector3 worldPoint)
    {
        var way = worldPoint - The.Player.playerCamera.WorldPosition;
        if (way.Length() < TooNear)
            yield break;
        var (yaw, pitch) = (The.Player.player.Rotation.Yaw(), The.Player.controller.Pitch);
        cameraTween = Node.Tween("aim", TurnSeconds, share => The.Player.lookZone.ApplyViewRotation(
            Geometry.Turn(yaw + Geometry.AngleTo(yaw, way.Yaw()) * share, Geometry.Lerp(pitch, way.Pitch(), share))));
        yield return Wait.For(cameraTween.Ease(Ease.SineInOut));
    }
}
