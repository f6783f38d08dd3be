using System.Numerics;

namespace Tollaven.Engine;

/// <summary>How one bone moves: its turns and places, at even steps of time. What is null stays at rest.</summary>
public sealed record Track(string Bone, Quaternion[]? Turns, Vector3[]? Places);

/// <summary>A recorded movement. It fits every figure whose bones have the same names.</summary>
public sealed class Clip(string name, float length, Track[] tracks)
{
    public string Name => name;
    /// <summary>In seconds.</summary>
    public float Length => length;
    public Track[] Tracks => tracks;
}
