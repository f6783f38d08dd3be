using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Lays out all canvases once per frame, and finds the elements under a pointer.</summary>
public sealed class Interface(App app)
{
    readonly List<Canvas> canvases = [];
    readonly List<Element> found = [];
    /// <summary>
    /// Controls whose State has changed. StateChanged is raised after the layout, so that listeners can add and destroy elements.
    /// </summary>
    internal Queue<Control> Changed { get; } = new();

    /// <summary>All canvases, including inactive ones.</summary>
    public IReadOnlyList<Canvas> Canvases => canvases;
    /// <summary>The canvases that are drawn, lowest first.</summary>
    internal readonly List<Canvas> active = [];

    /// <summary>Every button reacts in an area of at least this width and height, in pixels.</summary>
    public float LeastTarget => 44 * Math.Clamp(app.Density, 1, 3.5f);

    /// <summary>The control that gets typed text.</summary>
    public Control? Focus { get; set; }

    internal void Add(Canvas canvas)
    {
        if (!canvases.Contains(canvas))
            canvases.Add(canvas);
    }

    /// <summary>Lays out all elements. This happens in every frame anyway. Call it if you need the result earlier.</summary>
    public void LayoutNow()
    {
        active.Clear();
        for (var i = canvases.Count - 1; i >= 0; i--)
        {
            if (canvases[i].IsDestroyed)
                canvases.RemoveAt(i);
        }
        foreach (var canvas in canvases)
            canvas.Begin();
        foreach (var canvas in canvases)
        {
            if (canvas.IsActive)
                canvas.LayOut(app.Size);
        }
        // Sorts by level. With the same level, the later canvas is on top. Insertion is fast enough: there are few, mostly in order.
        foreach (var canvas in canvases)
        {
            if (!canvas.IsActive || canvas.elements.Count == 0)
                continue;
            var at = active.Count;
            while (at > 0 && active[at - 1].Level > canvas.Level)
                at--;
            active.Insert(at, canvas);
        }
        while (Changed.TryDequeue(out var control))
            control.StateChanged.Raise(control.State);
    }

    /// <summary>Finds the elements that catch a pointer at this point of the window, topmost first. Each call reuses the list.</summary>
    public List<Element> At(Vector2 place)
    {
        found.Clear();
        for (var i = active.Count - 1; i >= 0; i--)
        {
            var canvas = active[i];
            if (canvas.IsInWorld || !canvas.IsActive || !Matrix3x2.Invert(canvas.Scaling, out var back))
                continue;
            var point = Vector2.Transform(place, back);
            for (var j = canvas.elements.Count - 1; j >= 0; j--)
            {
                var element = canvas.elements[j];
                if (element.Hit is Hit.Shield or Hit.Zone && element.reacts && element.IsActive && element.Contains(point))
                    found.Add(element);
            }
        }
        // The HitMargins of two controls can overlap. Then the nearer control comes first.
        for (var i = 1; i < found.Count && found[i] is Control; i++)
        {
            if (found[0] is Control && !found[0].IsPartOf(found[i]) && found[i].DistanceTo(place) < found[0].DistanceTo(place))
                (found[0], found[i]) = (found[i], found[0]);
        }
        return found;
    }

    /// <summary>Finds the element that a ray hits on a canvas in the world.</summary>
    internal Element? InWorldAt(Ray ray, out float distance)
    {
        Element? best = null;
        distance = float.MaxValue;
        foreach (var canvas in active)
        {
            if (!canvas.IsInWorld || !Matrix4x4.Invert(canvas.InWorld, out var back))
                continue;
            var (from, way) = (Vector3.Transform(ray.From, back), Vector3.TransformNormal(ray.Direction, back));
            var far = -from.Z / way.Z;
            if (from.Z <= 0 || !(far > 0) || far >= distance) // seen from behind, behind the eye, or farther away
                continue;
            var point = from + way * far;
            for (var i = canvas.elements.Count - 1; i >= 0; i--)
            {
                var element = canvas.elements[i];
                if (element.Hit != Hit.Shield || !element.reacts || !element.IsActive || !element.Contains(new(point.X, point.Y)))
                    continue;
                (best, distance) = (element, far);
                break;
            }
        }
        return best;
    }
}
