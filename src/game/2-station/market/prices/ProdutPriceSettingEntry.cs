using Tollaven.Engine;

namespace Tollaven;

/// <summary>The price tag on a board's edge.</summary>
public sealed class ProdutPriceSettingEntry(Canvas canvas, Label price) : PriceSettingEntry(price)
{
    const float UnitsPerMetre = 320;

    /// <summary>Adds the plate, its text and a collider that is larger than the plate, so that it is easy to aim at.</summary>
    public static ProdutPriceSettingEntry Make(Node tag)
    {
        var canvas = new Canvas("Price") { UnitsPerMetre = UnitsPerMetre, Size = new(80, 32), Position = new(0, 0, 0.014f) };
        var price = canvas.Add(new Label("", StationUITheme.Hud(28, StationUITheme.HudInk, Align.Centre)) { Verbatim = true });
        tag.Add(Game.App.Assets.Model("price_tag").Make());
        tag.Add(canvas);
        tag.Add(new BoxCollider(new(0.38f, 0.18f, 0.04f)) { Trigger = true });
        tag.Active = false;
        return tag.Add(new ProdutPriceSettingEntry(canvas, price));
    }

    /// <summary>False from afar, where only the plate is drawn.</summary>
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
