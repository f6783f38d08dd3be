using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Everything that can be seen in the world, as data. The renderer reads it from here.</summary>
public sealed class Look
{
    readonly List<MeshView> meshes = [];
    readonly List<Room> rooms = [];
    readonly List<Lamp> lamps = [];
    readonly List<Outline> outlines = [];

    public Camera Camera { get; } = new();
    public Sky Sky { get; set; } = Sky.Day;
    public Quality Quality { get; set; } = Quality.Low;
    /// <summary>The resolution at which the world is drawn, as a share of the window's. Set by the quality.</summary>
    public float QualityScale => MathF.Min(1, Quality.Lines / Camera.Size.Y);
    /// <summary>By how many metres a shape may differ for each metre of its distance.</summary>
    internal float ErrorPerMetre => Quality.Error * 2 * MathF.Tan(Camera.Angle / 2 * Geometry.Degrees) / Camera.Size.Y;
    /// <summary>Added to QualityScale while the computer has time to spare.</summary>
    public float ExtraScale { get; set; }
    /// <summary>Smooths the edges of shapes in the finished picture. Only useful on a quality level with one sample per pixel.</summary>
    public bool SmoothsEdges { get; set; }
    public float Scale => MathF.Min(1, QualityScale + ExtraScale);
    /// <summary>Strength of the halo around bright things, from 0 to 1. Only the best quality shows it.</summary>
    public float Bloom { get; set; }
    /// <summary>
    /// The node of everything that the player holds. Its parent is the player's eye. Walls and outlines never cover these things, and
    /// they are only drawn while the camera looks through the player's eye.
    /// </summary>
    public Node? InHands { get; set; }
    /// <summary>Set this to false while something covers the whole window. The world isn't drawn then.</summary>
    public bool ShowsWorld { get; set; } = true;
    /// <summary>A part of the window that something covers, in pixels. The world isn't drawn there.</summary>
    public Rect? Covered { get; set; }

    /// <summary>Special surfaces, by the name that materials use for them.</summary>
    public Dictionary<string, Surface> Surfaces { get; } = [];
    /// <summary>Inputs that all special surfaces share. A material's own number of the same name takes precedence.</summary>
    public Dictionary<string, float> Numbers { get; } = [];

    public IReadOnlyList<MeshView> Meshes => meshes;
    public IReadOnlyList<Room> Rooms => rooms;
    public IReadOnlyList<Lamp> Lamps => lamps;
    public IReadOnlyList<Outline> Outlines => outlines;

    public void Add(Surface surface) => Surfaces[surface.Name] = surface;

    /// <summary>The room at a point. Null outdoors.</summary>
    public Room? RoomAt(Vector3 point)
    {
        foreach (var room in rooms)
        {
            if (room.Space.Contains(point))
                return room;
        }
        return null;
    }

    // Meshes are kept in no order. So removing one is quick, even among thousands of goods.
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
