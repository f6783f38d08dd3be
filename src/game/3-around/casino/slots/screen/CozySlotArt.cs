using Tollaven.Engine;

namespace Tollaven;

/// <summary>The machine's pictures. They are in memory for as long as the player is in the casino.</summary>
public static class CozySlotArt
{
    static readonly Dictionary<(SlotSymbolDefinition, bool), Picture> symbols = [];

    public static Picture Get(string name) => Game.App.Assets.Picture("slot/" + name);

    /// <summary>The lettering of "MEGA WIN" or "GRAND".</summary>
    public static Picture Title(string label) => Get("title_" + label.ToLowerInvariant().Replace(' ', '_'));

    /// <summary>A coin says how many bets it is worth or, in the welcome spins, shows a sum. It may be asked for in every frame.</summary>
    public static Picture Of(SlotSymbolDefinition symbol, bool coinsAsCash)
    {
        if (!symbols.TryGetValue((symbol, coinsAsCash), out var picture))
        {
            symbols[(symbol, coinsAsCash)] = picture = Get(
                !symbol.IsMoney ? symbol.id :
                symbol.IsJackpot ? "lettered_" + symbol.id :
                coinsAsCash ? $"lettered_coin_{symbol.fixedChipValue / 1000}k" : "multiplier_" + symbol.id);
        }
        return picture;
    }

    /// <summary>A soft spot of light that fills its place, unseen unless it is given an opacity.</summary>
    public static PictureView Glow(Colour colour, float opacity = 0) =>
        new(Get("glow"), "Glow") { Sizing = Sizing.Stretch, Tint = colour, Opacity = opacity };

    /// <summary>Cream in a golden rim, of any size.</summary>
    public static PictureView Card() => new(Get("card"), "Card") { Border = 120, BorderScale = 0.5f };

    public static void ResetCache() => symbols.Clear();
}
