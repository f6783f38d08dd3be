namespace Tollaven.Engine;

/// <summary>Everything that can be seen, as data. Whoever draws reads it from here.</summary>
public sealed class Look
{
    readonly List<MeshView> meshes = [];

    public IReadOnlyList<MeshView> Meshes => meshes;

    internal void Add(MeshView view) => meshes.Add(view);
    internal void Remove(MeshView view) => meshes.Remove(view);
}
