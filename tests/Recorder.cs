using Tollaven.Play;

namespace Tollaven.Tests;

/// <summary>Records what the player hears from now on, as a sound device would play it.</summary>
sealed class Recorder
{
    const int Rate = 44100;

    readonly List<float> samples = [];

    public Recorder(Visitor player)
    {
        var frame = new float[Rate / player.Visit.Frames * 2];
        player.Stepped = () =>
        {
            player.App.Audio.Record(frame);
            samples.AddRange(frame);
        };
    }

    /// <summary>The samples of the left and the right channel, alternating.</summary>
    public IReadOnlyList<float> Samples => samples;

    /// <summary>Decibels of the loudest tenth of a second.</summary>
    public double Loudest =>
        samples.Chunk(Rate / 10 * 2).Max(piece => 10 * Math.Log10(piece.Average(sample => sample * sample) + 1e-12));

    public void Clear() => samples.Clear();
}
