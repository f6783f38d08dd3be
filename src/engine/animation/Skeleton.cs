using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A bone at rest: its place in the bone above, and the way from the figure into the bone's own measures.</summary>
public readonly record struct Bone(string Name, int Parent, Vector3 Place, Quaternion Turn, Matrix4x4 Into);

/// <summary>The bones of a figure, parents first. Shared by all figures of one model.</summary>
public sealed class Skeleton(Bone[] bones)
{
    public Bone[] Bones => bones;

    /// <summary>Where a bone of this name is in the list, or −1.</summary>
    public int Find(string name) => Array.FindIndex(bones, bone => bone.Name == name);
}
