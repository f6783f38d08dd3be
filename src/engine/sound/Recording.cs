using NVorbis;

namespace Tollaven.Engine;

/// <summary>Something to be heard. Its length is known at once; the rest is read when it is first played.</summary>
public sealed class Recording
{
    readonly string path;
    short[] samples = [];
    int ready, wanted;

    public Recording(string path)
    {
        this.path = path;
        Name = Path.GetFileNameWithoutExtension(path);
        using var file = new VorbisReader(path);
        (Rate, Channels, Frames) = (file.SampleRate, file.Channels, (int)file.TotalSamples);
    }

    Recording() => (path, Name, Rate, Channels) = ("", "", 1, 1);

    /// <summary>Over as soon as it begins; stands in for what is missing.</summary>
    public static Recording Silence { get; } = new();

    public string Name { get; }
    /// <summary>In seconds.</summary>
    public double Length => (double)Frames / Rate;

    internal int Rate { get; }
    internal int Channels { get; }
    internal int Frames { get; }
    /// <summary>As far as it is read; it grows while the beginning is already heard.</summary>
    internal ReadOnlySpan<short> Samples
    {
        get
        {
            var count = Volatile.Read(ref ready);
            return samples.AsSpan(0, count);
        }
    }

    internal void Prepare()
    {
        if (Frames > 0 && Interlocked.Exchange(ref wanted, 1) == 0)
            Task.Run(Read);
    }

    void Read()
    {
        using var file = new VorbisReader(path);
        samples = new short[Frames * Channels];
        var piece = new float[Rate * Channels];
        while (ready < samples.Length)
        {
            var read = Math.Min(file.ReadSamples(piece, 0, piece.Length), samples.Length - ready);
            if (read == 0)
                break;
            for (var i = 0; i < read; i++)
                samples[ready + i] = (short)(Math.Clamp(piece[i], -1, 1) * short.MaxValue);
            Volatile.Write(ref ready, ready + read);
        }
    }
}
