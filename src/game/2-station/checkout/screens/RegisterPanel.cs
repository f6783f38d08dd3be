using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lists the goods while they are scanned, with their prices and the sum so far.</summary>
public sealed class RegisterPanel : CheckoutPanel
{
    const int Rows = 5;

    static readonly Finish
        waiting = StationUITheme.Finish(Style.Row, 20),
        last = new(20, new(0, "#78BA5C") { Down = 3 }, new(0, "#FFFFFF", "#ECC88E"), new(2, "#F0FCDC", "#D4F0B4")),
        ring = new(15, new(0, "#CEA468", "#FAE2B4"), new(3, "#FAE8C6"));

    readonly List<Line> lines = [];
    readonly Label count, total;

    public RegisterPanel() : base("Register", Paper)
    {
        Title("Register", "REGISTER");
        var pill = Add(new Panel(StationUITheme.Finish(Style.Buy, 22))).Put(358, 28, 86, 44);
        count = pill.Add(new Label("", StationUITheme.TextOn(Style.Buy, 24)));
        for (var i = 0; i < Rows; i++)
            lines.Add(Add(new Line()).Put(26, 86 + i * 82, 418, 74));
        Add(new Panel(Glass)).Put(26, 508, 418, 104);
        Write("TOTAL", 50, 560, 150, 26, Dim, bold: true);
        total = Write("", 180, 560, 240, 54, Lit, Align.End, bold: true);
    }

    public void Open(IReadOnlyList<Goods> goods)
    {
        for (var i = 0; i < Rows; i++)
        {
            lines[i].Active = i < goods.Count;
            if (i < goods.Count)
                lines[i].Show(goods[i]);
        }
        SlideIn();
    }

    /// <summary>Updates the list, and highlights the product that was scanned last.</summary>
    public void Show(IReadOnlyList<Goods> goods, List<DeliveryItemType> left, DeliveryItemType? scanned, int sum)
    {
        for (var i = 0; i < Math.Min(Rows, goods.Count); i++)
            lines[i].Mark(!left.Contains(goods[i].product), goods[i].product == scanned);
        count.Show($"{goods.Count - left.Count}/{goods.Count}");
        total.Text = StationCurrencyFormatter.FullCents(sum);
    }

    sealed class Line : Element
    {
        readonly Panel face;
        readonly PictureView picture, check;
        readonly Label name, price;
        readonly Panel open;

        public Line() : base("Line")
        {
            face = Add(new Panel(waiting));
            picture = Add(new PictureView { Sizing = Sizing.Visible }).Put(8, 8, 60, 58);
            name = Add(new Label("", StationUITheme.Text(TextRole.Body, size: 24) with { Across = Align.Start, Lines = 1 }))
                .Put(82, 16, 190, 40);
            price = Add(new Label("", StationUITheme.Text(TextRole.Body, size: 26) with { Across = Align.End, Lines = 1 }))
                .Put(258, 16, 100, 40);
            check = Add(new IconView("Check")).Put(373, 21, 32, 32);
            open = Add(new Panel(ring)).Put(374, 22, 30, 30);
        }

        public void Show(Goods goods)
        {
            picture.Picture = App.Assets.Picture(goods.product.data.picture);
            name.Text = goods.product.data.itemName;
            price.Text = StationCurrencyFormatter.FullCents(goods.cents);
        }

        public void Mark(bool isScanned, bool isLast)
        {
            face.Finish = isLast ? last : waiting;
            (picture.Opacity, name.Opacity) = isScanned ? (1, 1) : (0.45f, 0.7f);
            price.Active = isScanned;
            check.Active = isScanned;
            open.Active = !isScanned;
        }
    }
}
