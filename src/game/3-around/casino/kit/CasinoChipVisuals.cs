using Tollaven.Engine;

namespace Tollaven;

/// <summary>The values of chips and their pictures.</summary>
public static class CasinoChipVisuals
{
    public const string IconName = "Chips";

    public static readonly int[] Denominations = [100, 500, 1000, 5000, 10000];

    /// <summary>The icon for chips in general, without a value.</summary>
    public static Picture Icon => StationUITheme.Icon(IconName);

    /// <param name="index">An index into <see cref="Denominations"/>.</param>
    public static Picture PictureOf(int index) => Game.App.Assets.Picture($"casino/table/chip_{Denominations[index]}");
}
