using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Plays all sounds. Without a sound device they are silent, but last just as long.</summary>
public sealed class Audio(App app) : IDisposable
{
    static readonly TimeSpan checkEvery = TimeSpan.FromSeconds(10);
    static readonly TimeSpan searchEvery = TimeSpan.FromSeconds(30); // rarely, because looking for a device can take longer than a frame
    const double Tail = 0.1; // seconds a sound stays after its end: the device is a little late and would cut it off

    readonly List<Speaker> playing = [];
    readonly Voice[] voices = new Voice[Mixer.Voices];
    Mixer? mixer;
    TimeSpan? nextCheck; // null without a window

    public Bus Music { get; } = new();
    public Bus Effects { get; } = new();
    public Bus Speech { get; } = new();
    public IReadOnlyList<Speaker> Playing => playing;

    /// <summary>Plays a sound from the assets.</summary>
    /// <param name="at">A place in the world. If null, the sound is equally loud everywhere.</param>
    public Speaker Play(string name, float volume = 1, float pitch = 1, Vector3? at = null, bool loops = false) =>
        Start(new Speaker(Find(name)) { Volume = volume, Pitch = pitch, place = at, Loops = loops });

    /// <summary>Plays a recording equally loud everywhere.</summary>
    public Speaker Play(Recording recording, float volume, Bus bus) => Start(new Speaker(recording) { Volume = volume, Bus = bus });

    // A missing sound must not stop the caller. Otherwise a payment could fail because of its chime.
    Recording Find(string name)
    {
        try
        {
            return app.Assets.Recording(name);
        }
        catch (FileNotFoundException problem)
        {
            app.Log.Error(problem.Message);
            return Recording.Silence;
        }
    }

    /// <summary>Starts to play on the computer's sound device. If there is none, <see cref="Listen"/> keeps looking for one.</summary>
    internal void OpenDevice()
    {
        var hadDevice = mixer != null || nextCheck == null;
        mixer?.Dispose();
        mixer = Mixer.Open();
        nextCheck = app.Elapsed + (mixer == null ? searchEvery : checkEvery);
        if (mixer == null && hadDevice)
            app.Log.Warning("No sound device: the game is silent until there is one.");
    }

    /// <summary>
    /// Writes the next samples of what is heard into <paramref name="piece"/>, left and right in turn. For recording without a sound
    /// device. It waits until the files are read, so that nothing is missing, however fast the game runs.
    /// </summary>
    public void Record(Span<float> piece)
    {
        mixer ??= new Mixer();
        foreach (var speaker in playing)
            speaker.Recording.Prepare(speaker.Time).Wait();
        mixer.Mix(piece);
    }

    internal Speaker Start(Speaker speaker)
    {
        if (speaker.playedBy == null)
            playing.Add(speaker);
        speaker.playedBy = this;
        (speaker.Time, speaker.began) = (0, app.Frame);
        return speaker;
    }

    internal void Stop(Speaker speaker)
    {
        playing.Remove(speaker);
        speaker.playedBy = null;
    }

    /// <summary>Advances all sounds and passes them to the mixer, as they are heard at this place.</summary>
    internal void Listen(Vector3 ear, Quaternion turn)
    {
        if (app.Elapsed > nextCheck)
        {
            nextCheck = app.Elapsed + checkEvery;
            if (mixer is not { } device || !device.HasDevice())
                OpenDevice();
        }
        var count = 0;
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            var speaker = playing[i];
            var node = speaker.Node;
            // A paused clock pauses the sound. A faster clock doesn't play it faster, because that would also raise its pitch.
            var isPaused = node != null && node.Clock.Delta == 0;
            if (!isPaused && speaker.began != app.Frame)
                speaker.time += app.Real.Delta * speaker.Pitch;
            var length = speaker.Recording.Length;
            if (speaker.Loops && length > 0)
                speaker.time %= length;
            else if (speaker.time > length + Tail)
            {
                Stop(speaker);
                continue;
            }
            if (mixer == null || isPaused)
                continue;

            var loudness = speaker.Volume * (speaker.Bus ?? Effects).Loudness;
            var side = 0f;
            if (!speaker.IsEverywhere && (node?.WorldPosition ?? speaker.place) is { } place)
            {
                var distance = Vector3.Distance(ear, place);
                loudness *= Math.Clamp((speaker.Far - distance) / MathF.Max(speaker.Far - speaker.Near, 0.01f), 0, 1);
                // Near sounds are heard on both sides, whichever way the player looks.
                side = Vector3.Dot(turn.Right(), place - ear) / MathF.Max(distance, speaker.Near);
            }
            speaker.Recording.Prepare(speaker.time);
            Add(new(speaker, speaker.take, speaker.Recording, speaker.time, speaker.Pitch, speaker.Loops,
                loudness * MathF.Min(1, 1 - side * 0.7f), loudness * MathF.Min(1, 1 + side * 0.7f)), ref count);
        }
        mixer?.Play(voices.AsSpan(0, count));
    }

    /// <summary>Adds a voice. If all are taken, it replaces the faintest one.</summary>
    void Add(Voice voice, ref int count)
    {
        if (count < voices.Length)
        {
            voices[count++] = voice;
            return;
        }
        var faintest = 0;
        for (var i = 1; i < count; i++)
        {
            if (voices[i].Loudness < voices[faintest].Loudness)
                faintest = i;
        }
        if (voices[faintest].Loudness < voice.Loudness)
            voices[faintest] = voice;
    }

    public void Dispose() => mixer?.Dispose();
}
