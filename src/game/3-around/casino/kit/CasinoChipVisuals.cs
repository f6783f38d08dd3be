using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a chip looks like, wherever one is shown. An index is a place among the five values.</summary>
public static class CasinoChipVisuals
{
    public const string IconName = "Chips";

    public static readonly int[] Denominations = [100, 500, 1000, 5000, 10000];

    /// <summary>The chip that stands for all of them.</summary>
    public static Picture Icon => StationUITheme.Icon(IconName);

    public static Picture PictureOf(int index) => Game.App.Assets.Picture($"casino/table/chip_{Denominations[index]}");
}
