using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Sounds that are set together. Muted, they run on unheard.</summary>
public sealed class Bus
{
    public bool Muted { get; set; }
    internal float Loudness => Muted ? 0 : 1;
}

/// <summary>Plays a sound where its node stands, unless it is heard everywhere. App.Audio.Play makes speakers without a node.</summary>
public sealed class Speaker(Recording sound) : Component
{
    internal Audio? playedBy;
    internal Vector3? place;
    /// <summary>Tells one playing from the next.</summary>
    internal int take;
    /// <summary>The frame it began in, which does not count for it.</summary>
    internal long began;

    public Recording Recording { get; set; } = sound;
    /// <summary>The bus of the effects, unless another is named.</summary>
    public Bus? Bus { get; set; }
    public float Volume { get; set; } = 1;
    /// <summary>2 is an octave higher, and twice as fast.</summary>
    public float Pitch { get; set; } = 1;
    public bool Loops { get; set; }
    /// <summary>Equally loud everywhere and on both sides, wherever its node stands.</summary>
    public bool IsEverywhere { get; init; }
    /// <summary>Up to here it is as loud as it gets ...</summary>
    public float Near { get; set; } = 2;
    /// <summary>... and from here on nothing is heard of it.</summary>
    public float Far { get; set; } = 25;

    /// <summary>The place in the sound, in seconds.</summary>
    public double Time
    {
        get => time;
        set
        {
            time = value;
            take++;
        }
    }
    internal double time;

    public bool IsPlaying => playedBy != null && (Loops || Time < Recording.Length);

    /// <summary>Plays the sound from its beginning.</summary>
    public void Play() => App.Audio.Start(this);
    public void Stop() => playedBy?.Stop(this);

    protected override void Disabled() => Stop();
}
