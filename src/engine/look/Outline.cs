namespace Tollaven.Engine;

/// <summary>A bright line around things the player can use, seen through whatever stands before them. Switched off at first.</summary>
public sealed class Outline : Component
{
    public Outline(params MeshView[] meshes)
    {
        Meshes.AddRange(meshes);
        On = false;
    }

    public List<MeshView> Meshes { get; } = [];
    public Colour Colour { get; set; } = "#FFF3CF";

    protected override void Enabled() => App.Look.Add(this);
    protected override void Disabled() => App.Look.Remove(this);
}
