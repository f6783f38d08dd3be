using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A row of the cart: one item with its quantity and price.</summary>
sealed class OrderInChartUI : Element
{
    public const float RowHeight = 164;

    public readonly OrderCartManager.Orders order;
    readonly Element picture;
    readonly TabletStepper stepper;
    readonly Label priceText;

    public OrderInChartUI(OrderCartManager.Orders order, OrderCartManager cart) : base(order.data.itemName)
    {
        this.order = order;
        Height = RowHeight;
        var data = order.data;
        picture = Add(Artwork(PictureOf(data, cart.harbour))).Put(14, 20, 84, 104);
        Add(new Label(data.itemName, Text(24, Ink))).Put(106, 16, 246, 32);
        Add(ContentsCaption(data, 21)).Put(106, 50, 246, 28);
        Add(new TabletButton($"Remove {data.itemName}", Clear, () => cart.RemoveOrder(data))).Put(358, 12, 44, 40)
            .Add(Icon("Close", Muted, 12));
        stepper = Add(new TabletStepper(data.itemName, () => cart.DecreaseAnOrderCount(data), () => cart.AddNewOrder(data))
            .Put(106, 89, 113, 36));
        stepper.Plus.Disabled = data.NeedsAdvert;
        priceText = Add(new Label("", Text(28, Ink, Align.End))).Put(230, 89, 164, 36);
        Add(new Panel(Divider)).Put(22, 155, 374, 2);
    }

    /// <summary>Updates quantity and price. The picture jumps, so that the player notices which row changed.</summary>
    public void UpdateTotalPrice()
    {
        stepper.Show(order.count);
        priceText.Text = StationCurrencyFormatter.Full(order.Total);
        picture.Scale = Vector3.One;
        picture.Punch(0.2f, 0.3);
    }
}
