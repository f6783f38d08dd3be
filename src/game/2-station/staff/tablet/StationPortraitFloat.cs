using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes a portrait pop up when it is shown, each a little later than the one before, and then pulse gently.</summary>
public sealed class StationPortraitFloat(int phase) : Component
{
    double started;

    protected override void Enabled() => started = Clock.Now;

    protected override void LateUpdate()
    {
        var grown = Ease.CubicOut.At(Math.Clamp((float)(Clock.Now - started - 0.04 * phase) / 0.4f, 0, 1));
        ((Element)Node).Zoom = 0.88f + 0.12f * grown + 0.008f * (float)Math.Sin(1.6 * Clock.Now + phase);
    }
}
