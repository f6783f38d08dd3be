using Tollaven.Engine;

namespace Tollaven;

/// <summary>The slot machine's pictures. Those of the symbols are cached until the player leaves the casino.</summary>
public static class CozySlotArt
{
    static readonly Dictionary<(SlotSymbolDefinition, bool), Picture> symbols = [];

    public static Picture Get(string name) => Game.App.Assets.Picture("slot/" + name);

    public static Picture Backdrop(SlotMachineConfig config) => Get(config.artTheme + "Backdrop");
    public static Picture Frame(SlotMachineConfig config) => Get(config.artTheme + "FrameLettered");

    /// <summary>Returns the lettering of a title, such as "MEGA WIN" or "GRAND".</summary>
    public static Picture Title(string label) => Get("title_" + label.ToLowerInvariant().Replace(' ', '_'));

    /// <summary>
    /// Returns the picture of a symbol. Coins show how many times the bet they pay or, in the welcome spins, an amount. The pictures are
    /// cached, because spinning reels ask for them all the time.
    /// </summary>
    public static Picture Of(SlotSymbolDefinition symbol, bool coinsAsCash)
    {
        if (!symbols.TryGetValue((symbol, coinsAsCash), out var picture))
        {
            symbols[(symbol, coinsAsCash)] = picture = Get(
                !symbol.IsMoney ? symbol.icon :
                symbol.IsJackpot ? "lettered_" + symbol.id :
                coinsAsCash ? $"lettered_coin_{symbol.fixedChipValue / 1000}k" : "multiplier_" + symbol.id);
        }
        return picture;
    }

    /// <summary>Makes a soft spot of light. It is invisible until its opacity is raised.</summary>
    public static PictureView Glow(Colour colour, float opacity = 0) =>
        new(Get("glow"), "Glow") { Sizing = Sizing.Stretch, Tint = colour, Opacity = opacity };

    /// <summary>Makes a cream-coloured card with a golden border. It can have any size.</summary>
    public static PictureView Card() => new(Get("card"), "Card") { Border = 120, BorderScale = 0.5f };

    public static void ResetCache() => symbols.Clear();
}
