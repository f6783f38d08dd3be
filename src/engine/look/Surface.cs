namespace Tollaven.Engine;

/// <summary>
/// A special surface: a few lines of GLSL that run for each pixel before it is lit. They may change albedo, opacity, shine
/// and glow, and read uv, place, local, facing, amount (see MeshView.Amount), time.x (in seconds) and the surface's named numbers.
/// </summary>
public sealed record Surface(string Name, string Code, params string[] Numbers)
{
    /// <summary>True if things behind the surface can be seen through it.</summary>
    public bool SeeThrough { get; init; }
}
