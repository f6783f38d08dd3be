using Tollaven.Engine;

namespace Tollaven;

/// <summary>A thin bar at the right of a list that shows how much more there is.</summary>
public sealed class ScrollThumb : Panel
{
    public ScrollThumb(Scroll scroll, Colour colour, float width) : base(new(width / 2, new Coat(0, colour)))
    {
        Anchor = Anchor.TopRight;
        Width = width;
        Opacity = 0;
        Add(new EachFrame(() => Follow(scroll)));
    }

    void Follow(Scroll scroll)
    {
        var (room, range) = (scroll.Bounds.Height, scroll.Range);
        Opacity = range > 1 ? 1 : 0;
        if (range <= 1)
            return;
        Height = MathF.Max(40, room * room / (room + range));
        Offset = new(0, (room - Height) * scroll.Share);
    }
}
