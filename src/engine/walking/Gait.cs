namespace Tollaven.Engine;

/// <summary>The radius of a walker, and a mask of the areas that they may enter. Use only a few, because maps keep data for each.</summary>
public sealed record Gait(float Radius = 0.35f, uint Areas = ~0u);

/// <summary>Whether a path leads to its goal.</summary>
public enum Route
{
    /// <summary>There is no path.</summary>
    None,
    /// <summary>The path ends at the nearest point that can be reached.</summary>
    Partial,
    Complete,
}
