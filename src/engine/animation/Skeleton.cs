using System.Numerics;

namespace Tollaven.Engine;

/// <summary>How a bone sits in the bone above.</summary>
public record struct Joint(Quaternion Turn, Vector3 Place);

/// <summary>A bone at rest. Into leads from the figure's measures into the bone's own.</summary>
public readonly record struct Bone(string Name, int Parent, Joint Rest, Matrix4x4 Into);

/// <summary>The bones of a figure, parents first, each followed by all that hangs on it. Shared by all figures of one model.</summary>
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
    /// <summary>Where the bones are within the figure while it rests.</summary>
    public Joint[] Rest { get; }

    /// <summary>One and the same object for all whose bones have the same names, as all people's do.</summary>
    internal object Kind { get; }

    /// <summary>A bone's place in the list.</summary>
    public int Find(string name) => names.TryGetValue(name, out var at) ? at
        : throw new ArgumentException($"There is no bone \"{name}\"; there are {string.Join(", ", names.Keys)}.");

    /// <summary>Where the branch of a bone ends in the list.</summary>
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
    /// <summary>Leads a joint from the bone above to the figure.</summary>
    public static Joint On(this Joint joint, Joint above) =>
        new(above.Turn * joint.Turn, above.Place + Vector3.Transform(joint.Place, above.Turn));

    public static Joint Mix(Joint a, Joint b, float share) =>
        new(Quaternion.Lerp(a.Turn, b.Turn, share), Vector3.Lerp(a.Place, b.Place, share));
}
