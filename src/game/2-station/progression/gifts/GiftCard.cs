using Tollaven.Engine;

namespace Tollaven;

/// <summary>A card with the picture and the amount of one gift.</summary>
public sealed class GiftCard : Column
{
    readonly Label amount;

    public GiftCard(string icon) : base("Gift")
    {
        Padding = new(14, 22, 14, 18);
        Gap = 8;
        this.On(Style.Card);
        Picture = Add(new IconView(icon) { Grow = 1 });
        amount = Add(new Label("", StationUITheme.Text(TextRole.Title, size: 40)) { Height = 52 });
    }

    public PictureView Picture { get; }
    public string Amount { set => amount.Text = value; }
}
