using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A rounded outline on the ground: under a held piece, around the area where it can go, and on each free spot.</summary>
public sealed class PlacementFootprintGraphic : Node
{
    public static readonly Colour ValidColor = "#2FD67F", InvalidColor = "#F5483B";
    /// <summary>A surface that glows. Its opacity comes from the mesh's corners.</summary>
    public static readonly Surface Surface = new("Footprint", "glow = albedo; albedo = vec3(0); opacity = open;") { SeeThrough = true };

    const float lineWidth = 0.06f, cornerRadius = 0.12f;
    const float OverFloor = 0.035f;
    const int CornerSegments = 6, PointCount = 4 * (CornerSegments + 1);

    readonly MeshView view;

    /// <param name="glowHeight">Height of the haze above the line, which can be seen from across the yard.</param>
    public PlacementFootprintGraphic(string name, Vector3 size, float alpha = 0.42f, float fillAlpha = 0, float glowHeight = 0) : base(name)
    {
        var mesh = new MeshBuilder(name);
        var half = new Vector2(size.X, size.Z) / 2;
        void Band(float inset, float opacity, float otherInset, float otherOpacity, float otherHeight)
        {
            var first = 0;
            for (var k = 0; k <= PointCount; k++)
            {
                mesh.Open = opacity;
                var a = mesh.Point(Corner(half, inset, k).Flat(OverFloor), Vector3.UnitY);
                mesh.Open = otherOpacity;
                mesh.Point(Corner(half, otherInset, k).Flat(OverFloor + otherHeight), Vector3.UnitY);
                if (k > 0)
                    BothSides(mesh, first, a);
                first = a;
            }
        }
        Band(0, alpha, lineWidth, alpha, 0);
        if (fillAlpha > 0)
            Band(lineWidth, fillAlpha, MathF.Min(half.X, half.Y), fillAlpha, 0);
        if (glowHeight > 0)
            Band(0, alpha / 2, 0, 0, glowHeight);
        view = Add(new MeshView(mesh.Build(), new Material(Surface.Name) { Order = -5 }) { Tint = ValidColor, CastsShadow = false });
    }

    public bool IsValid { set => view.Tint = value ? ValidColor : InvalidColor; }

    public static PlacementFootprintGraphic ForSpot(Vector3 size, bool outdoors) =>
        new("Spot outline", size, 0.8f, 0.2f, glowHeight: outdoors ? size.Y * 0.8f : 0);

    public static PlacementFootprintGraphic ForPiece(Vector3 size) => new("PlacementFootprint", size + new Vector3(0.2f), 0.9f, 0.2f);

    /// <summary>A point on a rounded rectangle that is smaller than the outline by the inset.</summary>
    static Vector3 Corner(Vector2 half, float inset, int point)
    {
        var (corner, step) = Math.DivRem(point % PointCount, CornerSegments + 1);
        var radius = MathF.Max(0, cornerRadius - inset);
        var (sin, cos) = MathF.SinCos((corner + (float)step / CornerSegments) * MathF.PI / 2);
        var centre = (half - new Vector2(inset + radius)) * new Vector2(corner is 0 or 3 ? 1 : -1, corner < 2 ? 1 : -1);
        return new(centre.X + cos * radius, 0, centre.Y + sin * radius);
    }

    /// <summary>Joins two pairs of points by a face that is visible from both sides.</summary>
    static void BothSides(MeshBuilder mesh, int pair, int next)
    {
        mesh.Triangle(pair, next, pair + 1);
        mesh.Triangle(next, next + 1, pair + 1);
        mesh.Triangle(pair, pair + 1, next);
        mesh.Triangle(next, pair + 1, next + 1);
    }
}
