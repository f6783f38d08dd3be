using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The screen as pins and pointers share it: each gets the nearest place that is free. All in window pixels.</summary>
sealed class MarkRoom
{
    const float SideRim = 58; // in the HUD's measures
    const float TopShare = 0.18f, FootShare = 0.24f; // of the height: above is the HUD, below are the player's hands
    const float StepsASize = 8;

    readonly List<Rect> taken = [];

    /// <summary>What is out of sight is marked on its border.</summary>
    public Rect Frame { get; private set; }

    /// <summary>Every frame anew: only what the HUD keeps clear is taken, and what the player holds.</summary>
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
            TakeSeen(hands);
    }

    void TakeSeen(Node thing)
    {
        if (!thing.Active)
            return;
        if (thing.Get<MeshView>() is { Visible: true } view)
            taken.Add(Game.App.Look.Camera.ToScreen(view.Mesh.Bounds, thing));
        for (var i = 0; i < thing.Children.Count; i++)
            TakeSeen(thing.Children[i]);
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

    /// <summary>For a mark on the border: it slides along that, round a corner if need be.</summary>
    public Vector2 TakeOnBorder(Vector2 wanted, float size)
    {
        var start = AlongBorder(wanted);
        for (var by = 0f; by < Frame.Width + Frame.Height; by += size / StepsASize)
        {
            foreach (var place in (ReadOnlySpan<Vector2>)[OnBorder(start + by), OnBorder(start - by)])
            {
                if (TryTake(place, size))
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
        var place = new Rect(centre.X - size / 2, centre.Y - size / 2, size, size);
        foreach (var other in taken)
        {
            if (other.Meets(place))
                return false;
        }
        taken.Add(place);
        return true;
    }
}
