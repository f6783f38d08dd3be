using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The screen as pins and pointers share it: each gets the nearest place that is free. All in window pixels.</summary>
sealed class MarkRoom
{
    const float Rim = 68, TopRim = 145; // in the HUD's measures
    const float StepsASize = 8;

    readonly List<Rect> taken = [];
    Rect hands;

    /// <summary>What is out of sight is marked on its border.</summary>
    public Rect Frame { get; private set; }

    /// <summary>Every frame anew: only what the HUD keeps clear is taken.</summary>
    public void Clear(float pixelsPerUnit)
    {
        var size = Game.App.Size;
        Frame = new Rect(0, 0, size.X, size.Y).Inside(new Edges(Rim * pixelsPerUnit, TopRim * pixelsPerUnit, Rim * pixelsPerUnit,
            Rim * pixelsPerUnit));
        taken.Clear();
        foreach (var element in The.Hud.keptClear)
        {
            if (element.IsVisible)
                taken.Add(element.OnScreen);
        }
        hands = The.Player.HoldsItem ? new(size.X * 0.28f, size.Y * 0.8f, size.X * 0.72f, size.Y * 0.2f) : default;
    }

    public void Take(Rect place) => taken.Add(place);

    /// <summary>For a mark over something in sight: there, or right beside those that are there already.</summary>
    public Vector2 TakeNear(Vector2 wanted, float size)
    {
        for (var ring = 0; ring <= 3 * StepsASize; ring++)
        {
            foreach (var way in (ReadOnlySpan<Vector2>)[-Vector2.UnitX, Vector2.UnitX, -Vector2.UnitY, Vector2.UnitY])
            {
                var place = wanted + way * (ring * size / StepsASize);
                if ((ring == 0 || Frame.Holds(place)) && TryTake(place, size))
                    return place;
            }
        }
        return wanted;
    }

    /// <summary>For a mark on the border: it slides along that, round a corner if need be, and keeps off what the player carries.</summary>
    public Vector2 TakeOnBorder(Vector2 wanted, float size)
    {
        var start = AlongBorder(wanted);
        for (var by = 0f; by < Frame.Width + Frame.Height; by += size / StepsASize)
        {
            foreach (var place in (ReadOnlySpan<Vector2>)[OnBorder(start + by), OnBorder(start - by)])
            {
                if (!hands.Meets(Around(place, size)) && TryTake(place, size))
                    return place;
            }
        }
        return wanted;
    }

    /// <summary>How far round the border a point of it lies, clockwise from the upper left corner.</summary>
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
        var place = Around(centre, size);
        foreach (var other in taken)
        {
            if (other.Meets(place))
                return false;
        }
        taken.Add(place);
        return true;
    }

    static Rect Around(Vector2 centre, float size) => new(centre.X - size / 2, centre.Y - size / 2, size, size);
}
