using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The particles of the foam gun: suds that grow in flight and stay where they land, and soap bubbles.</summary>
sealed class FoamDrops() : SprayDrops(CarWashSprayFx.Foam, young: 0.3f, opacity: 0.95f,
    streamKind: new(CarWashLook.Suds),
    splashKind: new(CarWashLook.Suds) { Gravity = 0.06f, Growth = 1.6f },
    driftKind: new(CarWashLook.Bubble) { Gravity = -0.03f, Growth = 1.15f, FadeOut = 0.15f })
{
    protected override (float Drift, float Splash, float Puff) Rates => (7, 55, 9);

    protected override Particle Drift(SprayJet jet)
    {
        var (origin, direction) = jet.Now;
        return new(origin + direction * Chance.Between(0.05f, 0.25f), direction * Chance.Between(0.6f, 1.8f) + Chance.InBall() * 0.35f,
            Chance.Between(1.6f, 2.8f), Chance.Between(0.025f, 0.07f), Colour.White.Fade(0.9f));
    }

    protected override Particle Splash(Vector3 point, Vector3 normal, Vector3 velocity)
    {
        var along = AlongSurface(Chance.InBall(), normal);
        return new(point + along * 0.12f, normal * Chance.Between(0.05f, 0.2f) + along * 0.3f,
            Chance.Between(0.6f, 1.2f), Chance.Between(0.07f, 0.14f), CarWashSprayFx.Foam.tint.Fade(0.95f));
    }

    protected override Particle Puff(Vector3 point, Vector3 normal) => new(point + normal * 0.15f,
        normal * Chance.Between(0.2f, 0.5f) + Vector3.UnitY * 0.3f + Chance.InBall() * 0.4f,
        Chance.Between(1.2f, 2.2f), Chance.Between(0.04f, 0.14f), Colour.White.Fade(0.9f));
}
