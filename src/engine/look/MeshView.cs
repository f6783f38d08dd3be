using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Shows a mesh where its node stands.</summary>
public sealed class MeshView(Mesh mesh, params Material[] materials) : Component
{
    internal int listedAt;
    /// <summary>What the renderer keeps about it from frame to frame.</summary>
    internal object? drawn;

    Box bounds;
    (int, Mesh?, int) boundsOf = (-1, null, 0);

    public Mesh Mesh { get; set; } = mesh;
    /// <summary>One for each part of the mesh. Things of one model share the list: give a thing a new one to change it alone.</summary>
    public Material[] Materials { get; set; } = materials;
    /// <summary>Taken by paint and by special surfaces; a red car has no red tyres.</summary>
    public Colour Tint { get; set; } = Colour.White;
    /// <summary>How far something has come on this one thing (dirt washed off, say), for special surfaces.</summary>
    public float Amount { get; set; }
    public bool Visible { get; set; } = true;
    public bool CastsShadow { get; set; } = true;

    /// <summary>Where a figure's bones are, relative to the node; null for stiff things.</summary>
    public Matrix4x4[]? Pose => Bends?.Invoke();
    internal Func<Matrix4x4[]>? Bends { get; set; }

    public Box Bounds
    {
        get
        {
            var now = (Node.Moves, Mesh, Mesh.Version);
            if (boundsOf != now)
            {
                // A figure reaches out further than it does at rest.
                var own = Mesh.Grips.Length > 0 ? Mesh.Bounds.Grown(0.4f) : Mesh.Bounds;
                bounds = own.Moved(Node.World);
                boundsOf = now;
            }
            return bounds;
        }
    }

    /// <summary>The coarsest version of its mesh that is off by no more than so many metres of the world.</summary>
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
