using NVorbis;

namespace Tollaven.Engine;

/// <summary>
/// A sound that can be played. Its length is known at once, and its samples are read when it is first played. If it is longer than
/// a minute, such as music, only its opening and a few seconds around the current position are kept in memory. So a long recording
/// can't be played at two positions at once.
/// </summary>
public sealed class Recording
{
    public delegate void Remix(ReadOnlySpan<short> source, Span<short> result, int rate);

    const int LongSeconds = 60, OpeningSeconds = 3, KeptSeconds = 10, AheadSeconds = 6;

    readonly string path = "";
    readonly (Recording Source, Remix Remix)? origin;
    Task? reading;
    short[] samples = [];
    int ready; // how many frames have been read, from the beginning
    int opening; // how many frames at the start of a long recording stay in memory: a loop plays them while the file is opened again
    VorbisReader? reader; // the file of a long recording stays open
    float[] piece = [];

    public Recording(string path)
    {
        this.path = path;
        Name = Path.GetFileNameWithoutExtension(path);
        using var file = new VorbisReader(path);
        Rate = file.SampleRate;
        Channels = file.Channels;
        Frames = (int)file.TotalSamples;
    }

    /// <summary>A recording that is made from another one. That happens on another thread, when it is first played.</summary>
    public Recording(Recording source, double length, Remix remix)
    {
        origin = (source, remix);
        Name = source.Name;
        Rate = source.Rate;
        Channels = source.Channels;
        Frames = (int)(length * source.Rate);
    }

    Recording()
    {
        Name = "";
        Rate = 1;
        Channels = 1;
    }

    /// <summary>An empty recording, which replaces missing ones.</summary>
    public static Recording Silence { get; } = new();

    public string Name { get; }
    /// <summary>In seconds.</summary>
    public double Length => (double)Frames / Rate;

    public int Rate { get; }
    internal int Channels { get; }
    internal int Frames { get; }
    /// <summary>Each frame has one sample per channel. Use Place to find a frame.</summary>
    public ReadOnlySpan<short> Samples => samples;

    /// <summary>
    /// The index of a frame's first sample in Samples. After the opening of a long recording, each frame overwrites the one from ten
    /// seconds before.
    /// </summary>
    public int Place(int frame)
    {
        var first = OpeningSeconds * Rate;
        return (IsLong && frame >= first ? first + (frame - first) % (KeptSeconds * Rate) : frame) * Channels;
    }

    /// <summary>The range of frames in memory that contains this one. Empty if this frame has not been read yet.</summary>
    internal (int From, int To) ReadyAround(int frame)
    {
        var kept = Volatile.Read(ref opening);
        var last = Ready; // read only once, because another thread changes it
        return frame < kept ? (0, kept) : frame >= last.From && frame < last.To ? last : default;
    }

    /// <summary>The range of frames that were read last.</summary>
    (int From, int To) Ready
    {
        get
        {
            var to = Volatile.Read(ref ready);
            return (IsLong ? to - (KeptSeconds - 1) * Rate : 0, to); // the oldest second is being overwritten
        }
    }

    bool IsLong => origin == null && Frames > LongSeconds * Rate;

    /// <summary>Begins to read the samples from this second on, unless they are already in memory.</summary>
    public Task Prepare(double time = 0)
    {
        if (!IsLong)
            return reading ??= Frames == 0 ? Task.CompletedTask : origin is var (source, remix) ? Make(source, remix) : Begin(0, Frames);
        var at = (int)(time * Rate);
        // When a loop has just started again, the device may still be playing its end. So keep that for another second.
        var isInMemory = at < Rate && opening > 0
            || at >= Ready.From && Math.Min(at + AheadSeconds / 2 * Rate, Frames) <= Ready.To;
        return reading is { IsCompletedSuccessfully: false } || reading != null && isInMemory
            ? reading
            : reading = Begin(at, Math.Min(at + AheadSeconds * Rate, Frames));
    }

    Task Make(Recording source, Remix remix) => source.Prepare().ContinueWith(_ =>
    {
        samples = new short[Frames * Channels];
        remix(source.Samples, samples, Rate);
        Volatile.Write(ref ready, Frames);
    }, TaskScheduler.Default);

    Task Begin(int from, int to) => Task.Run(() => Read(from, to));

    // Always reads in order, because seeking in a file is not exact to the frame.
    void Read(int from, int to)
    {
        if (reader == null || from < Ready.From)
        {
            Volatile.Write(ref ready, 0);
            reader?.Dispose();
            reader = new(path);
        }
        if (samples.Length == 0)
        {
            samples = new short[(IsLong ? (OpeningSeconds + KeptSeconds) * Rate : Frames) * Channels];
            piece = new float[Rate / 10 * Channels];
        }
        while (ready < to && Math.Min(reader.ReadSamples(piece, 0, piece.Length) / Channels, Frames - ready) is > 0 and var read)
        {
            for (var i = 0; i < read * Channels; i++)
                samples[Place(ready + i / Channels) + i % Channels] = (short)(Math.Clamp(piece[i], -1, 1) * short.MaxValue);
            Volatile.Write(ref ready, ready + read);
            if (IsLong && ready >= OpeningSeconds * Rate)
                Volatile.Write(ref opening, OpeningSeconds * Rate);
        }
        if (ready >= to && to < Frames)
            return;
        // A file may end slightly earlier than its header says.
        Volatile.Write(ref ready, Frames);
        reader.Dispose();
        reader = null;
    }
}
