using System.Numerics;
using System.Text.Json;

namespace Tollaven;

/// <summary>A named point of the site plan, and the direction that its front faces, in degrees.</summary>
public readonly record struct Spot(Vector3 Place, float Yaw);

/// <summary>
/// Says where everything in the town is, by name. The artists build on the same plan. It has one file for the town and one for each
/// business.
/// </summary>
public sealed class SitePlan
{
    readonly Dictionary<string, JsonElement> items = [];

    public SitePlan(params IEnumerable<string> sheets)
    {
        foreach (var group in sheets.SelectMany(sheet => JsonDocument.Parse(sheet).RootElement.GetProperty("groups").EnumerateObject()))
        {
            foreach (var item in group.Value.EnumerateArray())
                items.Add(item.GetProperty("id").GetString()!, item);
        }
    }

    public static SitePlan Read(Engine.Assets assets) => new(assets.FilesIn(["station/plan"]).Select(assets.Text));

    public IEnumerable<string> Names => items.Keys;
    public bool Has(string id) => items.ContainsKey(id);
    /// <summary>True if the entry has a position. Some entries only name the row that they belong to.</summary>
    public bool HasSpot(string id) =>
        items.TryGetValue(id, out var item) && (item.TryGetProperty("at", out _) || item.TryGetProperty("x", out _));

    /// <summary>Returns the position of an entry. For an area, that is its centre.</summary>
    public Spot Spot(string id)
    {
        var item = Item(id);
        var yaw = item.TryGetProperty("yaw", out var turn) ? turn.GetSingle() : 0;
        if (!item.TryGetProperty("at", out var at))
            return new(Area(id).Centre with { Y = Height(item) }, yaw);
        return new(new(at[0].GetSingle(), Height(item), at[1].GetSingle()), yaw);
    }

    /// <summary>The entries with a model that is there from the first day.</summary>
    public IEnumerable<string> Standing =>
        Names.Where(id => items[id].TryGetProperty("model", out _) && !items[id].TryGetProperty("when", out _));

    /// <summary>Makes the model of an entry, in its place and with colliders. The node is named like the entry.</summary>
    public Engine.Node Make(string id)
    {
        var (item, spot) = (Item(id), Spot(id));
        if (item.TryGetProperty("pivot", out var pivot))
            spot = spot with { Place = new(pivot[0].GetSingle(), pivot[1].GetSingle(), pivot[2].GetSingle()) };
        var thing = Props.Make(item.GetProperty("model").GetString()!).At(spot.Place, spot.Yaw);
        thing.Name = id;
        return thing;
    }

    /// <summary>Returns a rectangle on the ground. Some areas also have a height.</summary>
    public Engine.Box Area(string id)
    {
        var item = Item(id);
        var (x, z) = (item.GetProperty("x"), item.GetProperty("z"));
        var y = item.TryGetProperty("y", out var height) ? height : default;
        var (low, high) = y.ValueKind == JsonValueKind.Array ? (y[0].GetSingle(), y[1].GetSingle()) : (Height(item), Height(item));
        return new(new(x[0].GetSingle(), low, z[0].GetSingle()), new(x[1].GetSingle(), high, z[1].GetSingle()));
    }

    /// <summary>Returns the points of a path or a queue, in order.</summary>
    public Vector3[] Path(string id)
    {
        var item = Item(id);
        return [.. item.GetProperty("points").EnumerateArray()
            .Select(point => new Vector3(point[0].GetSingle(), Height(item), point[1].GetSingle()))];
    }

    /// <summary>Returns the whole entry, for values that only one caller needs.</summary>
    public JsonElement Item(string id) =>
        items.TryGetValue(id, out var item) ? item : throw new KeyNotFoundException($"The site plan has no \"{id}\".");

    static float Height(JsonElement item) =>
        !item.TryGetProperty("y", out var y) ? 0 : y.ValueKind == JsonValueKind.Array ? y[0].GetSingle() : y.GetSingle();
}
