using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Water never sounds quite the same twice.</summary>
static class CarWashSounds
{
    static Chance Chance => Game.App.Random("spray");

    public static void PlayOnce(Sound sound, Vector3 place) => sound.Play(place, Chance.Between(0.96f, 1.04f));

    /// <summary>Runs while it is loud enough to be heard and its clock goes, from anywhere in the recording.</summary>
    public static void Loop(Speaker source, float volume, float pitch = 1)
    {
        (source.Volume, source.Pitch) = (volume, pitch);
        if (volume < 0.002f || source.Clock.Stands)
            source.Stop();
        else if (!source.IsPlaying)
        {
            source.Play();
            source.Time = Chance.Between(0, 0.9f) * source.Recording.Length;
        }
    }
}
