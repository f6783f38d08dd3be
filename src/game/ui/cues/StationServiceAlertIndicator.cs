/*
 * Marks a waiting node with a disc and a pointed tip, over it or at the frame's edge when it is
 * out of sight. Show and Hide only set state; Follow moves, turns and fades the pin, and lets go
 * of the target once it has faded. Each pin that Follow places adds its box to the shared placed
 * list, so pins followed earlier keep their places and later ones give way.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A pin over somebody who waits. At the edge of the screen its tip shows the way to him.</summary>
public sealed class StationServiceAlertIndicator : Element
{
    const float Disc = 38, Tip = 24;
    const float EdgeFollow = 14;
    const double AppearTime = 0.12, ReleaseHold = 0.35, ReleaseFade = 0.2;

    readonly WorldMark mark = new();
    readonly Shape pin;
    Vector2 way = Vector2.UnitY, place;
    double shownAt, releaseAt = -1;

    public StationServiceAlertIndicator(string icon) : base("Waits")
    {
        (Size, Active, Hit) = (new(2 * Disc), false, Hit.BranchThrough);
        pin = Add(new Shape(Draw));
        Add(new IconView(icon) { Margin = 17 });
    }

    /// <summary>What it stands for, while it is shown.</summary>
    public Node? Target { get; private set; }
    Vector3 offset;

    /// <summary>
    /// Can be called again and again: the same target keeps its fade-in and its place, and a
    /// pending release is called off. Only another target starts over.
    /// </summary>
    public void Show(Node target, Vector3 above, double now)
    {
        if (Target != target)
        {
            shownAt = now;
            place = default;
        }
        (Target, offset, releaseAt, Active) = (target, above, -1, true);
    }

    /// <summary>It stays for a moment: he may only have stepped forward.</summary>
    public void Hide(double now)
    {
        // Only the first call counts. Were the start moved by each repeated call, the fade might
        // never begin.
        if (releaseAt < 0)
            releaseAt = now;
    }

    /// <summary>Finds its place among those that have theirs already.</summary>
    internal void Follow(Rect frame, List<Rect> placed, double now, float delta)
    {
        // Full for 0.35 seconds after the release, then down to nothing within 0.2: at 0.45
        // seconds half is left.
        var left = releaseAt < 0 ? 1 : 1 - MathF.Max(0, (float)((now - releaseAt - ReleaseHold) / ReleaseFade));
        if (left <= 0 || Target.Alive() is not { IsActive: true } target)
        {
            (Target, Active) = (null, false);
            return;
        }
        var pixels = Canvas?.PixelsPerUnit ?? 1;
        var wanted = mark.PlaceOf(target.WorldPosition + offset, frame);
        if (mark.IsInSight)
            wanted.Y -= (Disc + Tip) * pixels; // the tip is what points
        // At the sides they stand below each other, elsewhere beside each other.
        var atSide = !mark.IsInSight && (wanted.X <= frame.X + 1 || wanted.X >= frame.Right - 1);
        wanted = FreePlace(wanted, 2.4f * Disc * pixels, atSide ? new(2, 1) : new(1, 2), frame, placed);
        // In sight it sticks to its goal at once; at the edge it glides, about a fifth of the way
        // per frame at 60 frames a second. The box in placed lies at the goal, not where the pin
        // is now.
        place = mark.IsInSight || place == default ? wanted : Vector2.Lerp(place, wanted, 1 - MathF.Exp(-EdgeFollow * delta));
        PutAt(place);
        Turn(mark.IsInSight ? Vector2.UnitY : mark.Way);
        Opacity = MathF.Min((float)((now - shownAt) / AppearTime), left);
        var pulse = 1 + 0.035f * MathF.Sin(7 * (float)(now - shownAt));
        Zoom = pulse;
    }

    /// <summary>As near as there is room beside the others.</summary>
    static Vector2 FreePlace(Vector2 wanted, float size, Vector2 dislike, Rect frame, List<Rect> placed)
    {
        // Stays so when no ring has room: the pin then overlaps others, but still shows.
        var best = wanted;
        for (var ring = 0; ring <= placed.Count; ring++)
        {
            var nearest = float.MaxValue;
            for (var down = -ring; down <= ring; down++)
            {
                for (var right = -ring; right <= ring; right++)
                {
                    if (Math.Max(Math.Abs(down), Math.Abs(right)) != ring)
                        continue;
                    var candidate = ring == 0
                        ? wanted
                        : Vector2.Clamp(wanted + new Vector2(right, down) * size, frame.Place, frame.Place + frame.Size);
                    // At a side, a dislike of (2, 1) makes one step right cost four times one step
                    // down, so the place below wins.
                    var away = ((candidate - wanted) * dislike).LengthSquared();
                    if (away < nearest && !Overlaps(placed, Around(candidate, size)))
                        (best, nearest) = (candidate, away);
                }
            }
            if (nearest < float.MaxValue)
                break;
        }
        placed.Add(Around(best, size));
        return best;
    }

    static bool Overlaps(List<Rect> placed, Rect box)
    {
        foreach (var other in placed)
        {
            if (other.Meets(box))
                return true;
        }
        return false;
    }

    static Rect Around(Vector2 centre, float size) => new(centre.X - size / 2, centre.Y - size / 2, size, size);

    void Turn(Vector2 to)
    {
        if (Vector2.DistanceSquared(way, to) < 1e-4f)
            return;
        way = to;
        pin.Redraw();
    }

    void Draw(Pen pen, Vector2 size)
    {
        var centre = size / 2;
        var across = new Vector2(-way.Y, way.X);
        pen.Shadow(new(1, 6, size.X - 2, size.Y - 2), Disc, 7, "#06243A59");
        // The base lies 24 from the centre, under the disc, so each disc has to be drawn after its
        // point. The outer tip reaches 62, just as far as Follow lifts the pin.
        void Point(float wide, float far, Colour colour) =>
            pen.Form([centre + way * far, centre + way * 24 + across * wide, centre + way * 24 - across * wide], colour, colour);
        Point(24, Disc + Tip, "#FFF1E2");
        pen.Disc(centre, Disc, "#FFFFFF", "#F3D9C4");
        Point(17, Disc + Tip - 7, "#E2241C");
        pen.Disc(centre, Disc - 4, "#FF6456", "#E2241C");
        pen.Disc(centre, Disc - 10, "#FFFDF6", "#F8E8D0");
    }
}
