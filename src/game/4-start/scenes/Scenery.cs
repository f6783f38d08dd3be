using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Everything in the town that is there from the first day and never changes.</summary>
public static class Scenery
{
    sealed record Placed(string Model, float[] At, float Yaw, float Scale = 1, float Stretch = 1);

    static readonly JsonSerializerOptions Names = new(JsonSerializerDefaults.Web);

    /// <summary>Makes the buildings and props one by one, and returns each with the progress so far, from 0 to 1.</summary>
    public static IEnumerable<(Node Thing, float Share)> Make(App app, SitePlan plan)
    {
        var things = JsonSerializer.Deserialize<Placed[]>(app.Assets.Text("station/scenery.json"), Names)!;
        app.Look.Add(Sea.Water);
        foreach (var id in plan.Standing)
            yield return (plan.Make(id), 0);
        for (var i = 0; i < things.Length; i++)
        {
            var thing = things[i];
            var node = Props.Make(thing.Model).At(new(thing.At[0], thing.At[1], thing.At[2]), thing.Yaw);
            node.Scale = new(thing.Scale * thing.Stretch, thing.Scale, thing.Scale);
            node.Name = thing.Model;
            if (thing.Model == "sailboat")
                node.Add(new Bobbing());
            if (thing.Model.StartsWith("car_", StringComparison.Ordinal))
                Park(node, i);
            yield return (node, (i + 1f) / things.Length);
        }
    }

    /// <summary>Turns off a parked car's lights and hides its fuel symbol.</summary>
    static void Park(Node car, int paint)
    {
        CarPaint.Apply(car, paint % 5);
        car.Part("Symbol").Active = false;
        car.Part("Headlights").Get<MeshView>()!.Materials = car.Part("Brake lights").Get<MeshView>()!.Materials = [Material.Solid];
    }
}
