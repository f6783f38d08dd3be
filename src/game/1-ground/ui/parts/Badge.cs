using Tollaven.Engine;

namespace Tollaven;

/// <summary>A red mark at the corner of something that needs attention, with "!" or a number.</summary>
public sealed class Badge : Element
{
    static readonly Finish finish =
        new(99, new(0, "#53281859") { Down = 2 }, new(0, "#FFFFFF", "#FFE5D0"), new(1.5f, "#FF6456", "#E92516"));

    readonly Label label;

    public Badge() : base("Badge")
    {
        Size = new(31);
        Anchor = Anchor.TopRight;
        Pivot = new(0.66f, 0.6f);
        Add(new Panel(finish));
        label = Add(new Label("!", new(StationUITheme.HudFont, 21)));
    }

    public string Text { set => label.Text = value; }
    public int Count { set => label.Show($"{value}"); }
}
