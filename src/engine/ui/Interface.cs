using System.Numerics;

namespace Tollaven.Engine;

/// <summary>All canvases, laid out once a frame, and what lies under a point.</summary>
public sealed class Interface(App app)
{
    readonly List<Canvas> canvases = [];
    readonly List<Element> found = [];
    /// <summary>Controls that look different now. Told after the layout, so that listeners may build and destroy as they like.</summary>
    internal Queue<Control> Changed { get; } = new();

    /// <summary>All canvases that are awake, lowest first.</summary>
    public IReadOnlyList<Canvas> Canvases => canvases;
    internal readonly List<Canvas> awake = [];

    /// <summary>The side of the smallest area that a button answers in, in pixels.</summary>
    public float LeastTarget => 44 * Math.Clamp(app.Density, 1, 3.5f);

    /// <summary>Who gets what is typed.</summary>
    public Control? Focus { get; set; }

    internal void Add(Canvas canvas)
    {
        if (!canvases.Contains(canvas))
            canvases.Add(canvas);
    }

    /// <summary>Gives every element its place; happens by itself once a frame.</summary>
    public void LayoutNow()
    {
        awake.Clear();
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
        // Few, and nearly always in order already: later ones lie above equals.
        foreach (var canvas in canvases)
        {
            if (!canvas.IsActive || canvas.elements.Count == 0)
                continue;
            var at = awake.Count;
            while (at > 0 && awake[at - 1].Level > canvas.Level)
                at--;
            awake.Insert(at, canvas);
        }
        while (Changed.TryDequeue(out var control))
            control.StateChanged.Raise(control.State);
    }

    /// <summary>What catches a pointer at this place of the window, top first. The list is good until the next call.</summary>
    public List<Element> At(Vector2 place)
    {
        found.Clear();
        for (var i = awake.Count - 1; i >= 0; i--)
        {
            var canvas = awake[i];
            if (canvas.IsInWorld || !canvas.IsActive || !Matrix3x2.Invert(canvas.Scaling, out var back))
                continue;
            var point = Vector2.Transform(place, back);
            for (var j = canvas.elements.Count - 1; j >= 0; j--)
            {
                var element = canvas.elements[j];
                if (element.Hit is Hit.Shield or Hit.Zone && element.reacts && element.IsActive && element.Holds(point))
                    found.Add(element);
            }
        }
        // A margin never takes what is meant for a neighbour.
        for (var i = 1; i < found.Count && found[i] is Control; i++)
        {
            if (found[0] is Control && !found[0].IsPartOf(found[i]) && found[i].MissedBy(place) < found[0].MissedBy(place))
                (found[0], found[i]) = (found[i], found[0]);
        }
        return found;
    }

    /// <summary>What catches a pointer on the canvases that stand in the world, nearest first.</summary>
    internal Element? InWorldAt(Ray ray, out float distance)
    {
        Element? best = null;
        distance = float.MaxValue;
        foreach (var canvas in awake)
        {
            if (!canvas.IsInWorld || !Matrix4x4.Invert(canvas.InWorld, out var back))
                continue;
            var (from, way) = (Vector3.Transform(ray.From, back), Vector3.TransformNormal(ray.Way, back));
            var far = -from.Z / way.Z;
            if (from.Z <= 0 || !(far > 0) || far >= distance) // seen from behind, or behind the eye
                continue;
            var point = from + way * far;
            for (var i = canvas.elements.Count - 1; i >= 0; i--)
            {
                var element = canvas.elements[i];
                if (element.Hit != Hit.Shield || !element.reacts || !element.IsActive || !element.Holds(new(point.X, point.Y)))
                    continue;
                (best, distance) = (element, far);
                break;
            }
        }
        return best;
    }
}
