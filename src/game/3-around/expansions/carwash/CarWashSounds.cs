using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Plays the sounds of the car wash with small variations, because water never sounds quite the same twice.</summary>
static class CarWashSounds
{
    static Chance Chance => Game.App.Random("spray");

    public static void PlayOnce(Sound sound, Vector3 place) => sound.Play(place, Chance.Between(0.96f, 1.04f));

    /// <summary>
    /// Sets the volume and pitch of a loop. It plays as long as it is audible and its clock runs. Each time it starts at a random point of
    /// the recording.
    /// </summary>
    public static void Loop(Speaker source, float volume, float pitch = 1)
    {
        (source.Volume, source.Pitch) = (volume, pitch);
        if (volume < 0.002f || source.Clock.IsPaused)
            source.Stop();
        else if (!source.IsPlaying)
        {
            source.Play();
            source.Time = Chance.Between(0, 0.9f) * source.Recording.Length;
        }
    }
}
