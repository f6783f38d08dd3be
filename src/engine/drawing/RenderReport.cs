namespace Tollaven.Engine;

/// <summary>What the world in the last frame was made of, without its shadows and outlines.</summary>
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
