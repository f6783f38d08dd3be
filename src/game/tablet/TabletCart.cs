/*
 * Shows the player's cart as a scrolling list of rows with a total and buttons to buy or clear.
 * The OrderCartManager owns the orders; this view keeps only one row for each and sends presses
 * back to the cart. When cart.Changed is raised, ShowOrders brings rows, heading and total into
 * line with the cart. The nested Watcher looks at CanBuy every frame and sets the Buy button and
 * the colour of the total by it.
 */
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>What the player is about to buy, and what it costs.</summary>
sealed class TabletCart : Element
{
    const float RowHeight = 164;

    readonly OrderCartManager cart;
    readonly LocalizedText heading;
    readonly Scroll list;
    /// <summary>
    /// Runs in the same order as cart.orders. ShowOrders relies on that when it looks for orders
    /// that have no row yet.
    /// </summary>
    readonly List<OrderInChartUI> rows = [];
    readonly Element emptyCart;
    readonly Label totalPriceText;
    readonly TabletButton buyButton, clearButton;

    public TabletCart(OrderCartManager cart) : base("Cart")
    {
        this.cart = cart;
        Add(new Panel(White with { Radius = 22 }));
        Add(new PictureView(StationUITheme.Icon("Cart")) { Sizing = Sizing.Visible }).Put(22, 20, 45, 45);
        heading = Add(new LocalizedText("Cart ({0})", Text(34, Ink), 0)).Put(80, 18, 260, 52);
        clearButton = Add(new TabletButton("Clear", Grey with { Radius = 16 }, cart.ClearOrders).Put(354, 18, 58, 52));
        clearButton.Add(new PictureView(StationUITheme.Icon("Trash")) { Margin = 12, Sizing = Sizing.Visible });

        // Exactly three rows high, and one turn of the wheel moves half a row.
        list = Add(new Scroll(new Column()) { WheelStep = RowHeight / 2 }.Put(8, 86, 418, 3 * RowHeight));
        emptyCart = Add(new Label("Your cart is empty", Plain(24, Muted) with { Across = Align.Centre })).Put(20, 250, 394, 60);

        Add(new PictureView(StationUITheme.Icon("Truck")) { Sizing = Sizing.Visible }).Put(24, 598, 48, 48);
        Add(new Label("Delivered to your station", Text(24, NavInk, weight: "600SemiBold") with { Wrap = true, Lines = 2 })).Put(90, 590, 310, 64);
        Add(new Panel(TotalWell)).Put(20, 680, 394, 82);
        Add(new Label("Total", Text(28, NavInk, weight: "600SemiBold"))).Put(44, 680, 150, 82);
        totalPriceText = Add(new Label("", Heavy(42, Ink))).Put(170, 680, 222, 82);

        buyButton = Add(new TabletButton("Buy", Green, Buy).Put(20, 782, 394, 122));
        buyButton.Add(new Row
        {
            Anchor = Anchor.Centre,
            Height = 122,
            Gap = 18,
            Content =
            {
                new PictureView(StationUITheme.Icon("CartWhite")) { Size = new(52), Sizing = Sizing.Visible },
                new Label("BUY", Heavy(50, Colour.White, Align.Centre) with { Spacing = 0.02f }),
            },
        });
        // Comes after the labels, list and buttons are made, because ShowOrders writes to them.
        // The direct call fills in what the cart holds already, without waiting for a change.
        cart.Changed.Add(ShowOrders);
        ShowOrders();
        Add(new Watcher(this));
    }

    /// <summary>
    /// Checks nothing itself: the Watcher keeps the button disabled while CanBuy is false.
    /// </summary>
    void Buy()
    {
        cart.GiveOrders();
        SoundManager.PlayEffect(Sounds.purchase);
    }

    void ShowOrders()
    {
        // Rows are destroyed first and taken out of the list afterwards, since a list must not be
        // changed while it is being walked.
        foreach (var gone in rows.Where(row => !cart.orders.Contains(row.order)))
            gone.Destroy();
        rows.RemoveAll(row => row.IsDestroyed);
        // The rows left stand for the first orders, so whatever lies beyond their number is new.
        // With rows A, B, C and orders A, C, D, B goes, two rows stay, and skipping two leaves D.
        // This holds only while new orders join at the end.
        foreach (var order in cart.orders.Skip(rows.Count))
        {
            rows.Add(list.Content.Add(new OrderInChartUI(order, cart) { Height = RowHeight }));
            list.Show(rows[^1]);
        }
        // Old rows too, as the count of an order may have changed while its row stayed.
        foreach (var row in rows)
            row.Refresh();
        // The number goes in as an argument with its colour tag, so the text to be translated
        // stays the same for every count.
        heading.Set("Cart ({0})", $"<color=#238BFF>{cart.UniqueItemCount}</color>");
        totalPriceText.Text = StationCurrencyFormatter.Full(cart.totalPrice);
        // One condition for both: an empty cart shows its message and has nothing to clear.
        emptyCart.Active = clearButton.Disabled = !cart.HasOrders;
    }

    sealed class Watcher(TabletCart view) : Component
    {
        protected override void Update()
        {
            // Asked every frame, so the button follows CanBuy even when no change of the cart is
            // reported.
            view.buyButton.Disabled = !view.cart.CanBuy;
            // An empty cart keeps the normal colour, even if it cannot be bought.
            var colour = view.cart.HasOrders && !view.cart.CanBuy ? StationUITheme.Loss : Ink;
            if (view.totalPriceText.Style.Colour != colour)
                view.totalPriceText.Style = view.totalPriceText.Style with { Colour = colour };
        }
    }
}

/// <summary>One kind of goods in the cart, with as many boxes as the player wants.</summary>
sealed class OrderInChartUI : Element
{
    public readonly OrderCartManager.Orders order;
    readonly Label totalCountText, priceText;

    public OrderInChartUI(OrderCartManager.Orders order, OrderCartManager cart) : base(order.data.itemName)
    {
        this.order = order;
        var data = order.data;
        Add(new PictureView(Game.App.Assets.Picture(data.picture)) { Sizing = Sizing.Visible }).Put(14, 20, 84, 104);
        Add(new Label(data.DisplayName, Text(24, Ink))).Put(106, 16, 246, 32);
        if (!data.isFuel)
            Add(new LocalizedText("{0} / BOX", Plain(21, Muted), data.itemCount)).Put(106, 50, 246, 28);
        var remove = Add(new TabletButton($"Remove {data.itemName}", Clear, () => cart.SetCount(order, 0)).Put(358, 12, 44, 40));
        remove.Add(new PictureView(StationUITheme.Icon("Close")) { Tint = Muted, Margin = 12, Sizing = Sizing.Visible });
        // With one box left this asks for zero, the same call as Remove. The row goes only when
        // ShowOrders no longer finds its order in the cart.
        Step("Minus", $"Less {data.itemName}", 106, () => cart.SetCount(order, order.count - 1));
        Step("Plus", $"More {data.itemName}", 183, () => cart.SetCount(order, order.count + 1));
        // Fills the gap between the two step buttons: Minus ends at 106 + 36 = 142 and Plus begins
        // at 183.
        totalCountText = Add(new Label("", Text(24, Ink, Align.Centre))).Put(142, 89, 41, 36);
        priceText = Add(new Label("", Text(28, Ink, Align.End))).Put(230, 89, 164, 36);
        Add(new Panel(new(0, new Coat(0, Muted.Fade(0.16f))))).Put(22, 155, 374, 1);
    }

    void Step(string icon, string name, float x, Action change)
    {
        var button = Add(new TabletButton(name, Grey, change) { HitMargin = 8 }.Put(x, 89, 36, 36));
        button.Add(new PictureView(StationUITheme.Icon(icon)) { Tint = Ink, Margin = 10, Sizing = Sizing.Visible });
    }

    /// <summary>
    /// Reads the order afresh, so it must run after each change of count. Three boxes at 12.50 show
    /// 37.50.
    /// </summary>
    public void Refresh()
    {
        totalCountText.Show($"{order.count}");
        priceText.Text = StationCurrencyFormatter.Full(order.price * order.count);
    }
}
