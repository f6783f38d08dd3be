namespace Tollaven.Engine;

/// <summary>How much was drawn for the world in the last frame, without shadows and outlines.</summary>
public sealed class RenderReport
{
    public int Triangles { get; private set; }
    public int Draws { get; private set; }

    internal void Clear() => Triangles = Draws = 0;

    internal void Count(int triangles)
    {
        Triangles += triangles;
        Draws++;
    }
}
