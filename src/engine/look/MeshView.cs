using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Shows a mesh at the place of its node.</summary>
public sealed class MeshView(Mesh mesh, params Material[] materials) : Component
{
    internal int listedAt;
    /// <summary>Data that the renderer keeps from frame to frame.</summary>
    internal object? drawState;

    Box bounds;
    (int, Mesh?, int) boundsOf = (-1, null, 0);

    public Mesh Mesh { get; set; } = mesh;
    /// <summary>
    /// One for each part of the mesh. All instances of a model share this array. To change only one of them, give it a new array.
    /// </summary>
    public Material[] Materials { get; set; } = materials;
    /// <summary>Colours the paint and the special surfaces. Other materials ignore it, so a red car has no red tyres.</summary>
    public Colour Tint { get; set; } = Colour.White;
    /// <summary>A number for special surfaces, such as how much dirt has been washed off this car.</summary>
    public float Amount { get; set; }
    public bool Visible { get; set; } = true;
    public bool CastsShadow { get; set; } = true;

    /// <summary>The matrices of a figure's bones, relative to the node. Null for rigid things.</summary>
    public Matrix4x4[]? Pose => FindPose?.Invoke();
    internal Func<Matrix4x4[]>? FindPose { get; set; }

    public Box Bounds
    {
        get
        {
            var now = (Node.Moves, Mesh, Mesh.Version);
            if (boundsOf != now)
            {
                // The bounds are those of the resting pose. A moving figure reaches further.
                var own = Mesh.BoneWeights.Length > 0 ? Mesh.Bounds.Grown(0.4f) : Mesh.Bounds;
                bounds = own.Transformed(Node.World);
                boundsOf = now;
            }
            return bounds;
        }
    }

    /// <summary>The coarsest version of the mesh whose shape differs by no more than this many metres in the world.</summary>
    internal Mesh Within(float error)
    {
        if (error == 0 || Mesh.Coarser.IsEmpty)
            return Mesh;
        var scale = Vector3.Abs(Node.WorldScale);
        return Mesh.Within(error / MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
    }

    protected override void Enabled() => App.Look.Add(this);
    protected override void Disabled() => App.Look.Remove(this);
}
