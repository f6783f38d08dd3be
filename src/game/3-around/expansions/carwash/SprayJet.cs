using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The jet of a spray gun. It flies in an arc from the nozzle to the first thing in its path. When the gun stops, the rest of the jet
/// keeps flying.
/// </summary>
sealed class SprayJet(CarWashSprayFx.Kind kind, Node nozzle) : Component
{
    const int Points = 12, Segments = 6;
    const float Fall = 9.81f;

    /// <param name="Time">Seconds of flight from the nozzle.</param>
    public readonly record struct Landing(float Time, Vector3 Point, Vector3 Normal, Vector3 Velocity, bool OnCar);

    readonly Line line = new(CarWashLook.Water, Points)
    {
        FirstWidth = kind.jetStart,
        LastWidth = kind.jetEnd,
        FirstColour = kind.tint.Mix(Colour.White, 0.5f).Fade(kind.jetAlpha),
        LastColour = kind.tint.Mix(Colour.White, 0.5f).Fade(kind.jetEndAlpha),
    };
    float tail;

    /// <summary>Position and direction of the nozzle in this frame.</summary>
    public (Vector3 Origin, Vector3 Direction) Now { get; private set; }
    /// <summary>Position and direction of the nozzle in the previous frame.</summary>
    public (Vector3 Origin, Vector3 Direction) Before { get; private set; }

    /// <summary>Where the arc ends. Null if nothing is in reach.</summary>
    public Landing? End { get; private set; }
    /// <summary>True while the jet hits something: from the moment its head arrives until its tail does.</summary>
    public bool Lands => End is { } end && Head >= end.Time && tail < end.Time;
    /// <summary>Seconds of flight to the end of the arc.</summary>
    public float Flight => End?.Time ?? kind.maxTime;
    /// <summary>The jet is visible from its tail to its head. Both are seconds of flight from the nozzle.</summary>
    public float Head { get; private set; }

    public Vector3 Pull => new(0, -Fall * kind.gravity, 0);

    public float Drop(float distance) => MathF.Pow(distance / kind.speed, 2) * kind.gravity * Fall / 2;

    /// <summary>The position on the arc after this many seconds of flight.</summary>
    public Vector3 At(float time) => Now.Origin + Now.Direction * kind.speed * time + Pull * time * time / 2;

    protected override void Created() => Node.Add(new Node("Jet")).Add(line);

    public void FollowNozzle() => (Before, Now) = (Now, (nozzle.WorldPosition, nozzle.Forward));

    /// <summary>Starts a new jet at the nozzle.</summary>
    public void Begin() => Head = tail = 0;

    public void Fly(bool spraying, CarWashCar? car)
    {
        line.Points.Clear();
        if (!spraying && tail >= Head)
            return;
        End = Trace(car);
        if (End is { OnCar: true } end)
            car!.sprayedAt = car.Node.ToLocal(end.Point);
        Head = MathF.Min(Head + Clock.Delta, Flight);
        if (!spraying)
            tail += Clock.Delta;
        Draw();
    }

    Landing? Trace(CarWashCar? car)
    {
        var step = kind.maxTime / Segments;
        for (var i = 0; i < Segments; i++)
        {
            var (from, to) = (At(i * step), At((i + 1) * step));
            var (ray, length) = (new Ray(from, Vector3.Normalize(to - from)), Vector3.Distance(from, to));
            var isStopped = App.Physics.Ray(ray, length, out var hit, CarWashSprayFx.Mask);
            if (car?.Intersect(ray, isStopped ? hit.Distance : length) is var (distance, normal))
                return Land(distance, ray.At(distance), normal, onCar: true);
            if (isStopped)
                return Land(hit.Distance, hit.Point, hit.Normal, onCar: false);

            Landing Land(float distance, Vector3 point, Vector3 normal, bool onCar)
            {
                var time = (i + distance / length) * step;
                return new(time, point, normal, Now.Direction * kind.speed + Pull * time, onCar);
            }
        }
        return null;
    }

    void Draw()
    {
        for (var i = 0; i < Points && Head - tail > 0.004f; i++)
        {
            var (time, phase) = (Geometry.Lerp(tail, Head, i / (Points - 1f)), (float)(Clock.Now % 100) * 27 + i * 1.1f);
            var wobble = new Vector3(MathF.Sin(phase), MathF.Sin(phase * 1.3f), MathF.Cos(phase * 0.8f));
            line.Points.Add(At(time) + wobble * kind.wiggle * time / MathF.Max(Flight, 0.01f));
        }
    }
}
