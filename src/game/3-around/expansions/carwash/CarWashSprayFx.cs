using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What comes out of a gun: the jet in its bow, what drifts off it, the splash where it lands, and their sounds.</summary>
public sealed class CarWashSprayFx(bool foam, Node nozzle) : Component
{
    const int JetPoints = 12, Segments = 6;
    const float Fall = 9.81f;
    const float FullSweep = 240; // degrees a second

    /// <summary>Cars and people are not in its way: the car in the bay is met by its hull.</summary>
    public static readonly int Mask = ~Layers.Mask(Layers.Player, Layers.Car, Layers.Customer, Layers.IgnoreRaycast);

    /// <param name="rate">Drops a second.</param>
    /// <param name="maxTime">The longest flight.</param>
    sealed record Kind(float speed, float gravity, float spread, float rate, float maxTime, float size, float sizeSpread, float grow,
        float jetStart, float jetEnd, float jetAlpha, float wiggle, Colour tint, Sound flow, Sound landing);

    static readonly Kind
        Water = new(15, 0.35f, 0.045f, 240, 0.42f, 0.042f, 0.4f, 1.7f, 0.018f, 0.075f, 0.75f, 0.012f, new(0.62f, 0.85f, 1),
            Sounds.waterJet, Sounds.waterSplash),
        Foam = new(9.5f, 0.55f, 0.07f, 150, 0.6f, 0.12f, 0.3f, 1.9f, 0.03f, 0.08f, 0.4f, 0.03f, new(1, 0.92f, 0.97f),
            Sounds.foamSpray, Sounds.foamSplat);

    readonly record struct Landing(float Time, Vector3 Point, Vector3 Normal, bool OnCar);

    readonly Kind kind = foam ? Foam : Water;
    Particles stream = null!, drift = null!, splash = null!;
    Line jet = null!;
    Speaker flow = null!, landing = null!;
    Chance chance = null!;
    CarWashCar? car;
    long sprayFrame = -1;
    bool spraying;
    Vector3 origin, direction, lastOrigin, lastDirection;
    Landing? land;
    /// <summary>Seconds of flight between which the jet is seen.</summary>
    float head, tail;
    float sprayedFor, landLevel, landPitch = 1, sweep;
    float streamDue, driftDue, splashDue, puffDue;

    /// <summary>0 to 1.</summary>
    public float Pressure { get; private set; }
    /// <summary>The trigger was let go.</summary>
    public Signal Released { get; } = new();

    bool IsFine => App.Look.Quality != Quality.Low;
    Vector3 Pull => new(0, -Fall * kind.gravity, 0);
    float Flight => land?.Time ?? kind.maxTime;

    /// <summary>How far the jet falls over this distance.</summary>
    public float Drop(float distance) => MathF.Pow(distance / kind.speed, 2) * kind.gravity * Fall / 2;

    /// <summary>The jet runs in this frame.</summary>
    public void Spray(CarWashCar target) => (car, sprayFrame) = (target, App.Frame);

    protected override void Created()
    {
        chance = App.Random("spray");
        var (drops, stretch) = foam ? (CarWashLook.Suds, 0) : (CarWashLook.Water, 0.03f);
        // Foam leaves the muzzle as thin as that is, and has its size on the way.
        stream = Emitter(new(drops)
        { Most = 220, Gravity = kind.gravity, Growth = kind.grow / Young, FadeIn = 0, FadeOut = 0.2f, Stretch = stretch });
        splash = Emitter(new(drops) { Most = 300, Gravity = foam ? 0.06f : 1, Growth = foam ? 1.6f : 0.8f, FadeIn = 0, Stretch = stretch });
        drift = Emitter(foam
            ? new(CarWashLook.Bubble) { Most = 120, Gravity = -0.03f, Growth = 1.15f, FadeOut = 0.15f }
            : new(CarWashLook.Water) { Most = 120, Gravity = -0.04f, Growth = 2.6f, FadeIn = 0.25f, FadeOut = 0.55f });
        jet = Node.Add(new Node("Jet")).Add(new Line(CarWashLook.Water, JetPoints) { FirstWidth = kind.jetStart, LastWidth = kind.jetEnd });
        var colour = kind.tint.Mix(Colour.White, 0.5f);
        (jet.FirstColour, jet.LastColour) = (colour.Fade(kind.jetAlpha), colour.Fade(foam ? 0 : kind.jetAlpha / 2));
        (flow, landing) = (nozzle.Add(kind.flow.MakeLoop()), Node.Add(new Node("Landing sound")).Add(kind.landing.MakeLoop()));

        Particles Emitter(ParticleKind of) => Node.Add(new Node("Particles")).Add(new Particles(of));
    }

    float Young => foam ? 0.3f : 0.5f;

    /// <summary>Moves the jet once a frame, when the gun has its place.</summary>
    public void Step()
    {
        var (dt, lands) = (Clock.Delta, false);
        if (dt > 0)
        {
            (lastOrigin, lastDirection, origin, direction) = (origin, direction, nozzle.WorldPosition, nozzle.Forward);
            if (spraying != (sprayFrame == App.Frame))
                Switch();
            jet.Points.Clear();
            if (spraying || tail < head)
                lands = Fly(dt);
        }
        Sound(dt, lands);
    }

    void Switch()
    {
        (spraying, tail) = (!spraying, 0);
        if (spraying)
        {
            head = sprayedFor = 0;
            CarWashSounds.PlayOnce(Sounds.gunTrigger, origin);
        }
        else if (sprayedFor > 0.15f)
        {
            CarWashSounds.PlayOnce(Sounds.gunRelease, origin);
            Released.Raise();
        }
    }

    Vector3 JetAt(float time) => origin + direction * kind.speed * time + Pull * time * time / 2;

    /// <summary>The jet flies on. True while some of it comes down.</summary>
    bool Fly(float dt)
    {
        land = Trace();
        head = MathF.Min(head + dt, Flight);
        if (spraying)
        {
            sprayedFor += dt;
            EmitStream(dt);
            EmitDrift(dt);
        }
        else
            tail += dt;
        DrawJet();
        if (land is not { } spot || head < spot.Time || tail >= spot.Time)
            return false;
        EmitSplash(dt, spot);
        landing.Node.WorldPosition = spot.Point;
        return true;
    }

    Landing? Trace()
    {
        var step = kind.maxTime / Segments;
        for (var i = 0; i < Segments; i++)
        {
            var (from, to) = (JetAt(i * step), JetAt((i + 1) * step));
            var (ray, length) = (new Ray(from, Vector3.Normalize(to - from)), Vector3.Distance(from, to));
            var isStopped = App.Physics.Ray(ray, length, out var hit, Mask);
            if (car.Alive()?.Intersect(ray, isStopped ? hit.Distance : length) is var (distance, normal))
            {
                car!.sprayedAt = car.Node.ToLocal(ray.At(distance));
                return new((i + distance / length) * step, ray.At(distance), normal, OnCar: true);
            }
            if (isStopped)
                return new((i + hit.Distance / length) * step, hit.Point, hit.Normal, OnCar: false);
        }
        return null;
    }

    /// <summary>The whole ones of so many more; the rest is kept for the next frame.</summary>
    static int Due(ref float due, float more)
    {
        var count = (int)(due += more);
        due -= count;
        return count;
    }

    // Each sets out at its own moment of the frame, or a quick sweep would come in slices.
    void EmitStream(float dt)
    {
        for (int i = 0, count = Due(ref streamDue, kind.rate * dt); i < count; i++)
        {
            var moment = (chance.Next() + i) / count;
            var age = (1 - moment) * dt;
            var life = Flight * (land == null ? chance.Between(0.75f, 1.1f) : chance.Between(0.97f, 1.02f)) - age;
            var speed = Vector3.Normalize(Vector3.Lerp(lastDirection, direction, moment) + chance.InBall() * kind.spread)
                * kind.speed * chance.Between(0.94f, 1.04f);
            if (life > 0.01f)
                stream.Emit(new(Vector3.Lerp(lastOrigin, origin, moment) + speed * age, speed + Pull * age, life,
                    kind.size * Young * (1 + chance.Between(-kind.sizeSpread, kind.sizeSpread)), kind.tint.Fade(foam ? 0.95f : 0.85f)));
        }
    }

    void EmitDrift(float dt)
    {
        for (var count = Due(ref driftDue, (foam ? 7 : IsFine ? 24 : 12) * dt); count > 0; count--)
        {
            drift.Emit(foam
                ? new(origin + direction * chance.Between(0.05f, 0.25f), direction * chance.Between(0.6f, 1.8f) + chance.InBall() * 0.35f,
                    chance.Between(1.6f, 2.8f), chance.Between(0.025f, 0.07f), Colour.White.Fade(0.9f))
                : new(JetAt(chance.Between(0.2f, 1) * head), direction * kind.speed * 0.05f + chance.InBall() * 0.35f,
                    chance.Between(0.5f, 0.9f), chance.Between(0.1f, 0.22f), Pale(0.6f, 0.16f)));
        }
    }

    Colour Pale(float white, float opacity) => kind.tint.Mix(Colour.White, white).Fade(opacity);

    void EmitSplash(float dt, Landing spot)
    {
        var (point, normal) = (spot.Point + spot.Normal * 0.04f, spot.Normal);
        var rebound = Vector3.Reflect(Vector3.Normalize(direction * kind.speed + Pull * spot.Time), normal);
        for (var count = Due(ref splashDue, (foam ? 55 : 230) * dt); count > 0; count--)
        {
            var any = chance.InBall();
            var along = any - normal * Vector3.Dot(any, normal);
            splash.Emit(
                foam ? new(point + along * 0.12f, normal * chance.Between(0.05f, 0.2f) + along * 0.3f,
                    chance.Between(0.6f, 1.2f), chance.Between(0.07f, 0.14f), kind.tint.Fade(0.95f))
                : chance.Happens(1 / 3f) ? new(point + any * 0.05f, (normal + any * 0.8f) * chance.Between(0.4f, 1.4f),
                    chance.Between(0.1f, 0.22f), chance.Between(0.05f, 0.1f), Pale(0.55f, 0.9f))
                : new(point + any * 0.04f, Vector3.Normalize(normal * 0.5f + rebound * 0.6f + along * 2) * chance.Between(1.2f, 3.6f),
                    chance.Between(0.22f, 0.5f), chance.Between(0.018f, 0.04f), Pale(0.2f, 0.9f)));
        }
        for (var count = Due(ref puffDue, (foam ? 9 : IsFine ? 22 : 11) * dt); count > 0; count--)
        {
            drift.Emit(foam
                ? new(point + normal * 0.15f, normal * chance.Between(0.2f, 0.5f) + Vector3.UnitY * 0.3f + chance.InBall() * 0.4f,
                    chance.Between(1.2f, 2.2f), chance.Between(0.04f, 0.14f), Colour.White.Fade(0.9f))
                : new(point + normal * 0.1f, normal * chance.Between(0.3f, 0.8f) + chance.InBall() * 0.35f,
                    chance.Between(0.6f, 1.1f), chance.Between(0.22f, 0.42f), Pale(0.6f, 0.3f)));
        }
    }

    void DrawJet()
    {
        for (var i = 0; i < JetPoints && head - tail > 0.004f; i++)
        {
            var (time, phase) = (Geometry.Lerp(tail, head, i / (JetPoints - 1f)), (float)(Clock.Now % 100) * 27 + i * 1.1f);
            var wobble = new Vector3(MathF.Sin(phase), MathF.Sin(phase * 1.3f), MathF.Cos(phase * 0.8f));
            jet.Points.Add(JetAt(time) + wobble * kind.wiggle * time / MathF.Max(Flight, 0.01f));
        }
    }

    /// <summary>The sound swells with a sweep of the gun. A near landing is louder, and one on the car brighter.</summary>
    void Sound(float dt, bool lands)
    {
        if (dt > 0)
        {
            var turned = MathF.Acos(Math.Clamp(Vector3.Dot(lastDirection, direction), -1, 1)) / Geometry.Degrees;
            sweep = Geometry.Lerp(sweep, MathF.Min(turned / dt / FullSweep, 1), 1 - MathF.Exp(-8 * dt));
        }
        Pressure = Geometry.Towards(Pressure, spraying ? 1 : 0, dt / (spraying ? 0.08f : 0.22f));
        landLevel = Geometry.Towards(landLevel, lands ? 1 - 0.4f * Math.Clamp((Flight * kind.speed - 1.5f) / 4.5f, 0, 1) : 0, dt / 0.12f);
        landPitch = Geometry.Lerp(landPitch, land is { OnCar: true } ? 1.04f : 0.92f, 1 - MathF.Exp(-6 * dt));
        CarWashSounds.Loop(flow, kind.flow.Volume * Pressure * (1 + 0.15f * sweep), 1 + 0.05f * sweep);
        CarWashSounds.Loop(landing, kind.landing.Volume * landLevel * (0.9f + 0.25f * sweep), landPitch * (1 + 0.04f * sweep));
    }
}
