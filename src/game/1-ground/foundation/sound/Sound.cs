using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A file of the sounds folder, and how loud it is heard. From a place, it fades between so near and so far.</summary>
public sealed record Sound(string Clip, float Volume = 1, float Near = 2, float Far = 25)
{
    /// <summary>Plays it over whatever else is heard. Without a place it sounds everywhere alike.</summary>
    public Speaker Play(Vector3? at = null, float pitch = 1)
    {
        var speaker = Game.App.Audio.Play(Clip, Volume, pitch, at);
        (speaker.Near, speaker.Far) = (Near, Far);
        return speaker;
    }

    /// <summary>A speaker for the node that the sound comes from. Once it is played, it goes on until it is stopped.</summary>
    public Speaker MakeLoop() => new(Game.App.Assets.Recording(Clip)) { Loops = true, Volume = Volume, Near = Near, Far = Far };
}
