using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Reads the places for furniture from the site plan.</summary>
public static class FurniturePlan
{
    public static StoreSlots.Group Row(this SitePlan plan, string id)
    {
        var (start, yaw) = plan.Spot(id);
        return new(start, Point(plan.Value(id, "along")), yaw, plan.Value(id, "units").GetInt32(),
            [.. plan.Value(id, "types").EnumerateArray().Select(TypeOf)]);
    }

    /// <summary>The middle of a piece that starts at this marker's unit and is this many units wide.</summary>
    public static Vector3 UnitOf(this SitePlan plan, string id, int units)
    {
        var (row, first) = (plan.Row(plan.Value(id, "row").GetString()!), plan.Value(id, "unit").GetInt32());
        return (row.Probe(first) + row.Probe(first + units - 1)) / 2;
    }

    static Vector3 Point(JsonElement pair) => new(pair[0].GetSingle(), 0, pair[1].GetSingle());
    public static Furnitures.FurnitureTypes TypeOf(JsonElement name) => Enum.Parse<Furnitures.FurnitureTypes>(name.GetString()!);
}
