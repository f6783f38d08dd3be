using Tollaven.Engine;

namespace Tollaven;

/// <summary>A list that can be scrolled. A thin bar at its side shows how much more there is.</summary>
public sealed class ScrollList : Element
{
    const float ThumbWidth = 10, ThumbSpace = 16;

    readonly Scroll scroll;

    public ScrollList(float gap = 12) : base("List")
    {
        Grow = 1;
        var column = new Column { Gap = gap, Padding = new(2, 2, 2, 8) };
        scroll = Add(new Scroll(column) { Margin = new(0, 0, ThumbSpace, 0), ClipRadius = 20 });
        Add(new ScrollThumb(scroll, "#C8924C", ThumbWidth));
    }

    public override Element Content => scroll.Content;
    public Scroll Scroll => scroll;
}
