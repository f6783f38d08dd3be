using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A group of sounds that are muted together. Muted sounds keep playing silently.</summary>
public sealed class Bus
{
    public bool Muted { get; set; }
    internal float Loudness => Muted ? 0 : 1;
}

/// <summary>Plays a sound at the place of its node. App.Audio.Play makes speakers without a node.</summary>
public sealed class Speaker(Recording sound) : Component
{
    internal Audio? playedBy;
    internal Vector3? place;
    /// <summary>Changes when the sound starts again or its time is set, so that the mixer can tell.</summary>
    internal int take;
    /// <summary>The frame in which the sound started. The length of that frame doesn't advance it.</summary>
    internal long began;

    public Recording Recording { get; set; } = sound;
    /// <summary>Null for App.Audio.Effects.</summary>
    public Bus? Bus { get; set; }
    public float Volume { get; set; } = 1;
    /// <summary>At 2, the sound is an octave higher and twice as fast.</summary>
    public float Pitch { get; set; } = 1;
    public bool Loops { get; set; }
    /// <summary>If true, the sound is equally loud everywhere and on both sides, wherever its node is.</summary>
    public bool IsEverywhere { get; init; }
    /// <summary>Metres. The sound has its full volume up to this distance.</summary>
    public float Near { get; set; } = 2;
    /// <summary>Metres. From this distance on, the sound can't be heard.</summary>
    public float Far { get; set; } = 25;

    /// <summary>The current position in the sound, in seconds.</summary>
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

    /// <summary>Starts the sound from its beginning.</summary>
    public void Play() => App.Audio.Start(this);
    public void Stop() => playedBy?.Stop(this);

    protected override void Disabled() => Stop();
}
