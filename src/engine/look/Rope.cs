using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A hose or rope between two nodes. What it is longer than the way between them hangs down.</summary>
public sealed class Rope(Node from, Node to, float thickness, Material material, Colour colour) : Component
{
    const int Rings = 24, Sides = 6;

    (Vector3, Vector3, float, float, int) drawn;
    Mesh mesh = null!;

    /// <summary>In metres; a greater distance simply stretches it.</summary>
    public float Length { get; set; }
    /// <summary>It never hangs below this height in the world.</summary>
    public float Lowest { get; set; } = 0.05f;

    protected override void Created()
    {
        var builder = new MeshBuilder("Rope") { Colour = colour };
        for (var i = 0; i < Rings * Sides; i++)
            builder.Point(default, Vector3.UnitY);
        for (var ring = 1; ring < Rings; ring++)
        {
            for (var side = 0; side < Sides; side++)
            {
                var (a, b) = ((ring - 1) * Sides + side, (ring - 1) * Sides + (side + 1) % Sides);
                builder.Triangle(a, b, a + Sides);
                builder.Triangle(b, b + Sides, a + Sides);
            }
        }
        mesh = builder.Build();
        Add(new MeshView(mesh, material));
    }

    // The last to move are hands that hold an end, so the rope follows after them.
    protected override void AfterLayout()
    {
        if (from.IsDestroyed || to.IsDestroyed)
            return;
        var now = (from.WorldPosition, to.WorldPosition, Length, Lowest, Node.Moves);
        if (now == drawn)
            return;
        drawn = now;
        Hang(now.Item1, now.Item2);
        mesh.Changed();
    }

    void Hang(Vector3 begin, Vector3 end)
    {
        var far = Vector3.Distance(begin, end);
        // A shallow bow of this depth is as long as the rope; a deep one is two straight sides.
        var spare = MathF.Max(Length - far, 0);
        var depth = MathF.Min(MathF.Sqrt(0.375f * far * spare), Length / 2) + MathF.Max(spare - far, 0) / 4;
        var pull = depth / 0.75f;
        for (var i = 1; i < Rings - 1; i++)
        {
            var t = i / (Rings - 1f);
            pull = MathF.Min(pull, MathF.Max(Line(t).Y - Lowest, 0) / (3 * t * (1 - t)));
        }

        Matrix4x4.Invert(Node.World, out var back);
        var side = Vector3.Cross(Vector3.UnitY, end - begin);
        side = side.LengthSquared() < 1e-6f ? Vector3.UnitX : Vector3.Normalize(side);
        for (var ring = 0; ring < Rings; ring++)
        {
            var t = ring / (Rings - 1f);
            var way = Vector3.Normalize(Place(MathF.Min(t + 0.02f, 1)) - Place(MathF.Max(t - 0.02f, 0)) + new Vector3(0, 1e-6f, 0));
            var up = Vector3.Cross(way, side);
            for (var i = 0; i < Sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
                var outward = side * cos + up * sin;
                mesh.Points[ring * Sides + i] = Vector3.Transform(Place(t) + outward * thickness / 2, back);
                mesh.Normals[ring * Sides + i] = Vector3.Normalize(Vector3.TransformNormal(outward, back));
            }
        }

        Vector3 Line(float t) => Vector3.Lerp(begin, end, t * t * (3 - 2 * t));
        Vector3 Place(float t) => Line(t) - new Vector3(0, 3 * t * (1 - t) * pull, 0);
    }
}
