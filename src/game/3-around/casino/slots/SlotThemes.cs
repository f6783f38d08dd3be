namespace Tollaven;

/// <summary>The three kinds of slot machine. They have the same rules and only differ in their pictures.</summary>
public static class SlotThemes
{
    // The pictures of Pearl Palace, and the symbols that they stand for.
    static readonly Dictionary<string, string> luxuries = new()
    {
        ["shell"] = "luxury_fan",
        ["ice_cream"] = "luxury_cocktail",
        ["lifebuoy"] = "luxury_opera_glasses",
        ["sailboat"] = "luxury_perfume",
        ["treasure_chest"] = "luxury_top_hat",
        ["pump"] = "luxury_ring",
        ["crab"] = "luxury_crown",
        ["gull"] = "luxury_cat",
        ["wild"] = "luxury_wild",
    };

    static readonly Dictionary<string, SlotMachineConfig> kinds = new()
    {
        ["coral"] = SunsetPier.Config,
        ["teal"] = SunsetPier.Config with { artTheme = "Waves" }, // Wild Waves, with the symbols of Sunset Pier
        ["plum"] = SunsetPier.Config with { artTheme = "Luxury", symbols = Array.ConvertAll(SunsetPier.Config.symbols, InPearlPalace) },
    };

    /// <param name="theme">The colour of the cabinet.</param>
    public static SlotMachineConfig Of(string theme) => kinds[theme];

    static SlotSymbolDefinition InPearlPalace(SlotSymbolDefinition symbol) =>
        luxuries.TryGetValue(symbol.id, out var picture) ? symbol with { icon = picture } : symbol;
}
