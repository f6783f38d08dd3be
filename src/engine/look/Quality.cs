namespace Tollaven.Engine;

/// <summary>Graphics settings for slower and faster computers.</summary>
public sealed record Quality(string Name)
{
    /// <summary>In a window that is more pixels high than this, the world is drawn at a lower resolution and enlarged.</summary>
    public int Lines { get; init; } = int.MaxValue;
    /// <summary>Pixels by which the shape of a thing may differ on the screen, to save triangles.</summary>
    public float Error { get; init; } = 0.7f;
    /// <summary>If more triangles are in view, shapes may differ by more.</summary>
    public int Triangles { get; init; } = 300_000;
    /// <summary>Width and height of the shadow map, in pixels.</summary>
    public int ShadowSize { get; init; } = 4096;
    public bool SoftShadows { get; init; }
    /// <summary>Samples per pixel. More of them make edges smoother.</summary>
    public int Samples { get; init; } = 1;
    public bool Bloom { get; init; }
    /// <summary>Lamps light large faces pixel by pixel. Without a graphics chip, that would halve the frame rate at night.</summary>
    public bool FineLamps { get; init; } = true;
    /// <summary>Cut-out pictures are filtered smoothly. Without this, they have hard pixels, which is cheaper.</summary>
    public bool SmoothCutouts { get; init; } = true;
    /// <summary>How many lamps can light one large or special surface. It must not exceed 24, the limit for all other things.</summary>
    public int Lamps { get; init; } = 12;

    /// <summary>For computers without a graphics chip.</summary>
    public static readonly Quality Low = new("Low")
    {
        Lines = 1080,
        Error = 1,
        Triangles = 72_000,
        ShadowSize = 2048,
        Lamps = 10,
        FineLamps = false,
        SmoothCutouts = false,
    };
    public static readonly Quality Medium = new("Medium") { Lines = 1440, SoftShadows = true, Samples = 2 };
    public static readonly Quality High = new("High") { Error = 0.5f, Triangles = 800_000, SoftShadows = true, Samples = 4, Bloom = true };
}
