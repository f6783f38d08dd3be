namespace Tollaven.Engine;

/// <summary>Pixels, four bytes each (red first, opacity not multiplied in), from the top left.</summary>
public sealed class Picture(string name, int width, int height, byte[] pixels)
{
    public string Name => name;
    public int Width => width;
    public int Height => height;
    public byte[] Pixels => pixels;
    /// <summary>Rises when somebody painted on it.</summary>
    public int Version { get; private set; }

    public void Changed() => Version++;
}
