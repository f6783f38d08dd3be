namespace Tollaven.Engine;

/// <summary>What a computer can tell of itself.</summary>
public sealed record Machine
{
    /// <summary>Nearly all of its memory was taken when this program last tidied its own.</summary>
    public static bool IsShortOfMemory =>
        GC.GetGCMemoryInfo() is var memory && memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;

    public int MemoryMB { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public int Processors { get; init; } = Environment.ProcessorCount;
    public bool Is64Bit { get; init; } = Environment.Is64BitProcess;
    public int ScreenPixels { get; init; }
    /// <summary>The name of what draws, such as "NVIDIA GeForce RTX 3060/PCIe/SSE2"; empty where nothing does.</summary>
    public string Chip { get; init; } = "";
    /// <summary>46 for OpenGL 4.6.</summary>
    public int OpenGL { get; init; }
    /// <summary>The side of the largest picture that the chip takes.</summary>
    public int LargestPicture { get; init; }
}
