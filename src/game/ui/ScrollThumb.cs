using Tollaven.Engine;

namespace Tollaven;

/// <summary>A thin bar at the right of a list that tells how much more there is.</summary>
public sealed class ScrollThumb : Panel
{
    public ScrollThumb(Scroll scroll, Colour colour, float width) : base(new(width / 2, new Coat(0, colour)))
    {
        (Anchor, Width, Opacity) = (Anchor.TopRight, width, 0);
        Add(new Watcher(this, scroll));
    }

    sealed class Watcher(ScrollThumb thumb, Scroll scroll) : Component
    {
        protected override void LateUpdate()
        {
            var (room, range) = (scroll.Bounds.Height, scroll.Range);
            thumb.Opacity = range > 1 ? 1 : 0;
            if (range <= 1)
                return;
            thumb.Height = MathF.Max(40, room * room / (room + range));
            thumb.Offset = new(0, (room - thumb.Height) * scroll.Share);
        }
    }
}
