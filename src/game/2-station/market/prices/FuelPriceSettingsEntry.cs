using Tollaven.Engine;

namespace Tollaven;

/// <summary>The board on the forecourt where the player sets what a litre of fuel costs.</summary>
public sealed class FuelPriceSettingsEntry : PriceSettingEntry
{
    const float UnitsPerMetre = 200;
    const float Slope = 62; // degrees, like the desk under it

    FuelPriceSettingsEntry(Label price) : base(price) => orderItemData = Catalogue.AnyFuel;

    public override bool ConditionForFrame => true;
    public override string? FreeHandsHint => The.Player.IsHaveBoxInHand ? The.Player.FreeHandsHint : null;
    public override string ActionSprite => "FuelPriceTag";

    public static void Install(Node board)
    {
        var canvas = new Canvas("Price") { UnitsPerMetre = UnitsPerMetre, Size = new(200, 80), Rotation = Geometry.Turn(0, -Slope) };
        var price = canvas.Add(new Label("", StationUITheme.Hud(62, Colour.White, Align.Centre)) { Verbatim = true });
        board.Part("Price").Add(canvas);
        board.Part("Solid").Layer = Layers.Interactable;
        board.Add(new FuelPriceSettingsEntry(price));
    }
}
