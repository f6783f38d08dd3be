using System.Numerics;
using Tollaven.Engine;
using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>Describes a shop in the town that the player can buy, renovate star by star and rent out.</summary>
/// <param name="Brand">The name on the shop's screens. It isn't translated.</param>
/// <param name="Folder">The folder of the shop's models, and of its pictures.</param>
/// <param name="Stations">
/// The parts that can be renovated. The first one comes before all others, and the first star of the second one opens the shop. Saved games
/// store the stars in this order, so don't change it.
/// </param>
public sealed record RentedShop(Entry Business, string Brand, string Folder, params RentedShop.Station[] Stations)
{
    public const int MaxStars = 3, StationCount = 4;

    /// <summary>The lines that all shops have on their cards on the tablet.</summary>
    public static readonly Feature[] Features =
        [new("StarWhite", $"{StationCount * MaxStars} upgrades"), new("CheckWhite", "Rent while you are away")];

    /// <summary>A part of the shop that can be renovated star by star.</summary>
    /// <param name="Key">The name of its models and pictures. They end with the number of stars.</param>
    /// <param name="Prices">The price of each star.</param>
    /// <param name="ShotEye">Where the camera is during the cut-scene, relative to the shop.</param>
    /// <param name="ShotAt">What the camera looks at, relative to the shop.</param>
    public sealed record Station(string Key, string Title, int[] Prices, Vector3 ShotEye, Vector3 ShotAt);

    /// <summary>Something to eat or drink, and how the keeper prepares it.</summary>
    /// <param name="Treat">The model of what each guest gets.</param>
    /// <param name="Clip">The keeper's animation.</param>
    /// <param name="Needs">The station where it is prepared. Before its first star, the keeper takes the treats from the counter.</param>
    public sealed record Recipe(string Treat, string Clip, Sound? Sound = null, int? Needs = null);

    public Entry Business { get; } = Business with { isRentedOut = true };
    public string Id => Business.id;
    /// <summary>The beginning of the names of the shop's saved values.</summary>
    public string SavedAs { get => field ?? $"Shop.{Id}."; init; }
    /// <summary>How many dollars the rent box can hold without any stars.</summary>
    public int BareRentCap { get; init; } = 350;
    /// <summary>How many more dollars the rent box can hold with each star.</summary>
    public int RentPerStar { get; init; } = 25;
    /// <summary>Where the rent sign hangs, relative to the shop.</summary>
    public Vector3 SignAt { get; init; } = new(-0.75f, 2.43f, -0.348f);
    /// <summary>The model of the person behind the counter.</summary>
    public required string Keeper { get; init; }
    /// <summary>The food or drink that the keeper brings to the tables. If this is null, guests only look at the goods.</summary>
    public Recipe? Serves { get; init; }
    /// <summary>The message when the shop opens.</summary>
    public required string OpenToast { get; init; }
    /// <summary>The helper's lines that lead the player to the shop for the first time.</summary>
    public required Instruction Visit { get; init; }
    /// <summary>The helper's line instead of <see cref="Visit"/> while the tablet is open.</summary>
    public required string CloseTablet { get; init; }

    public Picture Art(string name) => Game.App.Assets.Picture($"{Folder}/{name}");
}
