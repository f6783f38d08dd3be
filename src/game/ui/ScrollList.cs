/*
 * Puts a scrolling column and a thumb side by side; a nested component sizes and moves the thumb
 * in each LateUpdate from what the scroll reports, so whoever fills Content need not tell it.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A list longer than its room. A thin thumb at its side tells how much more there is.</summary>
public sealed class ScrollList : Element
{
    const float Thumb = 10, Beside = 16;

    readonly Scroll scroll;
    readonly Panel thumb;

    public ScrollList(float gap = 12) : base("List")
    {
        Grow = 1;
        scroll = Add(new Scroll(new Column { Gap = gap, Padding = new(2, 2, 2, 8) }) { Margin = new(0, 0, Beside, 0), ClipRadius = 20 });
        thumb = Add(new Panel(new(Thumb / 2, new Coat(0, "#C8924C"))) { Anchor = Anchor.TopRight, Width = Thumb });
        Add(new Watcher(this));
    }

    public override Element Content => scroll.Content;
    public Scroll Scroll => scroll;

    sealed class Watcher(ScrollList list) : Component
    {
        protected override void LateUpdate()
        {
            var (room, range) = (list.scroll.Bounds.Height, list.scroll.Range);
            list.thumb.Active = range > 1;
            if (range <= 1)
                return;
            // With 400 of room and 1200 of range it is 100 high, and at a Share of 0.5 it stands
            // 150 down. The 40 keeps it visible in very long lists.
            list.thumb.Height = MathF.Max(40, room * room / (room + range));
            list.thumb.Offset = new(0, (room - list.thumb.Height) * list.scroll.Share);
        }
    }
}
