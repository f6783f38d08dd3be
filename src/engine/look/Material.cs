using System.Collections.ObjectModel;

namespace Tollaven.Engine;

/// <summary>The look of a surface. Materials are shared and never change. Use "with" to make a different one.</summary>
public sealed record Material(string Shader)
{
    /// <summary>Multiplied with the colours of the mesh. If it isn't opaque, the surface is see-through.</summary>
    public Colour Colour { get; init; } = Colour.White;
    public Picture? Picture { get; init; }
    /// <summary>The inputs of a special surface, by name.</summary>
    public IReadOnlyDictionary<string, float> Numbers { get; init; } = ReadOnlyDictionary<string, float>.Empty;
    /// <summary>See-through things are drawn in this order. Those with the same order are drawn from far to near.</summary>
    public int Order { get; init; }

    // materials that models can name

    public static readonly Material Solid = new("Solid");
    /// <summary>Tinted per instance, with a faint reflection of the sky.</summary>
    public static readonly Material Paint = new("Paint");
    public static readonly Material Gloss = new("Gloss");
    public static readonly Material Glass = new("Glass");
    /// <summary>Glows, whatever light falls on it.</summary>
    public static readonly Material Glow = new("Glow");
    /// <summary>The soft dark patch under a thing.</summary>
    public static readonly Material Shadow = new("Shadow") { Order = -10 };

    /// <summary>
    /// Flat things that are cut out of one picture and drawn with one call. MeshView.Amount is the number of a thing's cell in the picture,
    /// counted row by row.
    /// </summary>
    public static readonly Material Cutout = new("Cutout");
    /// <summary>The picture has this many cells in a row, and as many rows.</summary>
    public const int CutoutCells = 8;

    // for particles and lines, whose colours have an opacity

    /// <summary>A soft round dot, or the material's picture. For dust, drops and foam.</summary>
    public static readonly Material Soft = new("Soft");
    /// <summary>Like Soft, but glowing.</summary>
    public static readonly Material Spark = new("Spark");
}
