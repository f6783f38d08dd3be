namespace Tollaven.Engine;

/// <summary>A bright line with a coloured edge around a thing. Things in front of it hide it. It is off at first.</summary>
public sealed class Outline : Component
{
    public Outline(params MeshView[] meshes)
    {
        Meshes.AddRange(meshes);
        On = false;
    }

    public List<MeshView> Meshes { get; } = [];
    public Colour Colour { get; set; } = "#FFFFFF";
    public Colour Edge { get; set; } = "#FFBE28";

    protected override void Enabled() => App.Look.Add(this);
    protected override void Disabled() => App.Look.Remove(this);
}
