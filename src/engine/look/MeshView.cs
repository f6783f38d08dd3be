using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Shows a mesh where its node stands.</summary>
public sealed class MeshView(Mesh mesh, params Material[] materials) : Component
{
    public Mesh Mesh { get; set; } = mesh;
    /// <summary>One for each part of the mesh.</summary>
    public Material[] Materials { get; set; } = materials;
    public Colour Tint { get; set; } = Colour.White;
    public bool Visible { get; set; } = true;
    public bool CastsShadow { get; set; } = true;

    /// <summary>Where a figure's bones are, relative to the node; null for stiff things.</summary>
    public Matrix4x4[]? Pose => Bends?.Invoke();
    internal Func<Matrix4x4[]>? Bends { get; set; }

    public Box Bounds => Mesh.Bounds.Moved(Node.World);

    protected override void Enabled() => App.Look.Add(this);
    protected override void Disabled() => App.Look.Remove(this);
}
