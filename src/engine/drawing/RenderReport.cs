namespace Tollaven.Engine;

public enum Pass { Sorting, Shadows, World, Outlines, Interface }

/// <summary>The milliseconds are right only while the renderer measures.</summary>
public readonly record struct PassCost(int Triangles, int Draws, double Milliseconds);

/// <summary>What the last frame cost, pass by pass.</summary>
public sealed class RenderReport
{
    readonly PassCost[] costs = new PassCost[Enum.GetValues<Pass>().Length];
    int triangles, draws;

    public PassCost this[Pass pass] => costs[(int)pass];

    internal void Clear() => Array.Clear(costs);

    internal void Count(int drawn)
    {
        triangles += drawn;
        draws++;
    }

    /// <summary>All that was counted since the pass before belongs to this one.</summary>
    internal void End(Pass pass, double milliseconds)
    {
        costs[(int)pass] = new(triangles, draws, milliseconds);
        triangles = draws = 0;
    }
}
