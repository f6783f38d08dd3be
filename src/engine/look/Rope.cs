using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A hose or rope between two nodes. It leaves each node at its underside, and sags if it has length to spare.</summary>
public sealed class Rope(Node from, Node to, float thickness, Material material, Colour colour) : Component
{
    const int Rings = 32, Sides = 6;
    const float Stiffness = 0.45f; // metres over which it keeps its direction at each end
    const float Bend = 0.25f; // metres above the floor at which it begins to level off
    const float LeastPixels = 1; // a thinner rope is hidden, because it would only flicker

    (Vector3, Vector3, float, float, int) drawn;
    Mesh mesh = null!;
    MeshView view = null!;

    /// <summary>In metres. If the ends are further apart, the rope is simply stretched.</summary>
    public float Length { get; set; }
    /// <summary>The rope never sags below this height. Instead, it hangs in a shallower curve.</summary>
    public float Lowest { get; set; }
    /// <summary>Height of the ground, on which the rope lies if it sags that far.</summary>
    public float Floor { get; set; }

    protected override void Created()
    {
        var builder = new MeshBuilder("Rope") { Colour = colour };
        for (var i = 0; i < Rings * Sides; i++)
            builder.Point(default, Vector3.UnitY, new(i / Sides / (Rings - 1f), 0));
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
        view = Add(new MeshView(mesh, material));
    }

    // Done in AfterLayout, because hands that hold an end are the last things to move.
    protected override void AfterLayout()
    {
        if (from.IsDestroyed || to.IsDestroyed)
            return;
        var camera = App.Look.Camera;
        // how many metres the picture shows from top to bottom at that distance
        var height = Vector3.Distance(camera.Place, from.WorldPosition) * 2 * MathF.Tan(camera.Angle / 2 * Geometry.Degrees);
        view.Visible = thickness * camera.Size.Y > LeastPixels * height;
        var now = (from.WorldPosition, to.WorldPosition, Length, Lowest, Node.Moves);
        if (!view.Visible || now == drawn)
            return;
        drawn = now;
        Hang(now.Item1, now.Item2);
        mesh.Changed();
    }

    void Hang(Vector3 begin, Vector3 end)
    {
        var (first, last) = (begin - from.WorldRotation.Up() * Stiffness, end - to.WorldRotation.Up() * Stiffness);
        var far = Vector3.Distance(begin, end);
        // With little slack, a shallow curve of this depth is as long as the rope. With much slack, both sides hang nearly straight.
        var spare = MathF.Max(Length - far, 0);
        var depth = MathF.Min(MathF.Sqrt(0.375f * far * spare), Length / 2) + MathF.Max(spare - far, 0) / 4;
        for (var i = 1; i < Rings - 1; i++)
        {
            var t = i / (Rings - 1f);
            depth = MathF.Min(depth, MathF.Max(Line(t).Y - Lowest, 0) / Sag(t));
        }

        Matrix4x4.Invert(Node.World, out var back);
        var side = from.Right;
        for (var ring = 0; ring < Rings; ring++)
        {
            var t = ring / (Rings - 1f);
            var way = Vector3.Normalize(Place(MathF.Min(t + 0.01f, 1)) - Place(MathF.Max(t - 0.01f, 0)) + new Vector3(0, 1e-6f, 0));
            // Each ring takes its direction from the previous one, so that the tube doesn't twist.
            var up = Vector3.Normalize(Vector3.Cross(way, side) + new Vector3(0, 0, 1e-6f));
            side = Vector3.Cross(up, way);
            var middle = Place(t);
            for (var i = 0; i < Sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
                var outward = side * cos + up * sin;
                mesh.Points[ring * Sides + i] = Vector3.Transform(middle + outward * thickness / 2, back);
                mesh.Normals[ring * Sides + i] = Vector3.Normalize(Vector3.TransformNormal(outward, back));
            }
        }

        Vector3 Line(float t) => (1 - t) * (1 - t) * ((1 - t) * begin + 3 * t * first) + t * t * (3 * (1 - t) * last + t * end);
        static float Sag(float t) => MathF.Pow(4 * t * (1 - t), 1.2f);

        Vector3 Place(float t)
        {
            var place = Line(t);
            var above = place.Y - Sag(t) * depth - Floor - thickness / 2;
            var near = Math.Clamp(above + Bend, 0, 2 * Bend);
            return place with { Y = Floor + thickness / 2 + MathF.Max(above, near * near / (4 * Bend)) };
        }
    }
}
