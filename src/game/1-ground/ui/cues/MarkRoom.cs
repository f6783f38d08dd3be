using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps pins and pointers from covering each other: each gets the nearest free place. All values are in window pixels.</summary>
sealed class MarkRoom
{
    const float SideRim = 58; // in units of the HUD
    const float TopShare = 0.18f, FootShare = 0.24f; // shares of the height, for the HUD above and the player's hands below
    const float StepsPerMark = 8;

    readonly List<Rect> taken = [];

    /// <summary>The marks of things that are out of sight are on the border of this frame.</summary>
    public Rect Frame { get; private set; }

    /// <summary>
    /// Frees all places, except for those that the HUD keeps clear and those behind the things in the player's hands.
    /// </summary>
    public void Clear(float pixelsPerUnit)
    {
        var size = Game.App.Size;
        var side = SideRim * pixelsPerUnit;
        Frame = new Rect(0, 0, size.X, size.Y).Inside(new Edges(side, TopShare * size.Y, side, FootShare * size.Y));
        taken.Clear();
        foreach (var element in The.Hud.keptClear)
        {
            if (element.IsVisible)
                taken.Add(element.OnScreen);
        }
        if (Game.App.Look.InHands is { } hands)
            TakeVisible(hands);
    }

    void TakeVisible(Node thing)
    {
        if (!thing.Active)
            return;
        if (thing.Get<MeshView>() is { Visible: true } view)
            taken.Add(Game.App.Look.Camera.ToScreen(view.Mesh.Bounds, thing));
        for (var i = 0; i < thing.Children.Count; i++)
            TakeVisible(thing.Children[i]);
    }

    public void Take(Rect place) => taken.Add(place);

    /// <summary>Finds a place for the mark of something in sight: right over it, or next to the marks that are already there.</summary>
    public Vector2 TakeNear(Vector2 wanted, float size)
    {
        for (var ring = 0; ring <= 3 * StepsPerMark; ring++)
        {
            foreach (var way in (ReadOnlySpan<Vector2>)[-Vector2.UnitX, Vector2.UnitX, -Vector2.UnitY, Vector2.UnitY])
            {
                var place = wanted + way * (ring * size / StepsPerMark);
                if ((ring == 0 || Frame.Contains(place)) && TryTake(place, size))
                    return place;
            }
        }
        return wanted;
    }

    /// <summary>Finds a place for a mark on the border. It can move along the border, even around a corner.</summary>
    public Vector2 TakeOnBorder(Vector2 wanted, float size)
    {
        var start = AlongBorder(wanted);
        for (var by = 0f; by < Frame.Width + Frame.Height; by += size / StepsPerMark)
        {
            foreach (var place in (ReadOnlySpan<Vector2>)[OnBorder(start + by), OnBorder(start - by)])
            {
                if (TryTake(place, size))
                    return place;
            }
        }
        return wanted;
    }

    /// <summary>Returns the distance of a point on the border from the upper left corner, going clockwise.</summary>
    float AlongBorder(Vector2 point)
    {
        var (x, y) = (point.X - Frame.X, point.Y - Frame.Y);
        return y < 1 || x > Frame.Width - 1 ? x + y : 2 * (Frame.Width + Frame.Height) - x - y;
    }

    Vector2 OnBorder(float along)
    {
        var half = Frame.Width + Frame.Height;
        along = (along + 2 * half) % (2 * half);
        var leg = along % half;
        var way = new Vector2(MathF.Min(leg, Frame.Width), MathF.Max(leg - Frame.Width, 0));
        return Frame.Place + (along < half ? way : Frame.Size - way);
    }

    bool TryTake(Vector2 centre, float size)
    {
        var place = new Rect(centre.X - size / 2, centre.Y - size / 2, size, size);
        foreach (var other in taken)
        {
            if (other.Overlaps(place))
                return false;
        }
        taken.Add(place);
        return true;
    }
}
