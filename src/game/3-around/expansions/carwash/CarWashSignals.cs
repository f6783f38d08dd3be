using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows what happens in the bay: with lamps, the fizz of the foam, and bubbles or stars when a step is done.</summary>
public sealed class CarWashSignals(CarWash wash, MeshView greenLamp, MeshView redLamp) : Component
{
    const int Bubbles = 70, Stars = 60;
    const float TwinkleTime = 1.5f;

    static readonly Material[] lit = [Material.Glow], dark = [Material.Solid with { Colour = "#606060" }];

    readonly Particles bubbles = new(new(CarWashLook.Bubble) { Most = Bubbles, Gravity = -0.015f, Growth = 1.3f, FadeOut = 0.08f });
    readonly Particles stars = new(new(CarWashLook.Star) { Most = Stars, Growth = 0.4f, FadeIn = 0.25f });
    readonly Speaker fizz = Sounds.foamFizz.MakeLoop();
    float fizzLevel;

    Chance Chance => App.Random("spray");

    protected override void Created()
    {
        Node.Add(new Node("Bubbles")).Add(bubbles);
        Node.Add(new Node("Stars")).Add(stars);
        Add(fizz);
        wash.StageReached.Add(Celebrate);
    }

    protected override void Update()
    {
        var visit = wash.Current;
        (greenLamp.Materials, redLamp.Materials) = visit == null ? (lit, dark) : (dark, lit);
        fizzLevel = Geometry.Towards(fizzLevel, visit == null ? 0 : visit.foam - visit.rinse, 2 * Clock.Delta);
        CarWashSounds.Loop(fizz, fizzLevel * Sounds.foamFizz.Volume);
    }

    void Celebrate(CarWashCar visit)
    {
        if (visit.stage == CarWashCar.Stage.Foamed)
        {
            CarWashSounds.PlayOnce(Sounds.bubbles, Node.WorldPosition);
            bubbles.Burst(Bubbles, _ => FromCar(visit, 0.7f, Chance.Between(1.5f, 4), Chance.Between(0.08f, 0.3f), Colour.White));
            return;
        }
        CarWashSounds.PlayOnce(Sounds.sparkle, Node.WorldPosition);
        CarWashSounds.PlayOnce(Sounds.drips, Node.WorldPosition);
        visit.Node.Run(Twinkle(visit));
    }

    IEnumerator<Wait> Twinkle(CarWashCar visit)
    {
        for (var i = 0; i < Stars; i += 4)
        {
            stars.Burst(4, _ => Star());
            yield return Wait.Seconds(TwinkleTime * 4 / Stars);
        }

        Particle Star() =>
            FromCar(visit, 0.15f, 0.7f, Chance.Between(0.3f, 0.75f), "#FFF6C8") with { Spin = Chance.Between(-70, 70) };
    }

    /// <summary>Makes a particle that flies away from a random point on the car.</summary>
    Particle FromCar(CarWashCar visit, float speed, float life, float size, Colour colour)
    {
        var (place, normal) = Chance.Pick(visit.Hull.Dabs);
        var way = Vector3.Transform(normal, visit.Node.WorldRotation) + Chance.InBall() * 0.5f + Vector3.UnitY * 0.3f;
        return new(visit.Node.ToWorld(place + normal * 0.2f), way * speed * Chance.Between(0.3f, 1), life, size, colour);
    }
}
