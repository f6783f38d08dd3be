using System.Text.Json;
using System.Text.RegularExpressions;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>
/// The plans of the town and the casino. An entry or field that neither the game, the art scripts nor a test reads
/// would only mislead people, so it fails a test.
/// </summary>
public sealed partial class PlanTests : StationTest
{
    static readonly string repository = Path.Combine(AppContext.BaseDirectory, "../../../..");

    static SitePlan Town => The.Station.plan;
    static List<string> KeptFree => [.. Town.Names.Where(id => Town.Find(id, "keepFree") != null)];
    JsonElement Casino => JsonDocument.Parse(Player.App.Assets.Text(CasinoPlan.File)).RootElement;

    void OwnAllBusinesses()
    {
        foreach (var business in StationExpansionCatalog.entries)
            StationExpansions.Grant(business.id);
        Player.Step();
    }

    [Fact]
    public void NothingSolidStandsWhereTheTownsPlanKeepsGroundFree()
    {
        OwnAllBusinesses();
        Assert.All(KeptFree, id => AssertFree(Town.Area(id)));
    }

    [Fact]
    public void NothingSolidStandsWhereTheCasinosPlanKeepsGroundFree()
    {
        Player.Travel(exit: false);
        Assert.All(Casino.GetProperty("keepFree").EnumerateArray(), area =>
        {
            var (x, z) = (area.GetProperty("x"), area.GetProperty("z"));
            AssertFree(new(new(x[0].GetSingle(), 0, z[0].GetSingle()), new(x[1].GetSingle(), 0, z[1].GetSingle())));
        });
    }

    static void AssertFree(Box area)
    {
        const float Step = WalkMap.Cell;
        var place = Place.Current!;
        for (var x = area.Least.X + Step; x < area.Most.X; x += Step)
        {
            for (var z = area.Least.Z + Step; z < area.Most.Z; z += Step)
                Assert.True(place.Map.IsFree(place.Node.ToWorld(new(x, area.Least.Y, z)), new(0)), $"Something stands at {x}, {z}.");
        }
    }

    [Fact]
    public void EverythingInTheTownsPlanIsRead()
    {
        OwnAllBusinesses();
        var (scripts, tests) = (Sources("art", "*.py"), Sources("tests", "*.cs"));
        var families = NameWithGap().Matches(scripts)
            .Select(name => new Regex($"^{name.Groups[1]}{(name.Groups[2].Value == "number" ? @"\d+" : ".+")}{name.Groups[3]}$")).ToList();
        foreach (var id in KeptFree.Concat(Town.Names.Where(id => tests.Contains($"\"{id}\"") && Town.HasSpot(id))))
            Town.Spot(id);

        AssertNone(Town.Unread.Where(each => each.Field is not ("id" or "note"))
            .Where(each => !IsDrawn(each.Id) || !scripts.Contains($"\"{each.Field}\"")).Select(each => $"{each.Id}: {each.Field}"));

        bool IsDrawn(string id) =>
            Town.Find(id, "floor") != null || scripts.Contains($"\"{id}\"") || families.Exists(family => family.IsMatch(id));
    }

    [Fact]
    public void EverythingInTheCasinosPlanIsRead()
    {
        var scripts = Sources("art", "casino_room.py");
        var known = typeof(CasinoPlan).GetNestedTypes().Append(typeof(CasinoPlan)).SelectMany(type => type.GetProperties())
            .Select(property => JsonNamingPolicy.CamelCase.ConvertName(property.Name))
            .Concat(["about", "id", "note", "keepFree"]).ToHashSet();
        AssertNone(Fields(Casino).Distinct().Where(field => !known.Contains(field) && !scripts.Contains($"\"{field}\"")));

        static IEnumerable<string> Fields(JsonElement part) => part.ValueKind switch
        {
            JsonValueKind.Array => part.EnumerateArray().SelectMany(Fields),
            JsonValueKind.Object => part.EnumerateObject()
                .SelectMany(field => field.Name == "about" ? [] : Fields(field.Value).Prepend(field.Name)),
            _ => [],
        };
    }

    static void AssertNone(IEnumerable<string> unread) => Assert.True(!unread.Any(), $"Nothing reads\n{string.Join('\n', unread)}");

    static string Sources(string folder, string files) => string.Concat(
        Directory.EnumerateFiles(Path.Combine(repository, folder), files, SearchOption.AllDirectories).Select(File.ReadAllText));

    /// <summary>Such as "pump-{number}" or "lot-{name}-sign".</summary>
    [GeneratedRegex("""
        "([a-z-]+-)\{(\w+)\}([a-z-]*)"
        """)]
    private static partial Regex NameWithGap();
}
