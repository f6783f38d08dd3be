using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>All that stands in the town from the first day and never changes, as the artists placed it.</summary>
public static class Scenery
{
    sealed record Placed(string Model, float[] At, float Yaw, float Scale = 1, float Stretch = 1, string? Id = null);

    static readonly JsonSerializerOptions Names = new(JsonSerializerDefaults.Web);

    /// <summary>Thing by thing, each with the share that stands when it is added.</summary>
    public static IEnumerable<(Node Thing, float Share)> Make(App app)
    {
        var things = JsonSerializer.Deserialize<Placed[]>(app.Assets.Text("station/scenery.json"), Names)!;
        app.Look.Add(Sea.Water);
        for (var i = 0; i < things.Length; i++)
        {
            var thing = things[i];
            var node = Props.Make(thing.Model).At(new(thing.At[0], thing.At[1], thing.At[2]), thing.Yaw);
            node.Scale = new(thing.Scale * thing.Stretch, thing.Scale, thing.Scale);
            node.Name = thing.Id ?? thing.Model;
            if (node.FindDeep("Inside") is { } inside)
                node.Add(new SeenFromNear(inside));
            if (thing.Model == "sailboat")
                node.Add(new Bobbing());
            yield return (node, (i + 1f) / things.Length);
        }
    }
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
