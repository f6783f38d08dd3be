using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The cart on the tablet's screen, with the total price and the button that buys everything.</summary>
public sealed class TabletCart : Element
{
    static readonly TextStyle help = Text(24, NavInk, weight: "600SemiBold") with { Wrap = true, Lines = 3 };
    static readonly TextStyle shortHelp = help with { Colour = StationUITheme.Loss };
    static readonly TextStyle total = Heavy(42, Ink), shortTotal = Heavy(42, StationUITheme.Loss);

    readonly OrderCartManager cart;
    readonly LocalizedText cartHeading;
    readonly Scroll list;
    readonly List<OrderInChartUI> rows = [];
    readonly Element emptyCart;
    readonly PictureView helpIcon;
    readonly Label helpText, totalPriceText;

    public TabletCart(OrderCartManager cart) : base("Cart")
    {
        this.cart = cart;
        Add(new Panel(White with { Radius = 22 }));
        Add(Icon("Cart")).Put(22, 20, 45, 45);
        cartHeading = Add(new LocalizedText("Cart ({0})", Text(34, Ink), 0)).Put(80, 18, 260, 52);
        OnboardingClearButton = Add(new TabletButton("Clear", Grey with { Radius = 16 }, cart.ClearOrders)).Put(354, 18, 58, 52);
        OnboardingClearButton.Add(Icon("Trash", margin: 12));

        list = Add(new Scroll(new Column()) { WheelStep = OrderInChartUI.RowHeight / 2 }.Put(8, 86, 418, 3 * OrderInChartUI.RowHeight));
        list.Add(new ScrollThumb(list, Thumb, 6));
        emptyCart = Add(new Element("Empty cart"));
        emptyCart.Add(Icon("CartWhite", Muted.Fade(0.25f))).Put(167, 220, 100, 100);
        emptyCart.Add(new Label("Your cart is empty", Plain(24, NavInk) with { Across = Align.Centre })).Put(20, 330, 394, 60);

        helpIcon = Add(Icon("Truck")).Put(24, 598, 48, 48);
        helpText = Add(new Label("", help)).Put(90, 578, 320, 88);
        Add(new Panel(TotalWell)).Put(20, 680, 394, 82);
        Add(new Label("Total", Text(28, NavInk, weight: "600SemiBold"))).Put(44, 680, 130, 82);
        totalPriceText = Add(new Label("", total)).Put(180, 680, 212, 82);

        OnboardingBuyButton = Add(new TabletButton("Buy", Green, Buy).Put(20, 782, 394, 122));
        var buyIcon = Icon("CartWhite");
        buyIcon.Size = new(52);
        OnboardingBuyButton.Add(new Row
        {
            Anchor = Anchor.Centre,
            Height = 122,
            Gap = 18,
            Content = { buyIcon, new Label("BUY", Heavy(50, Colour.White, Align.Centre) with { Spacing = 0.02f }) },
        });
        cart.Changed.Add(ShowOrders);
        ShowOrders(null);
        Add(new EachFrame(ShowState));
    }

    public Button OnboardingBuyButton { get; }
    public Button OnboardingClearButton { get; }
    /// <summary>True if the goods that are shown are delivered to the boat market.</summary>
    public bool GoesToHarbour { get; set; }

    void Buy()
    {
        if (cart.CanBuy)
            cart.GiveOrders();
        else
            The.Orders.orderComputerUI.OfferMoneyPacks("cart", cart.totalPrice);
    }

    void ShowOrders(OrderCartManager.Orders? changed)
    {
        foreach (var gone in rows.Where(row => !cart.orders.Contains(row.order)))
            gone.Destroy();
        rows.RemoveAll(row => row.IsDestroyed);
        foreach (var order in cart.orders.Skip(rows.Count))
        {
            rows.Add(list.Content.Add(new OrderInChartUI(order, cart)));
            rows[^1].UpdateTotalPrice();
        }
        if (rows.Find(row => row.order == changed) is { } shown)
        {
            shown.UpdateTotalPrice();
            list.Show(shown);
        }
        cartHeading.Set("Cart ({0})", $"<color=#238BFF>{cart.UniqueItemCount}</color>");
        totalPriceText.Text = StationCurrencyFormatter.Full(cart.totalPrice);
        emptyCart.Active = OnboardingClearButton.Disabled = !cart.HasOrders;
    }

    /// <summary>Shows whether the player can pay, and where or whether something is being delivered.</summary>
    void ShowState()
    {
        var isShort = cart.OnboardingMissingFunds > 0;
        OnboardingBuyButton.Disabled = !cart.HasOrders || isShort && !OrderComputerUI.MoneyPacksOffered;
        (totalPriceText.Style, helpText.Style) = isShort ? (shortTotal, shortHelp) : (total, help);
        var (text, icon) = isShort ? ("Not enough cash", "Warning")
            : !cart.HasOrders && cart.IsAnythingOnItsWay ? ("Stock is on the way", "Check")
            : GoesToHarbour ? ("Supplies will be delivered to your Boat Market's street door.", "Truck")
            : ("Delivered to your station", "Truck");
        if (!helpText.Show(text))
            return;
        (helpIcon.Picture, helpIcon.Scale) = (StationUITheme.Icon(icon), Vector3.One);
        helpIcon.Punch(0.4f, 0.5);
    }
}
