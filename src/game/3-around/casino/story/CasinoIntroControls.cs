using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Takes over the player's movement and view for the owner's story, and knows when the player has time for it.</summary>
public sealed class CasinoIntroControls : Component
{
    const double TurnSeconds = 0.65;
    const float TooNear = 0.1f;

    Hold? held;
    Tween? cameraTween;
    Quaternion previousRotation;

    public bool AreCaptured => held != null;

    /// <summary>True if the player is not busy with anything and no window is open.</summary>
    public static bool PlayerIsIdle =>
        The.Player.IsFree && StationOpening.StationReady && !OnboardingModalScope.BlocksTaskHud;

    public static bool PlayerIsAtCheckout => The.Player.IsAtServicePoint;

    // Players who look around are ready, because a captured mouse is never quite still. Only those who drag the view are not.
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

    /// <param name="restoreAim">True to turn the player's view back to where it was before.</param>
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
