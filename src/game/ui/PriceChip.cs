using Tollaven.Engine;

namespace Tollaven;

/// <summary>A small pill that says what something costs or gives: an icon and an amount.</summary>
public sealed class PriceChip : Row
{
    readonly PictureView picture;
    readonly Label amount;

    public PriceChip(string icon, string amount = "", float size = 26) : base("Price")
    {
        (Height, Gap, Padding) = (size * 1.7f, 8, new(14, 2, 18, 4));
        this.On(Style.Card, size);
        picture = Add(new PictureView(StationUITheme.Icon(icon)) { Width = size * 1.3f, Sizing = Sizing.Visible });
        this.amount = Add(new Label(amount, StationUITheme.Text(TextRole.Body, size: size)));
    }

    public string Amount { get => amount.Text; set => amount.Text = value; }
    public string Icon { set => picture.Picture = StationUITheme.Icon(value); }
}

/// <summary>The red mark at a corner that wants attention: "!", or a number of things.</summary>
public sealed class Badge : Element
{
    static readonly Finish finish = new(99, new(0, "#53281859") { Down = 2 }, new(0, "#FFFFFF", "#FFE5D0"), new(1.5f, "#FF6456", "#E92516"));

    readonly Label label;

    public Badge(string text = "!") : base("Badge")
    {
        (Size, Anchor, Pivot) = (new(31), Anchor.TopRight, new(0.66f, 0.6f));
        Add(new Panel(finish));
        label = Add(new Label(text, new(StationUITheme.HudFont, 21)));
    }

    public string Text { set => label.Text = value; }
}
