using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The rotation and position of a bone, relative to its parent or to the figure.</summary>
public record struct Joint(Quaternion Turn, Vector3 Place);

/// <summary>A bone in its resting pose. InverseBind converts from the figure's coordinates to the bone's own.</summary>
public readonly record struct Bone(string Name, int Parent, Joint Rest, Matrix4x4 InverseBind);

/// <summary>The bones of a figure. Each is followed by all bones below it. Shared by all figures of one model.</summary>
public sealed class Skeleton
{
    readonly Dictionary<string, int> names = [];

    public Skeleton(Bone[] bones)
    {
        Bones = bones;
        Kind = string.Intern(string.Join(' ', bones.Select(bone => bone.Name)));
        Rest = new Joint[bones.Length];
        for (var i = 0; i < bones.Length; i++)
        {
            names[bones[i].Name] = i;
            Rest[i] = bones[i].Parent < 0 ? bones[i].Rest : bones[i].Rest.On(Rest[bones[i].Parent]);
        }
    }

    public Bone[] Bones { get; }
    /// <summary>The resting pose, relative to the figure.</summary>
    public Joint[] Rest { get; }

    /// <summary>The same object for all skeletons whose bones have the same names. All people share one.</summary>
    internal object Kind { get; }

    /// <summary>The index of a bone.</summary>
    public int Find(string name) => names.TryGetValue(name, out var at) ? at
        : throw new ArgumentException($"There is no bone \"{name}\"; there are {string.Join(", ", names.Keys)}.");

    /// <summary>The index that follows the last bone below this one.</summary>
    internal int EndOf(int bone)
    {
        var end = bone + 1;
        while (end < Bones.Length && Bones[end].Parent >= bone)
            end++;
        return end;
    }
}

static class Joints
{
    /// <summary>Converts a joint that is relative to its parent into one that is relative to the figure.</summary>
    /// <param name="above">The parent, relative to the figure.</param>
    public static Joint On(this Joint joint, Joint above) =>
        new(above.Turn * joint.Turn, above.Place + Vector3.Transform(joint.Place, above.Turn));

    public static Joint Mix(Joint a, Joint b, float share) =>
        new(Quaternion.Lerp(a.Turn, b.Turn, share), Vector3.Lerp(a.Place, b.Place, share));
}
