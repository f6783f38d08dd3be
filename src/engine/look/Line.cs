using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A flat band through points in the world, such as a jet of water or a trail. It always faces the camera.</summary>
public sealed class Line(Material material, int most = 12) : Component
{
    FacingMesh mesh = null!;

    public List<Vector3> Points { get; } = [];
    public float FirstWidth { get; set; } = 0.1f;
    public float LastWidth { get; set; } = 0.1f;
    public Colour FirstColour { get; set; } = Colour.White;
    public Colour LastColour { get; set; } = Colour.White;

    protected override void Created() => mesh = new(Node, material, most, isBand: true);

    protected override void AfterLayout()
    {
        mesh.Begin();
        var count = Math.Min(Points.Count, most + 1);
        var (before, colour) = (Side(0, count), FirstColour);
        for (var i = 1; i < count; i++)
        {
            var (side, next) = (Side(i, count), FirstColour.Mix(LastColour, i / (count - 1f)));
            mesh.Add(Points[i] - side, Points[i] + side, Points[i - 1] + before, Points[i - 1] - before, next, colour);
            (before, colour) = (side, next);
        }
        mesh.End();
    }

    /// <summary>From the middle of the band to its right edge.</summary>
    Vector3 Side(int i, int count)
    {
        if (count < 2)
            return default;
        var way = Points[Math.Min(i + 1, count - 1)] - Points[Math.Max(i - 1, 0)];
        var side = Vector3.Cross(way, Points[i] - App.Look.Camera.Place);
        var width = Geometry.Lerp(FirstWidth, LastWidth, i / (count - 1f));
        return side.LengthSquared() < 1e-12f ? default : Vector3.Normalize(side) * width / 2;
    }
}
