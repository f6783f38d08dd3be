using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A pin over somebody who waits. At the edge of the screen its tip shows the way to him, and a number tells how many others wait there.
/// </summary>
public sealed class StationServiceAlertIndicator : Element
{
    const float Disc = 38, Tip = 20, Room = 104;
    const float EdgeFollow = 14;
    const float Afar = 15, Neighbours = 1.5f; // metres from the player, and from there so many of its rooms apart
    const double AppearTime = 0.12, ReleaseHold = 0.35, ReleaseFade = 0.2;

    readonly WorldMark mark = new();
    readonly ServiceCall call;
    readonly Shape pin;
    readonly Badge number = new() { Active = false };
    Waiting? caller;
    Vector2 way = Vector2.UnitY, place, wanted;
    double shownAt, releaseAt = -1;
    float strength;
    bool isAfar;
    int waiting;

    public StationServiceAlertIndicator(ServiceCall call) : base("Waits")
    {
        this.call = call;
        Size = new(2 * Disc);
        Active = false;
        Hit = Hit.BranchThrough;
        pin = Add(new Shape(Draw));
        Add(new IconView(call.Icon) { Margin = 17, Tint = call.Colour ?? Colour.White });
        Add(number);
    }

    /// <summary>What it stands for, while it is shown.</summary>
    public Node? Target => caller?.Node;

    public void Show(Waiting whose, double now)
    {
        if (caller != whose)
        {
            shownAt = now;
            place = default;
        }
        caller = whose;
        releaseAt = -1;
        Active = true;
    }

    /// <summary>The pin stays for a moment: whoever waited may only have stepped forward.</summary>
    public void Hide(double now)
    {
        if (releaseAt < 0)
            releaseAt = now;
    }

    /// <summary>Finds out where it leads. False when nobody waits there any more.</summary>
    internal bool Locate(Rect frame, double now)
    {
        strength = releaseAt < 0 ? 1 : 1 - MathF.Max(0, (float)((now - releaseAt - ReleaseHold) / ReleaseFade));
        if (strength <= 0 || caller is not { IsLive: true })
        {
            (caller, Active) = (null, false);
            return false;
        }
        var point = caller.PinPoint(call);
        wanted = mark.PlaceOf(point, frame);
        isAfar = Vector3.Distance(point, Game.App.Look.Camera.Place) > Afar;
        waiting = 1;
        return true;
    }

    /// <summary>One pin is enough for two that lead the same way.</summary>
    internal bool TakesIn(StationServiceAlertIndicator other)
    {
        var isSameWay = mark.IsInSight == other.mark.IsInSight && (mark.IsInSight
            ? isAfar && other.isAfar && Vector2.Distance(wanted, other.wanted) < Neighbours * Room * (Canvas?.PixelsPerUnit ?? 1)
            : mark.Way.X < 0 == other.mark.Way.X < 0);
        if (isSameWay)
            (waiting, other.Opacity) = (waiting + (other.releaseAt < 0 ? 1 : 0), 0);
        return isSameWay;
    }

    /// <summary>
    /// Finds its place among those that have theirs already. It shows neither before the one who is being served, nor where the
    /// lessons' pointer stands: pushed aside by that, it would cover the very thing.
    /// </summary>
    internal void Follow(MarkRoom room, Rect served, Rect? pointer, double now, float delta)
    {
        number.Active = waiting > 1;
        if (waiting > 1)
            number.Count = waiting;
        var pixels = Canvas?.PixelsPerUnit ?? 1;
        var size = Room * pixels;
        if (mark.IsInSight)
            wanted.Y -= (Disc + Tip) * pixels; // the tip is what points
        if (mark.IsInSight && pointer?.Grown(size / 2).Holds(wanted) == true)
        {
            Opacity = 0;
            return;
        }
        wanted = mark.IsInSight ? room.TakeNear(wanted, size) : room.TakeOnBorder(wanted, size);
        // It glides a little way along the edge, but never across the picture.
        var glides = !mark.IsInSight && Vector2.Distance(place, wanted) < size;
        place = glides ? Vector2.Lerp(place, wanted, 1 - MathF.Exp(-EdgeFollow * delta)) : wanted;
        PutAt(place);
        Turn(mark.IsInSight ? Vector2.UnitY : mark.Way);
        // Who stands right before the player needs no pin that points up his face.
        var isOnHisFace = !mark.IsInSight && mark.Way.Y < -0.7f && caller!.OnScreen.Holds(place);
        Opacity = isOnHisFace || served.Grown(Disc * pixels).Holds(place) ? 0 : MathF.Min((float)((now - shownAt) / AppearTime), strength);
        Zoom = 1 + 0.035f * MathF.Sin(7 * (float)(now - shownAt));
    }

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
        void Point(float wide, float far, Colour colour) =>
            pen.Form([centre + way * far, centre + way * 24 + across * wide, centre + way * 24 - across * wide], colour, colour);
        Point(24, Disc + Tip, "#FFF1E2");
        pen.Disc(centre, Disc, "#FFFFFF", "#F3D9C4");
        var colour = call.Colour ?? "#E2241C";
        Point(17, Disc + Tip - 7, colour);
        pen.Disc(centre, Disc - 4, call.Colour?.Mix(Colour.White, 0.25f) ?? "#FF6456", colour);
        pen.Disc(centre, Disc - 10, "#FFFDF6", "#F8E8D0");
    }
}
