using System.Numerics;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>A vertex of the interface, as it is sent to the graphics chip.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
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
    Vertex[] vertices = new Vertex[32];
    ushort[] indices = new ushort[64];

    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    public Span<Vertex> Vertices => vertices.AsSpan(0, VertexCount);
    /// <summary>Three indices into Vertices for each triangle.</summary>
    public Span<ushort> Indices => indices.AsSpan(0, IndexCount);
    /// <summary>The area that the triangles cover, including smooth edges.</summary>
    public Rect Bounds { get; private set; }

    internal void Clear() => VertexCount = IndexCount = 0;

    public int Add(Vector2 place, Colour colour, Vector2 spot = default, float edge = 0, float sharpness = 0)
    {
        if (VertexCount == vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        vertices[VertexCount] = new()
        {
            Place = place,
            Spot = spot,
            Colour = (colour with { R = colour.R * colour.A, G = colour.G * colour.A, B = colour.B * colour.A }).Packed,
            Edge = edge,
            Sharpness = sharpness,
        };
        return VertexCount++;
    }

    public void Triangle(int a, int b, int c)
    {
        if (IndexCount + 3 > indices.Length)
            Array.Resize(ref indices, indices.Length * 2);
        indices[IndexCount++] = (ushort)a;
        indices[IndexCount++] = (ushort)b;
        indices[IndexCount++] = (ushort)c;
    }

    internal void Measure()
    {
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref var vertex in Vertices)
            (least, most) = (Vector2.Min(least, vertex.Place), Vector2.Max(most, vertex.Place));
        Bounds = VertexCount == 0 ? default : new(least.X, least.Y, most.X - least.X, most.Y - least.Y);
    }
}
