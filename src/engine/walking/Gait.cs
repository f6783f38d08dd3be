namespace Tollaven.Engine;

/// <summary>Who can walk where: how wide he is, and a mask of the areas he may enter. Make one for each kind of people and share it.</summary>
public sealed record Gait(float Radius = 0.35f, uint Areas = ~0u);

/// <summary>How far a way leads.</summary>
public enum Route
{
    /// <summary>There is none.</summary>
    None,
    /// <summary>Only to the nearest place that can be reached.</summary>
    Partial,
    Complete,
}
