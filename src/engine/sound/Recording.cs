using NVorbis;

namespace Tollaven.Engine;

/// <summary>
/// Something to be heard. Its length is known at once; the rest is read when it is first played. Of a long one, such as a
/// tune, only a few seconds around what is heard are in memory, so it can't be played from two places at once.
/// </summary>
public sealed class Recording
{
    public delegate void Remix(ReadOnlySpan<short> source, Span<short> result, int rate);

    const int LongSeconds = 60, KeptSeconds = 10, AheadSeconds = 6;

    readonly string path = "";
    readonly (Recording Source, Remix Remix)? origin;
    Task? reading;
    short[] samples = [];
    int ready; // frames, from the beginning
    VorbisReader? tape; // a long one's file stays open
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

    /// <summary>Made out of another one, on another thread, when it is first played.</summary>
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

    /// <summary>Over as soon as it begins; stands in for what is missing.</summary>
    public static Recording Silence { get; } = new();

    public string Name { get; }
    /// <summary>In seconds.</summary>
    public double Length => (double)Frames / Rate;

    public int Rate { get; }
    internal int Channels { get; }
    internal int Frames { get; }
    /// <summary>The channels in turn. Those of a long one go round: each frame overwrites the one that is so many before it.</summary>
    public ReadOnlySpan<short> Samples => samples;

    /// <summary>The frames that can be heard; there are more of them while the first already are.</summary>
    internal (int From, int To) Ready
    {
        get
        {
            var to = Volatile.Read(ref ready);
            return (IsLong ? to - (KeptSeconds - 1) * Rate : 0, to); // the oldest second is being overwritten
        }
    }

    bool IsLong => origin == null && Length > LongSeconds;

    /// <summary>Begins to read what is heard from this second on, unless that was done.</summary>
    public Task Prepare(double time = 0)
    {
        if (!IsLong)
            return reading ??= Frames == 0 ? Task.CompletedTask : origin is var (source, remix) ? Make(source, remix) : Begin(0, Frames);
        var at = (int)(time * Rate);
        var isAtHand = at >= Ready.From && Math.Min(at + AheadSeconds / 2 * Rate, Frames) <= Ready.To;
        return reading is { IsCompletedSuccessfully: false } || reading != null && isAtHand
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

    // Always in order: seeking in a file is not exact to the frame.
    void Read(int from, int to)
    {
        if (tape == null || from < Ready.From)
        {
            Volatile.Write(ref ready, 0);
            tape?.Dispose();
            tape = new(path);
        }
        if (samples.Length == 0)
            (samples, piece) = (new short[(IsLong ? KeptSeconds * Rate : Frames) * Channels], new float[Rate / 10 * Channels]);
        while (ready < to && Math.Min(tape.ReadSamples(piece, 0, piece.Length) / Channels, Frames - ready) is > 0 and var read)
        {
            for (var i = 0; i < read * Channels; i++)
                samples[(ready * Channels + i) % samples.Length] = (short)(Math.Clamp(piece[i], -1, 1) * short.MaxValue);
            Volatile.Write(ref ready, ready + read);
        }
        if (ready >= to && to < Frames)
            return;
        // A file may end a moment before it said it would.
        Volatile.Write(ref ready, Frames);
        tape.Dispose();
        tape = null;
    }
}
