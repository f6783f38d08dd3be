using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tollaven.Engine;

/// <summary>What one speaker sends to the ears now.</summary>
readonly record struct Voice(Speaker Speaker, int Take, Recording Recording, double Time, float Pitch, bool Loops, float Left, float Right)
{
    public float Loudness => MathF.Max(Left, Right);
}

/// <summary>Adds up all voices on the sound device's own thread. The game hands it a new list every frame.</summary>
sealed unsafe class Mixer : IDisposable
{
    public const int Voices = 32;
    const int Rate = 44100; // of all our sounds
    const double Drift = 0.15; // seconds the device may be off the game's clock before it jumps
    const double Late = 0.1; // a new sound still starts at its beginning if the device asks so many seconds after the game began it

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

    // only the device's thread touches these
    readonly Voice[] voices = new Voice[Voices];
    readonly Track[] tracks = new Track[Voices * 2]; // those that fade out still need a place
    float[] mix = new float[4096];

    readonly GCHandle self;
    SDL_AudioStream* stream;
    bool usesDevices;
    int asked, askedBefore;

    /// <summary>A mixer without a device. Its owner calls Mix to get the sound.</summary>
    public Mixer() => self = GCHandle.Alloc(this);

    /// <summary>Null when the machine has nothing to play on.</summary>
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
    /// False once the device is gone for good, as when the sound server has restarted. Compares with the call before, some seconds ago.
    /// </summary>
    public bool HasDevice()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        var goesOn = Volatile.Read(ref asked) != askedBefore;
        askedBefore = asked;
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
        Interlocked.Increment(ref mixer.asked);
        var length = wanted / sizeof(float);
        if (mixer.mix.Length < length)
            mixer.mix = new float[length];
        var mix = mixer.mix.AsSpan(0, length);
        mixer.Mix(mix);
        fixed (float* samples = mix)
            SDL_PutAudioStreamData(stream, (nint)samples, wanted);
    }

    /// <summary>Fills the next piece of what is heard: left and right in turn.</summary>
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
        // Many loud things at once are pressed together, not cut off.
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
                // While the game hangs, its clock tells nothing new: going back to it again and again would stammer.
                var isNews = track.Voice.Time != voice.Time;
                (track.Voice, track.Wanted) = (voice, true);
                var off = Math.Abs(track.At / voice.Recording.Rate - voice.Time);
                if (isNews && off > Drift && (!voice.Loops || off < voice.Recording.Length - Drift))
                    track.At = voice.Time * voice.Recording.Rate;
                return;
            }
        }
        if (free < 0)
            return;
        // The game may have drawn several frames since the device asked last.
        var begins = voice.Time == 0 || voice.Time < Late && !voice.Loops;
        tracks[free] = new() { Voice = voice, At = begins ? 0 : voice.Time * voice.Recording.Rate, Wanted = true };
        // A beginning is struck at once; what goes on from the middle would crack.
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
                    break; // not read yet: it waits
                samples = sound.Samples;
            }
            var share = (float)(track.At - at);
            var now = sound.Place(at);
            // A loop runs from its last sample into its first.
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
        SDL_DestroyAudioStream(stream); // waits for the thread to leave
        stream = null;
        self.Free();
        // The next mixer may find another sound server.
        if (usesDevices)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
