using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A file in assets/sounds and its volume. If it plays at a place, its volume falls between the distances Near and Far, in metres.
/// </summary>
public sealed record Sound(string Clip, float Volume = 1, float Near = 2, float Far = 25)
{
    /// <summary>Plays the sound. Without a place, it is equally loud everywhere.</summary>
    public Speaker Play(Vector3? at = null, float pitch = 1)
    {
        var speaker = Game.App.Audio.Play(Clip, Volume, pitch, at);
        (speaker.Near, speaker.Far) = (Near, Far);
        return speaker;
    }

    /// <summary>
    /// Makes a looping speaker, to be added to the node that the sound comes from. Once started, it plays until it is stopped.
    /// </summary>
    public Speaker MakeLoop() => new(Game.App.Assets.Recording(Clip)) { Loops = true, Volume = Volume, Near = Near, Far = Far };
}
