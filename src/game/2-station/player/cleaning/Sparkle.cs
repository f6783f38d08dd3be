using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Little stars that rise and disappear where something has just become clean.</summary>
public static class Sparkle
{
    const int Stars = 9;
    const double Time = 1.1;

    /// <summary>A flat star with four long points.</summary>
    public static readonly Mesh Star = MakeStar();

    public static void At(Node world, Vector3 place)
    {
        var sparkle = world.Add(new Node(nameof(Sparkle))).At(place);
        var toEye = (The.Player.playerCamera.WorldPosition - place).Yaw();
        for (var i = 0; i < Stars; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f); // 2.4 is close to the golden angle, which spreads them well
            var start = new Vector3(sin, 0, cos) * (0.12f + 0.05f * i);
            var one = sparkle.Add(new Node { Position = start, Rotation = Geometry.Turn(toEye), Scale = default });
            one.Add(new MeshView(Star, Material.Glow) { CastsShadow = false });
            var rise = 0.35f + 0.07f * (i * 5 % Stars);
            one.Tween("sparkle", Time * 0.65, t =>
            {
                one.Position = start with { Y = 0.1f + rise * t };
                one.Scale = new(MathF.Sin(t * MathF.PI) * (0.6f + 0.1f * (i % 4)));
            }).Wait(Time * 0.35 * i / Stars);
        }
        sparkle.After(Time, sparkle.Destroy);
    }

    static Mesh MakeStar()
    {
        const float Point = 0.11f;
        const float Waist = 0.022f;
        var builder = new MeshBuilder(nameof(Star)) { Colour = "#FFF6C8" };
        var points = new Vector3[8];
        for (var i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / points.Length);
            points[i] = new Vector3(-sin, cos, 0) * (i % 2 == 0 ? Point : Waist);
        }
        for (var i = 0; i < points.Length; i++)
            builder.Face(points[i], points[(i + 1) % points.Length], Vector3.Zero);
        return builder.Build();
    }
}
