using NVorbis;

namespace Tollaven.Engine;

/// <summary>Something to be heard.</summary>
public sealed class Sound
{
    public Sound(string path)
    {
        Name = Path.GetFileNameWithoutExtension(path);
        using var file = new VorbisReader(path);
        Length = file.TotalTime.TotalSeconds;
    }

    public string Name { get; }
    /// <summary>In seconds.</summary>
    public double Length { get; }
}
