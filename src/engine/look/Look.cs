using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Everything that can be seen, as data. Whoever draws reads it from here.</summary>
public sealed class Look
{
    readonly List<MeshView> meshes = [];
    readonly List<Room> rooms = [];
    readonly List<Lamp> lamps = [];
    readonly List<Outline> outlines = [];

    public Camera Camera { get; } = new();
    public Sky Sky { get; set; } = Sky.Day;
    public Quality Quality { get; set; } = Quality.Low;
    /// <summary>The world's pixels for each of the window's, as the quality has it.</summary>
    public float QualityScale => MathF.Min(1, Quality.Lines / Camera.Size.Y);
    /// <summary>Added to the quality's scale while the machine has time to spare.</summary>
    public float ExtraScale { get; set; }
    public float Scale => MathF.Min(1, QualityScale + ExtraScale);
    /// <summary>How far light spreads around what shines, 0 to 1. Only the best quality shows it.</summary>
    public float Bloom { get; set; }
    /// <summary>
    /// What the player holds, below his eye. Walls and lines around things stay behind it, and nobody else's view shows it.
    /// </summary>
    public Node? InHands { get; set; }
    /// <summary>Off while something covers the whole window: the world behind it need not be drawn.</summary>
    public bool ShowsWorld { get; set; } = true;
    /// <summary>The part of the window that something covers, in pixels: the world behind that need not be drawn.</summary>
    public Rect? Covered { get; set; }

    /// <summary>Special surfaces by the name that materials use.</summary>
    public Dictionary<string, Surface> Surfaces { get; } = [];
    /// <summary>Numbers that all special surfaces share; a material's own come first.</summary>
    public Dictionary<string, float> Numbers { get; } = [];

    public IReadOnlyList<MeshView> Meshes => meshes;
    public IReadOnlyList<Room> Rooms => rooms;
    public IReadOnlyList<Lamp> Lamps => lamps;
    public IReadOnlyList<Outline> Outlines => outlines;

    public void Add(Surface surface) => Surfaces[surface.Name] = surface;

    // In no order, so that thousands of goods can come and go quickly.
    internal void Add(MeshView view)
    {
        view.listedAt = meshes.Count;
        meshes.Add(view);
    }

    internal void Remove(MeshView view)
    {
        var last = meshes[^1];
        meshes[last.listedAt = view.listedAt] = last;
        meshes.RemoveAt(meshes.Count - 1);
    }

    internal void Add(Room room) => rooms.Add(room);
    internal void Remove(Room room) => rooms.Remove(room);
    internal void Add(Lamp lamp) => lamps.Add(lamp);
    internal void Remove(Lamp lamp) => lamps.Remove(lamp);
    internal void Add(Outline outline) => outlines.Add(outline);
    internal void Remove(Outline outline) => outlines.Remove(outline);
}
