using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The only camera. It follows the view with the highest priority and blends between views.</summary>
public sealed class Camera
{
    readonly List<View> views = [];
    View? view;
    Lens from, last;
    double passed, time;

    /// <summary>The view that the camera follows or is blending to. Null if no view is active.</summary>
    public View? View => view;
    /// <summary>Seconds to blend to the next view. At 0, the camera jumps there.</summary>
    public float BlendSeconds { get; set; } = 0.6f;
    public bool IsBlending => view != null && passed < time;

    /// <summary>The size of the picture in pixels.</summary>
    public Vector2 Size { get; internal set; } = new(1280, 720);

    public Vector3 Place => Lens.Place;
    public Quaternion Turn => Lens.Turn;
    public float Angle => Lens.Angle;

    /// <summary>Skips the rest of the blend, for example after a teleport.</summary>
    public void Cut() => time = 0;

    internal Lens Lens =>
        view == null ? last : IsBlending ? from.Mix(view.Lens, Ease.SineInOut.At((float)(passed / time))) : view.Lens;
    internal Matrix4x4 ToClip => Lens.ToClip(Size.X / Size.Y);

    internal void Add(View newcomer)
    {
        views.Add(newcomer);
        Choose();
    }

    internal void Remove(View leaver)
    {
        views.Remove(leaver);
        Choose();
    }

    internal void Choose()
    {
        View? best = null;
        foreach (var each in views)
        {
            if (best == null || each.Priority >= best.Priority)
                best = each;
        }
        if (best == view)
            return;
        last = from = Lens;
        // The very first view has nothing to blend from.
        (time, passed) = (hadView ? BlendSeconds : 0, 0);
        view = best;
        hadView |= best != null;
    }
    bool hadView;

    internal void Advance(float seconds) => passed += seconds;

    /// <summary>
    /// Pixels from the top left. Z is the distance in front of the camera. It is negative behind the camera, and if no view is active.
    /// </summary>
    public Vector3 ToScreen(Vector3 point)
    {
        if (view == null)
            return new(0, 0, -1);
        var seen = Vector4.Transform(point, ToClip);
        var depth = MathF.Abs(seen.W) < 1e-6f ? 1e-6f : seen.W;
        return new((seen.X / depth + 1) / 2 * Size.X, (1 - seen.Y / depth) / 2 * Size.Y, seen.W);
    }

    /// <summary>The pixels that a box covers. Only its corners in front of the camera count.</summary>
    /// <param name="from">The node whose coordinates the box is in. Null for world coordinates.</param>
    public Rect ToScreen(Box box, Node? from = null)
    {
        var (least, most) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (var i = 0; i < 8 && !box.IsEmpty; i++)
        {
            var corner = new Vector3(
                (i & 1) == 0 ? box.Least.X : box.Most.X,
                (i & 2) == 0 ? box.Least.Y : box.Most.Y,
                (i & 4) == 0 ? box.Least.Z : box.Most.Z);
            if (ToScreen(from?.ToWorld(corner) ?? corner) is { Z: > 0 } seen)
                (least, most) = (Vector3.Min(least, seen), Vector3.Max(most, seen));
        }
        return most.Z > 0 ? new(least.X, least.Y, most.X - least.X, most.Y - least.Y) : default;
    }

    public Ray RayAt(Vector2 pixel)
    {
        var lens = Lens;
        var tall = MathF.Tan(lens.Angle / 2 * Geometry.Degrees);
        var way = new Vector3((pixel.X / Size.X * 2 - 1) * tall * Size.X / Size.Y, (1 - pixel.Y / Size.Y * 2) * tall, 1);
        return new(lens.Place, Vector3.Normalize(Vector3.Transform(way, lens.Turn)));
    }

    /// <summary>True if a part of the box may be in the picture, even if it is hidden behind something.</summary>
    public bool Sees(Box box) => view != null && new Frustum(ToClip).Overlaps(box);
}

/// <summary>The space that a camera sees, as six planes.</summary>
readonly struct Frustum
{
    readonly Vector4 left, right, bottom, top, near, far;

    public Frustum(in Matrix4x4 m)
    {
        var (x, y, z, w) = (
            new Vector4(m.M11, m.M21, m.M31, m.M41), new Vector4(m.M12, m.M22, m.M32, m.M42),
            new Vector4(m.M13, m.M23, m.M33, m.M43), new Vector4(m.M14, m.M24, m.M34, m.M44));
        (left, right, bottom, top, near, far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    public bool Overlaps(in Box box)
    {
        var centre = new Vector4(box.Centre, 1);
        var half = box.Size / 2;
        return Overlaps(left, centre, half) && Overlaps(right, centre, half) && Overlaps(bottom, centre, half)
            && Overlaps(top, centre, half) && Overlaps(near, centre, half) && Overlaps(far, centre, half);
    }

    static bool Overlaps(Vector4 plane, Vector4 centre, Vector3 half) =>
        Vector4.Dot(plane, centre) + Vector3.Dot(Vector3.Abs(new(plane.X, plane.Y, plane.Z)), half) >= 0;
}
