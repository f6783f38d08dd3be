using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The particles of the water gun: drops that bounce off in thin streaks, and mist.</summary>
sealed class WaterDrops() : SprayDrops(CarWashSprayFx.Water, young: 0.5f, opacity: 0.85f,
    streamKind: new(CarWashLook.Water) { Stretch = 0.03f },
    splashKind: new(CarWashLook.Water) { Stretch = 0.03f, Gravity = 1, Growth = 0.8f },
    driftKind: new(CarWashLook.Water) { Gravity = -0.04f, Growth = 2.6f, FadeIn = 0.25f, FadeOut = 0.55f })
{
    protected override (float Drift, float Splash, float Puff) Rates =>
        App.Look.Quality == Quality.Low ? (12, 230, 11) : (24, 230, 22);

    protected override Particle Drift(SprayJet jet) => new(jet.At(Chance.Between(0.2f, 1) * jet.Head),
        jet.Now.Direction * CarWashSprayFx.Water.speed * 0.05f + Chance.InBall() * 0.35f,
        Chance.Between(0.5f, 0.9f), Chance.Between(0.1f, 0.22f), Pale(0.6f, 0.16f));

    protected override Particle Splash(Vector3 point, Vector3 normal, Vector3 velocity)
    {
        var any = Chance.InBall();
        if (Chance.Happens(1 / 3f)) // larger, short-lived drops close to the surface
            return new(point + any * 0.05f, (normal + any * 0.8f) * Chance.Between(0.4f, 1.4f),
                Chance.Between(0.1f, 0.22f), Chance.Between(0.05f, 0.1f), Pale(0.55f, 0.9f));
        var rebound = Vector3.Reflect(Vector3.Normalize(velocity), normal);
        return new(point + any * 0.04f,
            Vector3.Normalize(normal * 0.5f + rebound * 0.6f + AlongSurface(any, normal) * 2) * Chance.Between(1.2f, 3.6f),
            Chance.Between(0.22f, 0.5f), Chance.Between(0.018f, 0.04f), Pale(0.2f, 0.9f));
    }

    protected override Particle Puff(Vector3 point, Vector3 normal) => new(point + normal * 0.1f,
        normal * Chance.Between(0.3f, 0.8f) + Chance.InBall() * 0.35f,
        Chance.Between(0.6f, 1.1f), Chance.Between(0.22f, 0.42f), Pale(0.6f, 0.3f));

    static Colour Pale(float white, float opacity) => CarWashSprayFx.Water.tint.Mix(Colour.White, white).Fade(opacity);
}
