using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The price tag on a board's edge. A look at it and a press opens the price panel.</summary>
public sealed class ProdutPriceSettingEntry(Label price) : InteractableObject
{
    const float UnitsPerMetre = 400;

    OrderItemData? orderItemData;

    public override bool ConditionForFrame =>
        orderItemData != null && ProductSettings.Instance != null && !SimulationSceneComponents.Instance!.playerComponents.IsHaveProductBoxInHand;
    public override string ActionSprite => "PriceTag";

    /// <summary>Writes on a plate. Its room to aim at reaches out to the front of the cabinet, through a cooler's door.</summary>
    public static ProdutPriceSettingEntry Make(Node tag, float front)
    {
        var canvas = new Canvas("Price") { UnitsPerMetre = UnitsPerMetre, Size = new(80, 32), Position = new(0, 0, 0.014f) };
        var price = canvas.Add(new Label("", StationUITheme.Hud(28, StationUITheme.HudInk, Align.Centre)) { Verbatim = true });
        tag.Add(canvas);
        var reach = front - tag.Position.Z;
        tag.Add(new BoxCollider(new(0.24f, 0.12f, reach)) { Centre = new(0, 0, reach / 2), Trigger = true });
        tag.Active = false;
        return tag.Add(new ProdutPriceSettingEntry(price));
    }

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

    public void ChangePrice() => price.Text = StationCurrencyFormatter.Full(orderItemData!.unitSalePrice);

    public override void Interact()
    {
        base.Interact();
        ProductSettings.Instance!.Open(orderItemData!, this);
    }
}
