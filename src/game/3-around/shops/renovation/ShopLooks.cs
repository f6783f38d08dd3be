using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The models of a shop. Each station has one for each number of stars, and only the one that is shown is kept in memory.
/// </summary>
public sealed class ShopLooks(RentedShop shop, Vector3 floor) : Component
{
    readonly FarView farView = new();

    /// <summary>The files of the models that show these stars.</summary>
    public static IEnumerable<string> Files(RentedShop shop, int[] stars) =>
        stars.Select((count, station) => FileOf(PathOf(shop, station, count)));

    static string FileOf(string path) => $"models/{path}.glb";
    static string PathOf(RentedShop shop, int station, int stars) =>
        $"{shop.Folder}/{shop.Stations[station].Key.ToLowerInvariant()}_{stars}";

    string NameOf(int station, int stars) => $"{shop.Stations[station].Key} {stars}";

    protected override void Created() => Add(farView);

    /// <inheritdoc cref="Assets.Prepare"/>
    public void Prepare(int station, int stars) => App.Assets.Prepare(PathOf(shop, station, stars));

    /// <summary>Returns the model of a station with this number of stars. If it isn't shown yet, it is made, but stays hidden.</summary>
    public Node Of(int station, int stars)
    {
        var name = NameOf(station, stars);
        if (Node.Find(name) is { } made)
            return made;
        var look = Props.Make(PathOf(shop, station, stars)).At(floor);
        (look.Name, look.Active) = (name, false);
        EveningLights.LightLamps(look);
        OvenFire.Light(look);
        if (stars > 0 && look.Find("Upstairs") is { } upstairs) // nobody lives above an abandoned shop
            EveningLights.LightWindows(upstairs);
        return Add(look);
    }

    /// <summary>Shows these stars, and removes all other models from memory.</summary>
    public void Show(int[] stars)
    {
        for (var station = 0; station < stars.Length; station++)
        {
            Of(station, stars[station]).Active = true;
            for (var other = 0; other <= RentedShop.MaxStars; other++)
            {
                if (other == stars[station] || Node.Find(NameOf(station, other)) is not { } look)
                    continue;
                look.Destroy();
                App.Assets.Forget([FileOf(PathOf(shop, station, other))]);
            }
        }
        farView.Join(stars.Select((count, station) => Of(station, count)));
    }
}
