using Tollaven.Engine;

namespace Tollaven;

/// <summary>A list that can be scrolled. A thin bar at its side shows how much more there is.</summary>
public sealed class ScrollList : Element
{
    const float Thumb = 10, Beside = 16;

    readonly Scroll scroll;

    public ScrollList(float gap = 12) : base("List")
    {
        Grow = 1;
        scroll = Add(new Scroll(new Column { Gap = gap, Padding = new(2, 2, 2, 8) }) { Margin = new(0, 0, Beside, 0), ClipRadius = 20 });
        Add(new ScrollThumb(scroll, "#C8924C", Thumb));
    }

    public override Element Content => scroll.Content;
    public Scroll Scroll => scroll;
}
