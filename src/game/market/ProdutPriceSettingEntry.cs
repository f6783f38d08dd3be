using Tollaven.Engine;

namespace Tollaven;

/// <summary>A price that hangs in the world and follows the player's decisions. A look at it and a press opens the price panel.</summary>
public abstract class PriceSettingEntry(Label price) : InteractableObject
{
    protected OrderItemData? orderItemData;

    public override bool ConditionForFrame => orderItemData != null && !SimulationSceneComponents.Instance!.playerComponents.IsHaveProductBoxInHand;
    public override string ActionSprite => "PriceTag";
    public override bool AnswersTaps => true;

    protected override void Update() => ChangePrice();

    protected void ChangePrice()
    {
        if (orderItemData != null)
            price.Show($"${orderItemData.unitSalePrice:0.00}");
    }

    public override void Interact()
    {
        base.Interact();
        ProductSettings.Instance!.Open(orderItemData!);
    }
}

/// <summary>The price tag on a board's edge.</summary>
public sealed class ProdutPriceSettingEntry(Canvas canvas, Label price) : PriceSettingEntry(price)
{
    const float UnitsPerMetre = 320;

    /// <summary>Writes on a plate. A look just past it still means it.</summary>
    public static ProdutPriceSettingEntry Make(Node tag)
    {
        var canvas = new Canvas("Price") { UnitsPerMetre = UnitsPerMetre, Size = new(80, 32), Position = new(0, 0, 0.014f) };
        var price = canvas.Add(new Label("", StationUITheme.Hud(28, StationUITheme.HudInk, Align.Centre)) { Verbatim = true });
        tag.Add(canvas);
        tag.Add(new BoxCollider(new(0.38f, 0.18f, 0.04f)) { Trigger = true });
        tag.Active = false;
        return tag.Add(new ProdutPriceSettingEntry(canvas, price));
    }

    /// <summary>From afar only the plate is drawn.</summary>
    public bool IsLegible { set => canvas.Active = value; }

    public void Open(OrderItemData data)
    {
        orderItemData = data;
        ChangePrice();
        Node.Active = true;
    }

    public void Close()
    {
        orderItemData = null;
        Node.Active = false;
    }
}

/// <summary>The board on the forecourt where the player sets what a litre of fuel costs.</summary>
public sealed class FuelPriceSettingsEntry : PriceSettingEntry
{
    const float UnitsPerMetre = 200;
    const float Slope = 62; // of the desk it is written on

    FuelPriceSettingsEntry(Label price) : base(price) => orderItemData = Array.Find(Catalogue.Items, item => item.isFuel);

    public override string ActionSprite => "FuelPriceTag";

    public static void Install(Node board)
    {
        var canvas = new Canvas("Price") { UnitsPerMetre = UnitsPerMetre, Size = new(200, 80), Rotation = Geometry.Turn(0, -Slope) };
        var price = canvas.Add(new Label("", StationUITheme.Hud(62, Colour.White, Align.Centre)) { Verbatim = true });
        board.Find("Price")!.Add(canvas);
        board.Find("Solid")!.Layer = Layers.Interactable;
        board.Add(new FuelPriceSettingsEntry(price));
    }
}
