using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The sounds of a jet: one at the nozzle and one where the jet lands. Turning the gun quickly makes both louder.</summary>
sealed class SpraySound(CarWashSprayFx.Kind kind, Node nozzle) : Component
{
    const float FullSweep = 240; // degrees per second

    readonly Speaker flow = kind.flow.MakeLoop(), landing = kind.landing.MakeLoop();
    float landLevel, landPitch = 1, sweep;

    protected override void Created()
    {
        nozzle.Add(flow);
        Node.Add(new Node("Landing sound")).Add(landing);
    }

    public void Follow(SprayJet jet, float pressure)
    {
        var dt = Clock.Delta;
        if (dt > 0)
        {
            var turned = MathF.Acos(Math.Clamp(Vector3.Dot(jet.Before.Direction, jet.Now.Direction), -1, 1)) / Geometry.Degrees;
            sweep = Geometry.Lerp(sweep, MathF.Min(turned / dt / FullSweep, 1), Geometry.CatchUp(8, dt));
        }
        if (jet.Lands)
            landing.Node.WorldPosition = jet.End!.Value.Point;
        // The splash is louder when it is close to the nozzle, and has a higher pitch when it is on the car.
        var loudness = jet.Lands ? 1 - 0.4f * Math.Clamp((jet.Flight * kind.speed - 1.5f) / 4.5f, 0, 1) : 0;
        landLevel = Geometry.Towards(landLevel, loudness, dt / 0.12f);
        landPitch = Geometry.Lerp(landPitch, jet.End is { OnCar: true } ? 1.04f : 0.92f, Geometry.CatchUp(6, dt));
        CarWashSounds.Loop(flow, kind.flow.Volume * pressure * (1 + 0.15f * sweep), 1 + 0.05f * sweep);
        CarWashSounds.Loop(landing, kind.landing.Volume * landLevel * (0.9f + 0.25f * sweep), landPitch * (1 + 0.04f * sweep));
    }
}
