using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Plays the music, and effects that are equally loud everywhere. Other code changes a sound setting by writing it to the store.
/// </summary>
public sealed class SoundManager(Speaker effectsSource, Speaker musicSource) : Singleton<SoundManager>
{
    public const string EffectsKey = "isSoundEffectsOpen";
    public const string MusicKey = "isMusicOpen";

    const float FadeTime = 1.5f;
    const float Ducked = 0.38f, DuckTime = 0.16f;

    /// <summary>The tune that should play. If it changes, the old tune fades out before the new one fades in.</summary>
    public Sound music = Sounds.backgroundMusics[0];
    /// <summary>
    /// Where each tune was interrupted, in seconds. A tune is longer than its part of the day, so it continues there the next day.
    /// </summary>
    readonly Dictionary<Sound, double> leftAt = [];
    readonly Holds silence = new(), ducks = new();
    Sound? playing;
    float loudness, duck = 1;

    public static Node Make(App app)
    {
        var manager = new Node(nameof(SoundManager));
        var effects = manager.Add(new Speaker(app.Assets.Recording(Sounds.uiClick.Clip)) { IsEverywhere = true });
        var music = manager.Add(new Speaker(app.Assets.Recording(Sounds.backgroundMusics[0].Clip))
        {
            Bus = app.Audio.Music,
            IsEverywhere = true,
            Loops = true,
        });
        manager.Add(new SoundManager(effects, music));
        return manager;
    }

    protected override void Update()
    {
        // Mutes the whole bus, so that the setting also works for looping sounds such as a pump's hum.
        App.Audio.Effects.Muted = !App.Store.Get(EffectsKey, true);
        if (App.Store.Get(MusicKey, true) && !silence.Any)
            PlayMusic();
        else if (playing != null)
        {
            musicSource.Stop();
            leftAt.Clear();
            playing = null; // so that the tune starts from the beginning next time
        }
    }

    /// <summary>Silences the music until the hold ends. Then the tune starts from the beginning.</summary>
    public Hold HoldMusic() => silence.Take();

    /// <summary>Lowers the music while somebody speaks.</summary>
    public Hold DuckMusic() => ducks.Take();

    /// <summary>Plays a jingle and lowers the music until it ends, so that two tunes are never equally loud.</summary>
    public void PlayJingle(Sound jingle) => Run(PlayAlone(jingle));

    IEnumerator<Wait> PlayAlone(Sound jingle)
    {
        using var _ = App.Audio.Effects.Muted ? null : DuckMusic();
        var speaker = jingle.Play();
        yield return Wait.Until(() => !speaker.IsPlaying);
    }

    void PlayMusic()
    {
        var change = App.Real.Delta / FadeTime;
        if (playing != music && playing != null && loudness > 0)
        {
            loudness = Math.Max(loudness - change, 0);
            leftAt[playing] = musicSource.Time;
        }
        else
        {
            if (playing != music || !musicSource.IsPlaying)
            {
                loudness = playing == music ? 1 : 0;
                playing = music;
                Play(musicSource, music);
                if (leftAt.Remove(music, out var time) && loudness == 0)
                    musicSource.Time = time;
            }
            loudness = Math.Min(loudness + change, 1);
        }
        duck = Geometry.Towards(duck, ducks.Any ? Ducked : 1, (1 - Ducked) * App.Real.Delta / DuckTime);
        musicSource.Volume = playing.Volume * loudness * duck;
    }

    /// <summary>Plays an effect and cuts off the previous one, so that quick clicks don't add up to noise.</summary>
    public static void PlayEffect(Sound sound) => Active?.PlayOnce(sound);

    void PlayOnce(Sound sound) => Play(effectsSource, sound);

    void Play(Speaker speaker, Sound sound)
    {
        speaker.Recording = App.Assets.Recording(sound.Clip);
        speaker.Volume = sound.Volume;
        speaker.Play();
    }

    public static void PlayMarketEntranceBell(Vector3 doorPosition) => Sounds.marketEntranceBell.Play(doorPosition);
    public static void PlayPaymentChime(Vector3 position) => Sounds.paymentChime.Play(position);
}
