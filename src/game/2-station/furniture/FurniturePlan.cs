using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the site plan says of furniture.</summary>
public static class FurniturePlan
{
    public static StoreSlots.Group Row(this SitePlan plan, string id)
    {
        var row = plan.Item(id);
        return new(Point(row.GetProperty("start")).Flat(row.GetProperty("y").GetSingle()), Point(row.GetProperty("along")),
            row.GetProperty("yaw").GetSingle(), row.GetProperty("units").GetInt32(),
            [.. row.GetProperty("types").EnumerateArray().Select(TypeOf)]);
    }

    /// <summary>The middle of a piece that begins at this marker of a row and is so many units wide.</summary>
    public static Vector3 UnitOf(this SitePlan plan, string id, int units)
    {
        var (row, first) = (plan.Row(plan.Item(id).GetProperty("row").GetString()!), plan.Item(id).GetProperty("unit").GetInt32());
        return (row.Probe(first) + row.Probe(first + units - 1)) / 2;
    }

    public static Vector3 Point(JsonElement pair) => new(pair[0].GetSingle(), 0, pair[1].GetSingle());
    public static Furnitures.FurnitureTypes TypeOf(JsonElement name) => Enum.Parse<Furnitures.FurnitureTypes>(name.GetString()!);
}
