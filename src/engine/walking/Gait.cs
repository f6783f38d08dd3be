namespace Tollaven.Engine;

/// <summary>Who can walk where: his width, and a mask of the areas he may enter. People of one kind share one.</summary>
public sealed record Gait(float Radius = 0.35f, uint Areas = ~0u);

/// <summary>How far a way leads.</summary>
public enum Route
{
    /// <summary>No way leads there.</summary>
    None,
    /// <summary>The way leads only to the nearest place that can be reached.</summary>
    Partial,
    Complete,
}
