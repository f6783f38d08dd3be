using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>All that stands in the town from the first day and never changes, as the artists placed it.</summary>
public static class Scenery
{
    sealed record Placed(string Model, float[] At, float Yaw, float Scale = 1, string? Id = null);

    static readonly JsonSerializerOptions Names = new(JsonSerializerDefaults.Web);

    /// <summary>The files that must be read before the town can be built.</summary>
    public static IEnumerable<string> Files(App app) => Read(app).Select(thing => $"models/{thing.Model}.glb").Distinct();

    public static IEnumerable<Node> Make(App app)
    {
        foreach (var thing in Read(app))
        {
            var node = Props.Make(thing.Model).At(new(thing.At[0], thing.At[1], thing.At[2]), thing.Yaw);
            node.Scale = new(thing.Scale);
            node.Name = thing.Id ?? thing.Model;
            if (node.FindDeep("Inside") is { } inside)
                node.Add(new SeenFromNear(inside));
            yield return node;
        }
    }

    static Placed[] Read(App app) => JsonSerializer.Deserialize<Placed[]>(app.Assets.Text("station/scenery.json"), Names)!;
}

/// <summary>Leaves out what stands in a room while the player is too far away to see it through the panes.</summary>
public sealed class SeenFromNear(Node inside) : Component
{
    const float Reach = 25;

    readonly List<MeshView> meshes = [.. inside.InChildren<MeshView>()];
    Box room = Box.Empty;
    bool shown = true;

    protected override void Started()
    {
        foreach (var mesh in meshes)
            room = room.With(mesh.Bounds);
    }

    protected override void LateUpdate()
    {
        var near = room.Grown(Reach).Holds(App.Look.Camera.Place);
        if (near == shown)
            return;
        shown = near;
        foreach (var mesh in meshes)
            mesh.Visible = near;
    }
}
