using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a chip looks like, wherever one is shown. An index is a place among the five values.</summary>
public static class CasinoChipVisuals
{
    public const string IconName = "Chips";

    public static readonly int[] Denominations = [100, 500, 1000, 5000, 10000];

    static readonly Colour[] colors =
        [new(0.28f, 0.62f, 0.72f), new(0.85f, 0.25f, 0.3f), new(0.19f, 0.47f, 0.88f), new(0.15f, 0.63f, 0.39f), new(0.72f, 0.4f, 0.12f)];

    /// <summary>The chip that stands for all of them.</summary>
    public static Picture Icon => StationUITheme.Icon(IconName);

    public static Colour ColourOf(int index) => colors[Held(index)];
    public static Picture PictureOf(int index) => Game.App.Assets.Picture($"casino/table/chip_{Denominations[Held(index)]}");

    static int Held(int index) => Math.Clamp(index, 0, Denominations.Length - 1);
}
