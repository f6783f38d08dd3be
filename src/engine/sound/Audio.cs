using System.Numerics;

namespace Tollaven.Engine;

/// <summary>All that is heard. Without a device everything lasts just as long.</summary>
public sealed class Audio(App app) : IDisposable
{
    static readonly TimeSpan checkEvery = TimeSpan.FromSeconds(10);
    static readonly TimeSpan searchEvery = TimeSpan.FromSeconds(30); // looking for a first device can take longer than a frame
    const double Tail = 0.1; // the device is a little behind the clock: nothing may lose its end

    readonly List<Speaker> playing = [];
    readonly Voice[] voices = new Voice[Mixer.Voices];
    Mixer? mixer;
    TimeSpan? nextCheck; // null without a window

    public Bus Music { get; } = new();
    public Bus Effects { get; } = new();
    public Bus Speech { get; } = new();
    public IReadOnlyList<Speaker> Playing => playing;

    /// <summary>Plays a sound the same everywhere, or at a place in the world.</summary>
    public Speaker Play(string name, float volume = 1, float pitch = 1, Vector3? at = null, bool loops = false) =>
        Start(new Speaker(Find(name)) { Volume = volume, Pitch = pitch, place = at, Loops = loops });

    /// <summary>Plays a sound that is no file, the same everywhere.</summary>
    public Speaker Play(Recording recording, float volume, Bus bus) => Start(new Speaker(recording) { Volume = volume, Bus = bus });

    // Nobody's payment may fail because its chime is missing.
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

    /// <summary>Plays on the machine's speakers from now on, or as soon as there are any.</summary>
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
    /// Takes the place of a sound device, where there is none: fills the next piece of what is heard, left and right in turn.
    /// Waits until the files are read, so nothing is missing, however fast the game runs.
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

    /// <summary>Moves all sounds on and tells the mixer what is heard from here.</summary>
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
            // A clock that stands still holds the sound; one that runs faster does not make it squeak.
            var stands = node != null && node.Clock.Delta == 0;
            if (!stands && speaker.began != app.Frame)
                speaker.time += app.Real.Delta * speaker.Pitch;
            var length = speaker.Recording.Length;
            if (speaker.Loops && length > 0)
                speaker.time %= length;
            else if (speaker.time > length + Tail)
            {
                Stop(speaker);
                continue;
            }
            if (mixer == null || stands)
                continue;

            var loudness = speaker.Volume * (speaker.Bus ?? Effects).Loudness;
            var side = 0f;
            if (!speaker.IsEverywhere && (node?.WorldPosition ?? speaker.place) is { } place)
            {
                var distance = Vector3.Distance(ear, place);
                loudness *= Math.Clamp((speaker.Far - distance) / MathF.Max(speaker.Far - speaker.Near, 0.01f), 0, 1);
                // Close by it is heard on both sides, however the head is turned.
                side = Vector3.Dot(turn.Right(), place - ear) / MathF.Max(distance, speaker.Near);
            }
            speaker.Recording.Prepare(speaker.time);
            Add(new(speaker, speaker.take, speaker.Recording, speaker.time, speaker.Pitch, speaker.Loops,
                loudness * MathF.Min(1, 1 - side * 0.7f), loudness * MathF.Min(1, 1 + side * 0.7f)), ref count);
        }
        mixer?.Play(voices.AsSpan(0, count));
    }

    /// <summary>When all voices are taken, the faintest gives way.</summary>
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
