using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The movement of one bone: its rotations and positions at even steps of time. If null, the resting one is used.</summary>
public sealed record Track(string Bone, Quaternion[]? Turns, Vector3[]? Places);

/// <summary>A recorded movement. It can be used by all figures whose bones have the same names.</summary>
public sealed class Clip(float length, Track[] tracks)
{
    readonly Dictionary<object, Track?[]> matched = new(ReferenceEqualityComparer.Instance);

    /// <summary>In seconds.</summary>
    public float Length => length;

    /// <summary>Writes the pose at this time, for the bones from one index up to, but not including, another.</summary>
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

    /// <summary>Finds the track of each bone by its name.</summary>
    Track?[] Match(Skeleton skeleton) =>
        matched[skeleton.Kind] = [.. skeleton.Bones.Select(bone => tracks.FirstOrDefault(track => track.Bone == bone.Name))];

    static (int At, int Next, float Share) Between(int count, float passed)
    {
        var exact = Math.Clamp(passed, 0, 1) * (count - 1);
        var at = (int)exact;
        return (at, Math.Min(at + 1, count - 1), exact - at);
    }
}
