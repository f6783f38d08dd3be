using Tollaven.Engine;

namespace Tollaven;

/// <summary>A small pill that says what something costs or gives: an icon and an amount.</summary>
public sealed class PriceChip : Row
{
    public PriceChip(string icon, string amount, float size) : base("Price")
    {
        Height = size * 1.7f;
        Gap = 8;
        Padding = new(14, 2, 18, 4);
        this.On(Style.Card, size);
        Add(new IconView(icon) { Width = size * 1.3f });
        Add(new Label(amount, StationUITheme.Text(TextRole.Body, size: size)));
    }
}
