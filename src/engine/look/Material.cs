using System.Collections.ObjectModel;

namespace Tollaven.Engine;

/// <summary>How a surface takes the light. Shared by all who use it; change it with "with", which makes another one.</summary>
public sealed record Material(string Shader)
{
    /// <summary>Dyes what the mesh brings along. Not quite opaque, it lets the world shine through.</summary>
    public Colour Colour { get; init; } = Colour.White;
    public Picture? Picture { get; init; }
    /// <summary>Named inputs of a special shader.</summary>
    public IReadOnlyDictionary<string, float> Numbers { get; init; } = ReadOnlyDictionary<string, float>.Empty;
    /// <summary>See-through things are drawn by this order first, then from far to near.</summary>
    public int Order { get; init; }

    // what models may name

    public static readonly Material Solid = new("Solid");
    /// <summary>Takes the single thing's tint, and a little of the sky.</summary>
    public static readonly Material Paint = new("Paint");
    public static readonly Material Gloss = new("Gloss");
    public static readonly Material Glass = new("Glass");
    /// <summary>Shines by itself.</summary>
    public static readonly Material Glow = new("Glow");
    /// <summary>The soft patch under a thing.</summary>
    public static readonly Material Shadow = new("Shadow") { Order = -10 };

    /// <summary>Flat things cut from one picture, all in one draw. Each one's amount numbers its cell there, row by row.</summary>
    public static readonly Material Cutout = new("Cutout");
    /// <summary>Cells from left to right, and as many down.</summary>
    public const int CutoutCells = 8;

    // for particles and lines, whose colours carry their opacity

    /// <summary>Round and soft, or as its picture is: dust, drops, foam.</summary>
    public static readonly Material Soft = new("Soft");
    /// <summary>As Soft, but shining by itself.</summary>
    public static readonly Material Spark = new("Spark");
}
