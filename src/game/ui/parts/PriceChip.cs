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
        picture = Add(new IconView(icon) { Width = size * 1.3f });
        this.amount = Add(new Label(amount, StationUITheme.Text(TextRole.Body, size: size)));
    }

    public string Amount { get => amount.Text; set => amount.Text = value; }
    public string Icon { set => picture.Picture = StationUITheme.Icon(value); }
}
