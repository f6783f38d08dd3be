namespace Tollaven;

/// <summary>The screens that all rented shops share.</summary>
public sealed class RentArea : Area
{
    const string List = "upgrade list", Report = "away report";

    public override KeyBinding[] Keys =>
    [
        new("upgrade", "R"),
        new("all upgrades", "L"),
        .. Enumerable.Range(1, RentedShop.StationCount).Select(n => new KeyBinding($"upgrade {n}", $"{n}") { In = List }),
        new("collect rent", "1", "Keypad 1") { In = Report },
        new("collect rent twice", "2", "Keypad 2") { In = Report },
    ];
}
