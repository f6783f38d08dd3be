namespace Tollaven.Engine;

/// <summary>Facts about the player's computer.</summary>
public sealed record Machine
{
    /// <summary>True if nearly all of the computer's memory was in use at the last garbage collection.</summary>
    public static bool IsShortOfMemory =>
        GC.GetGCMemoryInfo() is var memory && memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;

    public int MemoryMB { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public int Processors { get; init; } = Environment.ProcessorCount;
    public bool Is64Bit { get; init; } = Environment.Is64BitProcess;
    public int ScreenPixels { get; init; }
    /// <summary>The name of the graphics chip, such as "NVIDIA GeForce RTX 3060/PCIe/SSE2". Empty without a window.</summary>
    public string Chip { get; init; } = "";
    /// <summary>The version: 46 for OpenGL 4.6.</summary>
    public int OpenGL { get; init; }
    /// <summary>The largest width and height of a texture, in pixels.</summary>
    public int LargestPicture { get; init; }
}
