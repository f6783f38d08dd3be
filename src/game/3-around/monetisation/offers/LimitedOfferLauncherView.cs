/*
 * Computes the pose of the launcher's artwork and its glints anew in each LateUpdate. Two ages and
 * a smoothed press scale hold the state, and ApplyPose turns them into zoom, position, angle and
 * opacity. They start over whenever the button becomes visible again.
 */
using System.Numerics;
using Tollaven.Engine;
using static System.MathF;

namespace Tollaven;

/// <summary>Animates a launcher button, so that players notice it: it pops up, moves gently and glints.</summary>
sealed class LimitedOfferLauncherView(Launcher button) : Component
{
    const float Entrance = 0.48f, WiggleEvery = 6.5f, Wiggle = 0.85f, LongestStep = 0.05f;

    /// <summary>
    /// X and Y are the place on the artwork, Z is the size of the glint.
    /// </summary>
    static readonly Vector3[] sparklePlaces = [new(10, 10, 20), new(76, 46, 16), new(8, 56, 14)];

    Element[] sparkles = [];
    float age, releaseAge, pressScale;
    bool wasVisible, wasPressed;

    protected override void Created() => sparkles = [.. sparklePlaces.Select(at =>
        button.Artwork.Add(new Glint(at.Z, new(1, 0.94f, 0.65f)) { Offset = new(at.X, at.Y) }))];

    protected override void Enabled() => wasVisible = false;

    protected override void LateUpdate()
    {
        if (!wasVisible)
        {
            age = 0;
            // A second after a release the bounce has died away, so the entrance starts without
            // one.
            releaseAge = 1;
            pressScale = 1;
        }
        wasVisible = button.IsVisible;
        var pressed = button.State == ControlState.Pressed;
        // Sliding off the button before letting go gives no bounce.
        if (wasPressed && !pressed && button.IsPointedAt)
            releaseAge = 0;
        wasPressed = pressed;

        // A frame that takes a full second only counts as 0.05 s, so a hitch can't skip the
        // entrance.
        var dt = Min(Clock.Delta, LongestStep);
        age += dt;
        releaseAge += dt;
        // Closes the same share of the gap per second at any frame rate, about a third per frame
        // at 60 frames a second.
        pressScale += ((pressed ? 0.91f : 1) - pressScale) * (1 - Exp(-24 * dt));
        ApplyPose(age, pressed);
    }

    void ApplyPose(float t, bool pressed)
    {
        var entrance = 0.74f + 0.26f * Ease.BackOut.At(Min(t / Entrance, 1));
        var bounce = pressed ? 0 : 0.035f * Exp(-10 * releaseAge) * Sin(24 * releaseAge);
        var phase = t % WiggleEvery;
        var artwork = button.Artwork;
        artwork.Zoom = entrance * (bounce + (1 + 0.014f * Sin(2.1f * t)) * pressScale);
        artwork.Position = new(0, -1.7f * Sin(1.9f * t), 0);
        // The check for t > 1 skips the wiggle during the entrance, so the first one comes at 6.5
        // s.
        artwork.Angle = pressed ? 1.5f : t > 1 && phase < Wiggle ? -1.6f * Sin(22 * phase) * Sin(PI * phase / Wiggle) : 0;

        for (var k = 0; k < sparkles.Length; k++)
        {
            // Each glint repeats every 2.6 s or so. It is invisible when share wraps around, which
            // hides the jump of its angle.
            var share = (0.38f * t + 0.31f * k) % 1;
            var flash = Pow(Max(0, Sin(PI * share)), 8);
            sparkles[k].Opacity = 0.95f * flash;
            sparkles[k].Zoom = 0.35f + 0.85f * flash;
            sparkles[k].Angle = 16 - 32 * share;
        }
    }
}
