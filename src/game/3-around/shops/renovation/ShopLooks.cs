using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The models of a shop. Each station has one for each number of stars, and only the one that is shown is kept in memory.
/// </summary>
public sealed class ShopLooks(RentedShop shop, Vector3 floor) : Component
{
    const float FarFrom = 12; // metres to the shop; nobody can tell the pieces' single models from their joint one then

    readonly FarView farView = new(FarFrom);

    /// <summary>The files of the models that show these stars.</summary>
    public static IEnumerable<string> Files(RentedShop shop, int[] stars) =>
        stars.Select((count, station) => $"models/{Path(shop, station, count)}.glb");

    static string Path(RentedShop shop, int station, int stars) => $"{shop.Folder}/{shop.Stations[station].Key.ToLowerInvariant()}_{stars}";

    string NameOf(int station, int stars) => $"{shop.Stations[station].Key} {stars}";

    protected override void Created() => Add(farView);

    /// <summary>Reads a model on another thread. Wait until this is completed before you make it, or the frame has to wait.</summary>
    public Task Read(int station, int stars)
    {
        var assets = App.Assets;
        return Task.Run(() => Model.Simplify([assets.Model(Path(shop, station, stars))]));
    }

    /// <summary>Returns the model of a station with this number of stars. If it isn't shown yet, it is made, but stays hidden.</summary>
    public Node Of(int station, int stars)
    {
        var name = NameOf(station, stars);
        if (Node.Find(name) is { } made)
            return made;
        var look = Props.Make(Path(shop, station, stars)).At(floor);
        (look.Name, look.Active) = (name, false);
        EveningLights.LightLamps(look);
        OvenFire.Light(look);
        if (look.Find("Upstairs") is { } upstairs)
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
                App.Assets.Forget([$"models/{Path(shop, station, other)}.glb"]);
            }
        }
        farView.Join(stars.Select((count, station) => Of(station, count)));
    }
}
