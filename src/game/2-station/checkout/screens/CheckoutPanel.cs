using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A panel that slides in at the right while the player serves somebody. The world next to it stays visible.</summary>
public abstract class CheckoutPanel : Element
{
    const double SlideTime = 0.18;
    const float Slide = 70;

    protected static readonly Colour Dim = "#A9D4D8", Bright = "#E4F4F2", Lit = "#A6F45C", Wrong = "#FF8570";

    /// <summary>A display behind glass.</summary>
    protected static readonly Finish Glass = new(24, new(0, "#04121E", "#78A8BE"), new(3, "#0A283C", "#144A62"),
        new(7, "#FFFFFF17", "#FFFFFF03") { Sides = new(5, 0), MostHeight = 36, Radius = 12 });

    protected CheckoutPanel(string name, Finish face) : base(name)
    {
        Anchor = Anchor.TopRight;
        Offset = new(-24, 92);
        Size = new(470, 640);
        Hit = Hit.Shield;
        Active = false;
        Add(new Panel(face));
    }

    protected void SlideIn()
    {
        if (!The.Hud.keptClear.Contains(this))
            The.Hud.keptClear.Add(this);
        Active = true;
        this.Tween("slide", SlideTime, t =>
        {
            Position = new Vector3(Slide * (1 - t), 0, 0);
            Opacity = t;
        }).Ease(Ease.CubicOut);
    }

    public void Close() => Active = false;

    protected static Finish Paper => StationUITheme.Finish(Style.Window) with { Boldness = 1 };

    protected void Title(string icon, string title)
    {
        Add(new IconView(icon)).Put(28, 27, 45, 45);
        Add(new Label(title, StationUITheme.Text(TextRole.Action, size: 30) with { Across = Align.Start, Lines = 1 })).Put(86, 30, 250, 40);
    }

    /// <summary>Adds a line of text, centred vertically at <c>middle</c>.</summary>
    protected Label Write(string text, float x, float middle, float width, float size, Colour colour,
        Align across = Align.Start, bool bold = false) =>
        Add(new Label(text, StationUITheme.Text(bold ? TextRole.Title : TextRole.Body, size: size) with
        { Colour = colour, Across = across, Lines = 1 }))
            .Put(x, middle - size * 0.7f, width, size * 1.4f);
}
