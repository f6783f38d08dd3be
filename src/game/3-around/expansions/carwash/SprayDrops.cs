using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The particles of a spray gun: the stream inside the jet, the splash where it lands, and mist or bubbles.</summary>
/// <param name="young">Size of a drop when it leaves the nozzle, as a share of its usual size.</param>
abstract class SprayDrops(CarWashSprayFx.Kind kind, float young, float opacity,
    ParticleKind streamKind, ParticleKind splashKind, ParticleKind driftKind) : Component
{
    readonly Particles drift = new(driftKind with { Most = 120 }), splash = new(splashKind with { Most = 300, FadeIn = 0 });
    readonly Particles stream = new(streamKind with
    {
        Most = 220,
        Gravity = kind.gravity,
        Growth = kind.grow / young,
        FadeIn = 0,
        FadeOut = 0.2f,
    });
    float streamDue, driftDue, splashDue, puffDue;

    protected Chance Chance { get; private set; } = null!;
    /// <summary>Particles per second.</summary>
    protected abstract (float Drift, float Splash, float Puff) Rates { get; }

    /// <summary>Makes a particle that drifts away from the jet.</summary>
    protected abstract Particle Drift(SprayJet jet);
    /// <summary>Makes a particle of the splash.</summary>
    /// <param name="velocity">Velocity of the jet when it lands.</param>
    protected abstract Particle Splash(Vector3 point, Vector3 normal, Vector3 velocity);
    /// <summary>Makes a particle that drifts away from the splash.</summary>
    protected abstract Particle Puff(Vector3 point, Vector3 normal);

    protected static Vector3 AlongSurface(Vector3 way, Vector3 normal) => way - normal * Vector3.Dot(way, normal);

    protected override void Created()
    {
        Chance = App.Random("spray");
        foreach (var particles in (ReadOnlySpan<Particles>)[stream, splash, drift])
            Node.Add(new Node("Particles")).Add(particles);
    }

    /// <summary>Emits the particles of one frame.</summary>
    public void Emit(SprayJet jet, bool spraying)
    {
        if (spraying)
        {
            for (int i = 0, count = Due(ref streamDue, kind.rate); i < count; i++)
                EmitStream(jet, (Chance.Next() + i) / count);
            for (var count = Due(ref driftDue, Rates.Drift); count > 0; count--)
                drift.Emit(Drift(jet));
        }
        if (!jet.Lands)
            return;
        var (_, point, normal, velocity, _) = jet.End!.Value;
        point += normal * 0.04f;
        for (var count = Due(ref splashDue, Rates.Splash); count > 0; count--)
            splash.Emit(Splash(point, normal, velocity));
        for (var count = Due(ref puffDue, Rates.Puff); count > 0; count--)
            drift.Emit(Puff(point, normal));
    }

    /// <summary>Returns how many whole particles are due in this frame. The fraction is kept for the next frame.</summary>
    int Due(ref float due, float rate)
    {
        var count = (int)(due += rate * Clock.Delta);
        due -= count;
        return count;
    }

    /// <summary>
    /// Emits a drop that left the nozzle during this frame. If all drops of a frame left at the same moment, a quick sweep would show gaps.
    /// </summary>
    /// <param name="moment">0 for the beginning of the frame, 1 for its end.</param>
    void EmitStream(SprayJet jet, float moment)
    {
        var age = (1 - moment) * Clock.Delta;
        var life = jet.Flight * (jet.End == null ? Chance.Between(0.75f, 1.1f) : Chance.Between(0.97f, 1.02f)) - age;
        var direction = Vector3.Lerp(jet.Before.Direction, jet.Now.Direction, moment) + Chance.InBall() * kind.spread;
        var speed = Vector3.Normalize(direction) * kind.speed * Chance.Between(0.94f, 1.04f);
        if (life > 0.01f)
            stream.Emit(new(Vector3.Lerp(jet.Before.Origin, jet.Now.Origin, moment) + speed * age, speed + jet.Pull * age, life,
                kind.size * young * (1 + Chance.Between(-kind.sizeSpread, kind.sizeSpread)), kind.tint.Fade(opacity)));
    }
}
