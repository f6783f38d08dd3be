using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The properties that all particles of a kind share, such as drops, sparks or dust.</summary>
public sealed record ParticleKind(Material Material)
{
    /// <summary>The most particles at the same time. At this limit, Emit does nothing.</summary>
    public int Most { get; init; } = 100;
    /// <summary>At 1, particles fall like real things. Below 0, they rise.</summary>
    public float Gravity { get; init; }
    /// <summary>The size at the end of a particle's life, relative to its first size.</summary>
    public float Growth { get; init; } = 1;
    /// <summary>The shares of a particle's life in which it fades in and out.</summary>
    public float FadeIn { get; init; } = 0.1f;
    public float FadeOut { get; init; } = 0.4f;
    /// <summary>Fast particles are drawn longer, by this many metres for each metre per second. Falling drops become lines.</summary>
    public float Stretch { get; init; }
}

/// <summary>The initial state of a particle, in world coordinates. Units are metres, seconds and degrees.</summary>
public readonly record struct Particle(Vector3 Place, Vector3 Speed, float Life, float Size, Colour Colour)
{
    public float Turn { get; init; }
    public float Spin { get; init; }
}

/// <summary>Many small things in the air. They follow the node's clock and always face the camera.</summary>
public sealed class Particles(ParticleKind kind) : Component
{
    const float Fall = 9.81f;

    readonly Particle[] all = new Particle[kind.Most];
    readonly float[] ages = new float[kind.Most];
    FacingMesh mesh = null!;

    public int Count { get; private set; }

    public void Emit(Particle one)
    {
        if (Count == all.Length)
            return;
        (all[Count], ages[Count]) = (one, 0);
        Count++;
    }

    public void Burst(int count, Func<int, Particle> one)
    {
        for (var i = 0; i < count; i++)
            Emit(one(i));
    }

    public void Clear() => Count = 0;

    protected override void Created() => mesh = new(Node, kind.Material, kind.Most);
    protected override void Disabled() => Clear();

    protected override void Update()
    {
        var delta = Clock.Delta;
        for (var i = Count - 1; i >= 0; i--)
        {
            ages[i] += delta;
            if (ages[i] >= all[i].Life)
            {
                Count--;
                (all[i], ages[i]) = (all[Count], ages[Count]);
                continue;
            }
            var speed = all[i].Speed - new Vector3(0, Fall * kind.Gravity * delta, 0);
            all[i] = all[i] with { Speed = speed, Place = all[i].Place + speed * delta, Turn = all[i].Turn + all[i].Spin * delta };
        }
    }

    // Done in AfterLayout, when the camera has its final place.
    protected override void AfterLayout()
    {
        mesh.Begin();
        var (eye, turn) = (App.Look.Camera.Place, App.Look.Camera.Turn);
        var (right, up) = (turn.Right(), turn.Up());
        for (var i = 0; i < Count; i++)
        {
            ref readonly var one = ref all[i];
            var share = ages[i] / one.Life;
            var half = one.Size * Geometry.Lerp(1, kind.Growth, share) / 2;
            Vector3 side, along;
            if (kind.Stretch > 0 && one.Speed.LengthSquared() > 1e-6f)
            {
                var way = Vector3.Normalize(one.Speed);
                side = Vector3.Normalize(Vector3.Cross(way, one.Place - eye) + right * 1e-6f) * half;
                along = way * (half + one.Speed.Length() * kind.Stretch / 2);
            }
            else
            {
                var (sin, cos) = MathF.SinCos(one.Turn * Geometry.Degrees);
                (side, along) = ((right * cos + up * sin) * half, (up * cos - right * sin) * half);
            }
            var fade = MathF.Min(kind.FadeIn > 0 ? share / kind.FadeIn : 1, kind.FadeOut > 0 ? (1 - share) / kind.FadeOut : 1);
            mesh.Add(one.Place - side + along, one.Place + side + along, one.Place + side - along, one.Place - side - along,
                one.Colour.Fade(Math.Clamp(fade, 0, 1)));
        }
        mesh.End();
    }
}
