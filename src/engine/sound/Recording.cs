using NVorbis;

namespace Tollaven.Engine;

/// <summary>Something to be heard. Its length is known at once; the rest is read when it is first played.</summary>
public sealed class Recording
{
    public delegate void Remix(ReadOnlySpan<short> source, Span<short> result, int rate);

    readonly string path = "";
    readonly (Recording Source, Remix Remix)? origin;
    Task? reading;
    short[] samples = [];
    int ready;

    public Recording(string path)
    {
        this.path = path;
        Name = Path.GetFileNameWithoutExtension(path);
        using var file = new VorbisReader(path);
        (Rate, Channels, Frames) = (file.SampleRate, file.Channels, (int)file.TotalSamples);
    }

    /// <summary>Made out of another one, on another thread, when it is first played.</summary>
    public Recording(Recording source, double length, Remix remix) =>
        (origin, Name, Rate, Channels, Frames) = ((source, remix), source.Name, source.Rate, source.Channels, (int)(length * source.Rate));

    Recording() => (Name, Rate, Channels) = ("", 1, 1);

    /// <summary>Over as soon as it begins; stands in for what is missing.</summary>
    public static Recording Silence { get; } = new();

    public string Name { get; }
    /// <summary>In seconds.</summary>
    public double Length => (double)Frames / Rate;

    public int Rate { get; }
    internal int Channels { get; }
    internal int Frames { get; }
    /// <summary>As far as it is read; it grows while the beginning is already heard.</summary>
    public ReadOnlySpan<short> Samples
    {
        get
        {
            var count = Volatile.Read(ref ready);
            return samples.AsSpan(0, count);
        }
    }

    /// <summary>Begins to read it, unless that was done.</summary>
    public Task Prepare() => reading ??=
        Frames == 0 ? Task.CompletedTask
        : origin is var (source, remix) ? Make(source, remix)
        : Task.Run(Read);

    Task Make(Recording source, Remix remix) => source.Prepare().ContinueWith(_ =>
    {
        samples = new short[Frames * Channels];
        remix(source.Samples, samples, Rate);
        Volatile.Write(ref ready, samples.Length);
    }, TaskScheduler.Default);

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
