using System.Numerics;
using System.Text.Json;

namespace Tollaven;

/// <summary>A named point of the site plan, and the direction that its front faces, in degrees.</summary>
public readonly record struct Spot(Vector3 Place, float Yaw);

/// <summary>
/// Says where everything in the town is, by name. The art scripts use the same plan. Each business has its own file.
/// </summary>
public sealed class SitePlan
{
    readonly Dictionary<string, JsonElement> items = [];
    readonly HashSet<(string Id, string Field)> read = [];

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
    /// <summary>True if the entry has a position. Some furniture only names its row and its place in that row.</summary>
    public bool HasSpot(string id) =>
        items.TryGetValue(id, out var item) && (item.TryGetProperty("at", out _) || item.TryGetProperty("x", out _));

    /// <summary>The fields that no code has read so far. A test uses this to find entries that nothing needs.</summary>
    public IEnumerable<(string Id, string Field)> Unread =>
        from item in items
        from part in item.Value.EnumerateObject()
        where !read.Contains((item.Key, part.Name))
        select (item.Key, part.Name);

    /// <summary>Returns the position of an entry. For an area, that is its centre.</summary>
    public Spot Spot(string id)
    {
        var yaw = Find(id, "yaw")?.GetSingle() ?? 0;
        return Find(id, "at") is { } at
            ? new(new(at[0].GetSingle(), Heights(id).Low, at[1].GetSingle()), yaw)
            : new(Area(id).Centre with { Y = Heights(id).Low }, yaw);
    }

    /// <summary>The entries with a model that is there from the first day.</summary>
    public IEnumerable<string> Standing => Names.Where(id => Find(id, "model") != null && Find(id, "when") == null);

    /// <summary>Makes the model of an entry, in its place and with colliders. The node is named like the entry.</summary>
    public Engine.Node Make(string id)
    {
        var spot = Spot(id);
        var thing = Props.Make(Value(id, "model").GetString()!).At(spot.Place, spot.Yaw);
        thing.Name = id;
        return thing;
    }

    /// <summary>Returns a rectangle on the ground. Some areas also have a height.</summary>
    public Engine.Box Area(string id)
    {
        var (x, z, (low, high)) = (Value(id, "x"), Value(id, "z"), Heights(id));
        return new(new(x[0].GetSingle(), low, z[0].GetSingle()), new(x[1].GetSingle(), high, z[1].GetSingle()));
    }

    /// <summary>Returns the points of a path or a queue, in order.</summary>
    public Vector3[] Path(string id) =>
        [.. Value(id, "points").EnumerateArray().Select(point => new Vector3(point[0].GetSingle(), Heights(id).Low, point[1].GetSingle()))];

    /// <summary>Returns a field that the entry must have.</summary>
    public JsonElement Value(string id, string field) =>
        Find(id, field) ?? throw new KeyNotFoundException($"\"{id}\" in the site plan has no \"{field}\".");

    /// <summary>Returns a field, or null if the entry does not have it.</summary>
    public JsonElement? Find(string id, string field)
    {
        if (!items.TryGetValue(id, out var item))
            throw new KeyNotFoundException($"The site plan has no \"{id}\".");
        read.Add((id, field));
        return item.TryGetProperty(field, out var value) ? value : null;
    }

    (float Low, float High) Heights(string id) => Find(id, "y") switch
    {
        null => (0, 0),
        { ValueKind: JsonValueKind.Array } y => (y[0].GetSingle(), y[1].GetSingle()),
        { } y => (y.GetSingle(), y.GetSingle()),
    };
}
