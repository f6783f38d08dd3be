using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A card that floats over something in the world. It always stays completely on the screen.</summary>
public abstract class StationInformationCard : Row
{
    const float Edge = 8, BelowTopRow = 112; // the day, END DAY and the wallets are there

    protected StationInformationCard(string name, Vector2 size) : base(name)
    {
        Size = size;
        Active = false;
        Hinge = new(0.5f, 1);
        Hit = Hit.BranchThrough;
        this.On(Style.Card, 26);
        Add(new EachFrame(Follow));
    }

    protected void Open()
    {
        Active = true;
        this.Tween("opening", 0.16, t => Zoom = Geometry.Lerp(0.96f, 1, t));
        Follow();
    }

    /// <summary>Called in every frame. Moves the card to its place, or hides it if there is nothing that it can float over.</summary>
    protected abstract void Follow();

    protected void FollowWorld(Vector3 point) => FollowScreen(Game.App.Look.Camera.ToScreen(point), gap: 8);

    /// <param name="point">In window pixels. If Z isn't positive, the point is behind the camera and the card is invisible.</param>
    protected void FollowScreen(Vector3 point, float gap = 0)
    {
        Opacity = point.Z > 0 ? 1 : 0;
        var parent = (Element)Parent!;
        var room = parent.Bounds.Size;
        var place = parent.FromWindow(new(point.X, point.Y)) - new Vector2(0, gap);
        (Anchor, Pivot) = (Anchor.TopLeft, new(0.5f, 1));
        var least = new Vector2(Size.X / 2 + Edge, Size.Y + BelowTopRow);
        Offset = AwayFromHelper(Vector2.Clamp(place, least, Vector2.Max(room - new Vector2(least.X, Edge), least)), parent);
    }

    /// <summary>Moves the card towards the middle of the screen if the helper's panel would cover it.</summary>
    Vector2 AwayFromHelper(Vector2 foot, Element parent)
    {
        if (The.Hud.helper is not { Active: true, OnScreen: var helper })
            return foot;
        var (first, last) = (parent.FromWindow(new(helper.X, helper.Y)), parent.FromWindow(new(helper.Right, helper.Bottom)));
        if (foot.Y < first.Y || foot.Y - Size.Y > last.Y)
            return foot;
        var (reach, isOnRight) = (Size.X / 2 + Edge, first.X + last.X > parent.Bounds.Width);
        return foot with { X = isOnRight ? MathF.Min(foot.X, first.X - reach) : MathF.Max(foot.X, last.X + reach) };
    }
}
