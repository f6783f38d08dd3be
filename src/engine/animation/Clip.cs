using System.Numerics;

namespace Tollaven.Engine;

/// <summary>How one bone moves: its turns and places, at even steps of time. What is null stays at rest.</summary>
public sealed record Track(string Bone, Quaternion[]? Turns, Vector3[]? Places);

/// <summary>A recorded movement. It fits every figure whose bones have the same names.</summary>
public sealed class Clip(float length, Track[] tracks)
{
    readonly Dictionary<object, Track?[]> matched = new(ReferenceEqualityComparer.Instance);

    /// <summary>In seconds.</summary>
    public float Length => length;

    /// <summary>The pose at a moment, for the bones from one in the list up to another.</summary>
    internal void Pose(Skeleton skeleton, double time, Span<Joint> joints, int from, int to)
    {
        var passed = length <= 0 ? 0 : (float)(time / length);
        var wanted = matched.GetValueOrDefault(skeleton.Kind) ?? Match(skeleton);
        for (var i = from; i < to; i++)
        {
            joints[i] = skeleton.Bones[i].Rest;
            if (wanted[i] is not { } track)
                continue;
            if (track.Turns is { } turns)
            {
                var (at, next, share) = Between(turns.Length, passed);
                joints[i].Turn = Quaternion.Lerp(turns[at], turns[next], share);
            }
            if (track.Places is { } places)
            {
                var (at, next, share) = Between(places.Length, passed);
                joints[i].Place = Vector3.Lerp(places[at], places[next], share);
            }
        }
    }

    /// <summary>What it tells each bone, by their names.</summary>
    Track?[] Match(Skeleton skeleton) =>
        matched[skeleton.Kind] = [.. skeleton.Bones.Select(bone => tracks.FirstOrDefault(track => track.Bone == bone.Name))];

    static (int At, int Next, float Share) Between(int count, float passed)
    {
        var exact = Math.Clamp(passed, 0, 1) * (count - 1);
        var at = (int)exact;
        return (at, Math.Min(at + 1, count - 1), exact - at);
    }
}
