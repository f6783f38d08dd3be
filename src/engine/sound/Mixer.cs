using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tollaven.Engine;

/// <summary>What the mixer needs to know about a speaker: its sound, the time in it, and its volume on each side.</summary>
readonly record struct Voice(Speaker Speaker, int Take, Recording Recording, double Time, float Pitch, bool Loops, float Left, float Right)
{
    public float Loudness => MathF.Max(Left, Right);
}

/// <summary>Mixes all voices, on the sound device's own thread. The game passes a new list of voices in every frame.</summary>
sealed unsafe class Mixer : IDisposable
{
    public const int Voices = 32;
    const int Rate = 44100; // samples per second, as in all our sound files
    const double Drift = 0.15; // seconds; if a sound is further off the game's clock, it jumps to the clock's time
    const double Late = 0.1; // seconds; a new sound that the device gets later than this doesn't start at its beginning

    struct Track
    {
        public Voice Voice;
        public double At; // in frames of the sound
        public float Left, Right;
        public bool Wanted;
    }

    readonly Lock gate = new();
    readonly Voice[] next = new Voice[Voices];
    int count;

    // only used by the device's thread
    readonly Voice[] voices = new Voice[Voices];
    readonly Track[] tracks = new Track[Voices * 2]; // more than voices, because sounds that fade out still need a track
    float[] mix = new float[4096];

    readonly GCHandle self;
    SDL_AudioStream* stream;
    bool usesDevices;
    int requests, requestsBefore;

    /// <summary>A mixer without a sound device. Its owner calls Mix to get the samples.</summary>
    public Mixer() => self = GCHandle.Alloc(this);

    /// <summary>Opens the computer's sound device. Null if there is none.</summary>
    public static Mixer? Open()
    {
        var mixer = new Mixer { usesDevices = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) };
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Rate };
        if (mixer.usesDevices)
            mixer.stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(mixer.self));
        if (mixer.stream == null)
        {
            mixer.Dispose();
            return null;
        }
        SDL_ResumeAudioStreamDevice(mixer.stream);
        return mixer;
    }

    /// <summary>
    /// False if the device has not asked for samples since the last call, for example because the sound server has restarted.
    /// So there must be some seconds between two calls.
    /// </summary>
    public bool HasDevice()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        var goesOn = Volatile.Read(ref requests) != requestsBefore;
        requestsBefore = requests;
        return goesOn && devices is { Count: > 0 };
    }

    public void Play(ReadOnlySpan<Voice> heard)
    {
        lock (gate)
        {
            heard.CopyTo(next);
            count = heard.Length;
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(nint user, SDL_AudioStream* stream, int wanted, int total)
    {
        var mixer = (Mixer)GCHandle.FromIntPtr(user).Target!;
        Interlocked.Increment(ref mixer.requests);
        var length = wanted / sizeof(float);
        if (mixer.mix.Length < length)
            mixer.mix = new float[length];
        var mix = mixer.mix.AsSpan(0, length);
        mixer.Mix(mix);
        fixed (float* samples = mix)
            SDL_PutAudioStreamData(stream, (nint)samples, wanted);
    }

    /// <summary>Writes the next samples of what is heard, left and right in turn.</summary>
    internal void Mix(Span<float> mix)
    {
        int heard;
        lock (gate)
        {
            next.AsSpan(0, count).CopyTo(voices);
            heard = count;
        }
        foreach (ref var track in tracks.AsSpan())
            track.Wanted = false;
        foreach (ref var voice in voices.AsSpan(0, heard))
            Follow(voice);

        mix.Clear();
        foreach (ref var track in tracks.AsSpan())
        {
            if (track.Voice.Recording != null)
                Add(ref track, mix);
        }
        // Compress samples that are too loud instead of cutting them off.
        foreach (ref var sample in mix)
        {
            sample /= short.MaxValue;
            var loud = MathF.Abs(sample);
            if (loud > 0.8f)
                sample = MathF.CopySign(0.8f + 0.2f * MathF.Tanh((loud - 0.8f) / 0.2f), sample);
        }
    }

    void Follow(in Voice voice)
    {
        var free = -1;
        for (var i = 0; i < tracks.Length; i++)
        {
            ref var track = ref tracks[i];
            if (track.Voice.Recording == null)
                free = i;
            else if (track.Voice.Speaker == voice.Speaker && track.Voice.Take == voice.Take)
            {
                // While the game hangs, its clock stays the same. Jumping back to that time again and again would sound like stuttering.
                var hasAdvanced = track.Voice.Time != voice.Time;
                (track.Voice, track.Wanted) = (voice, true);
                var off = Math.Abs(track.At / voice.Recording.Rate - voice.Time);
                if (hasAdvanced && off > Drift && (!voice.Loops || off < voice.Recording.Length - Drift))
                    track.At = voice.Time * voice.Recording.Rate;
                return;
            }
        }
        if (free < 0)
            return;
        // The game may have run several frames since the device last asked for samples, so a new sound can already be a little late.
        var begins = voice.Time == 0 || voice.Time < Late && !voice.Loops;
        tracks[free] = new() { Voice = voice, At = begins ? 0 : voice.Time * voice.Recording.Rate, Wanted = true };
        // The beginning of a sound has its full volume at once. Anything else fades in, because it would start with a click.
        if (begins)
            (tracks[free].Left, tracks[free].Right) = (voice.Left, voice.Right);
    }

    static void Add(ref Track track, Span<float> mix)
    {
        var sound = track.Voice.Recording;
        var (first, end) = (0, 0);
        var samples = ReadOnlySpan<short>.Empty;
        var (left, right) = track.Wanted ? (track.Voice.Left, track.Voice.Right) : (0, 0);
        var (leftStep, rightStep) = ((left - track.Left) / (mix.Length / 2), (right - track.Right) / (mix.Length / 2));
        var step = (double)sound.Rate / Rate * track.Voice.Pitch;
        var stereo = sound.Channels - 1;
        var silent = track.Left == 0 && track.Right == 0 && left == 0 && right == 0;
        for (var i = 0; i < mix.Length && !silent; i += 2)
        {
            if (track.At >= sound.Frames)
            {
                if (!track.Voice.Loops)
                    break;
                track.At -= sound.Frames;
            }
            var at = (int)track.At;
            if (at < first || at >= end)
            {
                (first, end) = sound.ReadyAround(at);
                if (end == 0)
                    break; // not read yet: the sound waits here
                samples = sound.Samples;
            }
            var share = (float)(track.At - at);
            var now = sound.Place(at);
            // The last sample of a loop is blended with its first.
            var then = at + 1 < end ? sound.Place(at + 1) : track.Voice.Loops && at + 1 == sound.Frames ? 0 : now;
            mix[i] += (samples[now] + (samples[then] - samples[now]) * share) * track.Left;
            now += stereo;
            then += stereo;
            mix[i + 1] += (samples[now] + (samples[then] - samples[now]) * share) * track.Right;
            track.Left += leftStep;
            track.Right += rightStep;
            track.At += step;
        }
        (track.Left, track.Right) = (left, right);
        if (!track.Wanted)
            track = default;
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(stream); // waits until the device's thread has finished
        stream = null;
        self.Free();
        // SDL only looks for another sound server after this.
        if (usesDevices)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
