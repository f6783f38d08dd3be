using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Finds the place on the screen for the mark of something in the world: over it if it is in sight, otherwise at the edge.
/// </summary>
sealed class WorldMark
{
    const float EdgeHysteresis = 14;
    const float SideSwitch = 0.3f; // if a thing is straight behind the player, its mark doesn't jump from side to side
    const float MostSlope = 0.25f;

    int side;

    public bool IsInSight { get; private set; }
    /// <summary>The direction from the middle of the screen to the thing.</summary>
    public Vector2 Way { get; private set; } = Vector2.UnitY;

    /// <summary>Returns the place for the mark in window pixels, inside the frame.</summary>
    public Vector2 PlaceOf(Vector3 point, Rect frame)
    {
        var camera = Game.App.Look.Camera;
        var seen = camera.ToScreen(point);
        IsInSight = seen.Z > 0 && frame.Grown(IsInSight ? EdgeHysteresis : -EdgeHysteresis).Contains(new(seen.X, seen.Y));
        if (IsInSight)
            return new(seen.X, seen.Y);

        var there = Vector3.Transform(point - camera.Place, Quaternion.Inverse(camera.Turn));
        if (side == 0 || MathF.Abs(there.X) > SideSwitch * MathF.Abs(there.Z))
            side = there.X < 0 ? -1 : 1;
        // The mark of a thing behind the player shows the shorter way to turn. Without its distance (Z), a thing straight behind would be
        // marked at the lower edge instead.
        var across = there.Z > 0 ? there.X : (MathF.Abs(there.X) - there.Z) * side;
        // Looking up or down doesn't help to find such a thing. So its mark is always at the left or right edge.
        var down = there.Z > 0 ? -there.Y : Math.Clamp(-there.Y, -MostSlope * MathF.Abs(across), MostSlope * MathF.Abs(across));
        Way = Vector2.Normalize(new(across, across == 0 && down == 0 ? 1 : down));
        var reach = MathF.Min(
            frame.Width / 2 / MathF.Max(MathF.Abs(Way.X), 0.001f),
            frame.Height / 2 / MathF.Max(MathF.Abs(Way.Y), 0.001f));
        return frame.Centre + Way * reach;
    }
}
