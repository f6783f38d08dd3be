using System.Numerics;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>A vertex of the interface, as it is sent to the graphics chip.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Corner
{
    public Vector2 Place;
    /// <summary>The matching point on the picture, from 0 to 1, or on the sheet of letters, in pixels.</summary>
    public Vector2 Spot;
    /// <summary>Already multiplied with its opacity.</summary>
    public uint Colour;
    /// <summary>For letters: the value of the distance field at which the edge is drawn, and how sharp it is.</summary>
    public float Edge, Sharpness;
}

/// <summary>The triangles of one element, in its own units.</summary>
public sealed class Sketch
{
    Corner[] corners = new Corner[32];
    ushort[] order = new ushort[64];

    public int CornerCount { get; private set; }
    public int OrderCount { get; private set; }
    public Span<Corner> Corners => corners.AsSpan(0, CornerCount);
    public Span<ushort> Order => order.AsSpan(0, OrderCount);
    /// <summary>The area that the triangles cover, including smooth edges.</summary>
    public Rect Bounds { get; private set; }

    internal void Clear() => CornerCount = OrderCount = 0;

    public int Add(Vector2 place, Colour colour, Vector2 spot = default, float edge = 0, float sharpness = 0)
    {
        if (CornerCount == corners.Length)
            Array.Resize(ref corners, corners.Length * 2);
        corners[CornerCount] = new()
        {
            Place = place,
            Spot = spot,
            Colour = (colour with { R = colour.R * colour.A, G = colour.G * colour.A, B = colour.B * colour.A }).Packed,
            Edge = edge,
            Sharpness = sharpness,
        };
        return CornerCount++;
    }

    public void Triangle(int a, int b, int c)
    {
        if (OrderCount + 3 > order.Length)
            Array.Resize(ref order, order.Length * 2);
        order[OrderCount++] = (ushort)a;
        order[OrderCount++] = (ushort)b;
        order[OrderCount++] = (ushort)c;
    }

    internal void Measure()
    {
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref var corner in Corners)
            (least, most) = (Vector2.Min(least, corner.Place), Vector2.Max(most, corner.Place));
        Bounds = CornerCount == 0 ? default : new(least.X, least.Y, most.X - least.X, most.Y - least.Y);
    }
}
