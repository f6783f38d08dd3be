/*
 * Draws a round pin with an icon, a tip that points along a screen direction and a badge for the
 * number waiting. StationServiceAlertIndicator sets the caller and reuses the pin for later
 * callers with the same call. While the pin is placed, it passes in the count and direction each
 * frame, so Turn redraws only on a real change.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The pin of somebody who waits for the player. Its number shows how many people wait in the same direction.</summary>
public sealed class ServicePin : Element
{
    public const float Disc = 38, Tip = 20;

    readonly Shape shape;
    readonly Badge number = new() { Active = false };
    Vector2 way = Vector2.UnitY;

    public ServicePin(ServiceCall call) : base("Waits")
    {
        Call = call;
        Size = new(2 * Disc);
        Active = false;
        Hit = Hit.BranchThrough;
        shape = Add(new Shape(Draw));
        Add(new IconView(call.Icon) { Margin = 17, Tint = call.Colour ?? Colour.White });
        Add(number);
    }

    public ServiceCall Call { get; }
    /// <summary>Null while nobody needs this pin.</summary>
    public Waiting? Caller { get; internal set; }

    /// <summary>Turns the tip this way on the screen.</summary>
    public void Turn(Vector2 to)
    {
        // The limit is a distance of 0.01. Skipped turns leave the old direction in place, so a
        // slow drift adds up and still gets drawn.
        if (Vector2.DistanceSquared(way, to) < 1e-4f)
            return;
        way = to;
        shape.Redraw();
    }

    public void Count(int waiting)
    {
        number.Active = waiting > 1;
        if (number.Active)
            number.Count = waiting;
    }

    void Draw(Pen pen, Vector2 size)
    {
        var centre = size / 2;
        var across = new Vector2(-way.Y, way.X);
        pen.Shadow(new(1, 6, size.X - 2, size.Y - 2), Disc, 7, "#06243A59");
        // The base lies 24 from the centre. With a half width of 24 its corners are about 34 out,
        // so the disc of radius 38 drawn later hides them.
        void Point(float wide, float far, Colour colour) =>
            pen.Form([centre + way * far, centre + way * 24 + across * wide, centre + way * 24 - across * wide], colour, colour);
        Point(24, Disc + Tip, "#FFF1E2");
        pen.Disc(centre, Disc, "#FFFFFF", "#F3D9C4");
        var colour = Call.Colour ?? "#E2241C";
        Point(17, Disc + Tip - 7, colour);
        pen.Disc(centre, Disc - 4, Call.Colour?.Mix(Colour.White, 0.25f) ?? "#FF6456", colour);
        pen.Disc(centre, Disc - 10, "#FFFDF6", "#F8E8D0");
    }
}
