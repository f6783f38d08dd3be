namespace Tollaven.Engine;

/// <summary>
/// A special surface, as a few lines of GLSL that run for each pixel before the light falls on it. They may change
/// albedo, opacity, shine and glow, and read uv, place, local, facing, amount (the thing's own number), time.x and their named numbers.
/// </summary>
public sealed record Surface(string Name, string Code, params string[] Numbers)
{
    /// <summary>What lies behind it shines through.</summary>
    public bool SeeThrough { get; init; }
}
