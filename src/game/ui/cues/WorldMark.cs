using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Finds the place on the screen for a mark of something in the world: over it while it is in sight, else at the edge on its side.
/// </summary>
sealed class WorldMark
{
    const float EdgeHysteresis = 14;
    const float SideSwitch = 0.3f; // what is straight behind does not change sides
    const float LeftRoom = 68, RightRoom = 180; // in the HUD's measures; the launchers stand at the right
    const float TopRoom = 0.18f, BottomRoom = 0.24f;

    int side;

    public bool IsInSight { get; private set; }
    /// <summary>On the screen, from its middle to where the thing is.</summary>
    public Vector2 Way { get; private set; } = Vector2.UnitY;

    /// <summary>The part of the window where marks are clear of the HUD.</summary>
    public static Rect FrameOn(Canvas? hud)
    {
        var (size, pixels) = (Game.App.Size, hud?.PixelsPerUnit ?? 1);
        return new Rect(0, 0, size.X, size.Y)
            .Inside(new Edges(LeftRoom * pixels, size.Y * TopRoom, RightRoom * pixels, size.Y * BottomRoom));
    }

    /// <summary>In window pixels, inside a frame of them.</summary>
    public Vector2 PlaceOf(Vector3 point, Rect frame)
    {
        var camera = Game.App.Look.Camera;
        var seen = camera.ToScreen(point);
        IsInSight = seen.Z > 0 && frame.Grown(IsInSight ? EdgeHysteresis : -EdgeHysteresis).Holds(new(seen.X, seen.Y));
        if (IsInSight)
            return new(seen.X, seen.Y);

        var there = Vector3.Transform(point - camera.Place, Quaternion.Inverse(camera.Turn));
        if (side == 0 || MathF.Abs(there.X) > SideSwitch * MathF.Abs(there.Z))
            side = there.X < 0 ? -1 : 1;
        // What lies behind is found by turning round over its side: the further behind, the longer the way.
        var across = there.Z > 0 ? there.X : (MathF.Abs(there.X) - there.Z) * side;
        Way = Vector2.Normalize(new(across, across == 0 && there.Y == 0 ? 1 : -there.Y));
        var reach = MathF.Min(
            frame.Width / 2 / MathF.Max(MathF.Abs(Way.X), 0.001f),
            frame.Height / 2 / MathF.Max(MathF.Abs(Way.Y), 0.001f));
        return frame.Centre + Way * reach;
    }
}
