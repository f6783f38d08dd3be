namespace Tollaven.Engine;

/// <summary>What the machine can afford.</summary>
public sealed record Quality(string Name)
{
    /// <summary>In a window with more lines of pixels than this, the world is drawn smaller and stretched.</summary>
    public int Lines { get; init; } = int.MaxValue;
    /// <summary>Pixels by which the shape of a thing may be off, so that it gets by with fewer triangles.</summary>
    public float Error { get; init; } = 0.7f;
    /// <summary>With more of them in view, shapes are off by more.</summary>
    public int Triangles { get; init; } = 300_000;
    /// <summary>Side of the picture that holds the shadows of moving things.</summary>
    public int ShadowSize { get; init; } = 2048;
    /// <summary>Side of the far larger one that holds the shadows of all that stands.</summary>
    public int StillShadowSize { get; init; } = 4096;
    public bool SoftShadows { get; init; }
    /// <summary>Samples for each pixel, so that edges are smooth.</summary>
    public int Samples { get; init; } = 1;
    public bool Bloom { get; init; }
    /// <summary>Lamps light large faces pixel by pixel. Without a graphics chip that halves the night's frames.</summary>
    public bool FineLamps { get; init; } = true;
    /// <summary>Cut-out pictures blend their pixels. Otherwise they are as hard as unsmoothed edges, and cheaper.</summary>
    public bool SmoothCutouts { get; init; } = true;
    /// <summary>How many lamps may light one large thing; 24 at most.</summary>
    public int Lamps { get; init; } = 12;

    /// <summary>For machines without a graphics chip.</summary>
    public static readonly Quality Low = new("Low")
    {
        Lines = 1080,
        Error = 1,
        Triangles = 72_000,
        ShadowSize = 1024,
        StillShadowSize = 2048,
        Lamps = 10,
        FineLamps = false,
        SmoothCutouts = false,
    };
    public static readonly Quality Medium = new("Medium") { Lines = 1440, SoftShadows = true, Samples = 2 };
    public static readonly Quality High = new("High") { Error = 0.5f, Triangles = 800_000, SoftShadows = true, Samples = 4, Bloom = true };
}
