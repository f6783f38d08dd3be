using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using JitterWorld = Jitter2.World;

namespace Tollaven.Engine;

/// <summary>Moves bodies, and finds out what rays and shapes touch. Queries always see the latest positions.</summary>
public sealed class Physics : IDisposable, IBroadPhaseFilter
{
    const double Longest = 0.1; // seconds of physics in one frame, at most
    const float Stride = 0.2f; // metres that a body may move at once. With longer strides, it could get into a wall

    readonly App app;
    readonly JitterWorld world = new();
    readonly List<Component> displaced = [];
    readonly Touches touches = new();
    readonly int[] stoppers = new int[32]; // for each layer, the layers that stop it
    double unsimulated;

    internal Physics(App app)
    {
        this.app = app;
        world.BroadPhaseFilter = this;
        world.SolveMode = Jitter2.SolveMode.Deterministic; // otherwise, the same box would fall differently in every run
        Array.Fill(stoppers, ~0);
        mayBeHit = PassesFilter;
        mayBeSwept = PassesFilter;
        isHit = IsHit;
        isSwept = IsSwept;
    }

    public int StepsPerSecond { get; set; } = 60;

    /// <summary>Lets things of these two layers pass through each other.</summary>
    public void LetPass(int layer, int other)
    {
        stoppers[layer] &= ~(1 << other);
        stoppers[other] &= ~(1 << layer);
    }

    /// <summary>The mask of all layers that stop this one.</summary>
    public int StoppersOf(int layer) => stoppers[layer];

    // bodies and colliders

    internal List<Body> Bodies { get; } = [];
    /// <summary>The body that is moving its own node right now. Moves by other code are passed on to the body.</summary>
    internal Body? CurrentBody { get; private set; }

    internal void Displaced(Component moved) => displaced.Add(moved);

    internal RigidBody Place(Vector3 place, Quaternion turn)
    {
        var rigid = world.CreateRigidBody();
        rigid.Position = place;
        rigid.Orientation = turn;
        return rigid;
    }

    internal void Remove(RigidBody rigid) => world.Remove(rigid);
    internal void CheckTouches(Collider moved) => touches.CheckLater(moved);
    internal void SeparateAll(Collider gone) => touches.SeparateAll(gone);

    /// <summary>Updates everything that was added or moved since the last call. Each query begins with this.</summary>
    internal void Refresh()
    {
        for (var i = 0; i < displaced.Count; i++)
        {
            if (displaced[i] is Collider collider)
                collider.Follow();
            else
                ((Body)displaced[i]).Follow();
        }
        displaced.Clear();
    }

    internal void Advance()
    {
        Refresh();
        unsimulated += Math.Min(app.Game.Delta, Longest);
        var step = 1.0 / StepsPerSecond;
        for (; unsimulated >= step - 1e-9; unsimulated -= step)
        {
            var fastest = 0f;
            foreach (var body in Bodies)
            {
                body.Freeze(body.Clock.Delta == 0);
                fastest = MathF.Max(fastest, body.Speed);
            }
            var parts = 1 + (int)(fastest * step / Stride);
            for (var i = 0; i < parts; i++)
                world.Step((float)step / parts, multiThread: false);
            foreach (var body in Bodies)
                body.Stepped();
            touches.Update(this);
            Refresh();
        }
        foreach (var body in Bodies)
        {
            CurrentBody = body;
            body.Interpolate((float)(unsimulated / step));
        }
        CurrentBody = null;
    }

    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy one, IDynamicTreeProxy other)
    {
        var (a, b) = (((Collider.Form)one).Owner, ((Collider.Form)other).Owner);
        return !a.Trigger && !b.Trigger && (stoppers[a.Node.Layer] >> b.Node.Layer & 1) != 0;
    }

    public void Dispose() => world.Dispose();

    // queries: they can be limited to some layers, include triggers, and leave out a branch

    readonly DynamicTree.RayCastFilterPre mayBeHit;
    readonly DynamicTree.SweepCastFilterPre mayBeSwept;
    readonly DynamicTree.RayCastFilterPost isHit;
    readonly DynamicTree.SweepCastFilterPost isSwept;
    readonly List<RayHit> hits = [];
    readonly List<Collider.Form> near = [];
    Ray asked;
    int layers;
    bool triggers, all;
    Node? except;

    /// <summary>Finds the first collider that a ray hits. A collider in which the ray starts doesn't count.</summary>
    public bool Ray(Ray ray, float reach, out RayHit hit, int layers = ~0, Node? except = null)
    {
        BeginQuery(layers, except);
        all = false;
        hit = default;
        if (!world.DynamicTree.RayCast(ray.From, ray.Direction, reach, mayBeHit, isHit, out var form, out var normal, out var distance))
            return false;
        hit = new(((Collider.Form)form!).Owner, ray.At(distance), normal, distance);
        return true;
    }

    /// <summary>Finds all colliders that a ray hits, nearest first, and returns their number.</summary>
    public int Ray(Ray ray, float reach, Span<RayHit> found, int layers = ~0, bool triggers = false, Node? except = null)
    {
        BeginQuery(layers, except, triggers);
        (all, asked) = (true, ray);
        hits.Clear();
        world.DynamicTree.RayCast(ray.From, ray.Direction, reach, mayBeHit, isHit, out _, out _, out _);
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        var count = Math.Min(hits.Count, found.Length);
        for (var i = 0; i < count; i++)
            found[i] = hits[i];
        return count;
    }

    /// <summary>Finds the first collider that a moving upright capsule hits. Low and high are the centres of its round ends.</summary>
    public bool Sweep(Vector3 low, Vector3 high, float radius, Vector3 way, float reach, out RayHit hit,
        int layers = ~0, Node? except = null)
    {
        BeginQuery(layers, except);
        hit = default;
        var capsule = Upright(low, high, radius);
        if (!world.DynamicTree.SweepCast(capsule, JQuaternion.Identity, (low + high) / 2, way, reach, mayBeSwept, isSwept,
            out var form, out _, out var point, out var normal, out var distance))
            return false;
        hit = new(((Collider.Form)form!).Owner, (Vector3)point, -(Vector3)normal, distance);
        return true;
    }

    /// <summary>Finds the colliders that touch an upright capsule. Low and high are the centres of its round ends.</summary>
    public int InCapsule(Vector3 low, Vector3 high, float radius, Span<Collider> found, int layers = ~0, Node? except = null)
    {
        BeginQuery(layers, except);
        return Within(Upright(low, high, radius), (low + high) / 2, Quaternion.Identity, found);
    }

    public int InBox(Vector3 centre, Vector3 size, Quaternion turn, Span<Collider> found, Node? except = null)
    {
        BeginQuery(~0, except);
        return Within(SupportPrimitives.CreateBox(size / 2), centre, turn, found);
    }

    void BeginQuery(int layers, Node? except, bool triggers = false)
    {
        Refresh();
        this.layers = layers;
        this.triggers = triggers;
        this.except = except;
    }

    bool PassesFilter(IDynamicTreeProxy form)
    {
        var collider = ((Collider.Form)form).Owner;
        return (triggers || !collider.Trigger) && (layers >> collider.Node.Layer & 1) != 0
            && (except == null || !collider.Node.IsPartOf(except));
    }

    // If a hit has no normal, the ray or shape started inside the collider.
    bool IsHit(DynamicTree.RayCastResult hit)
    {
        if (hit.Normal.LengthSquared() == 0)
            return false;
        if (all)
            hits.Add(new(((Collider.Form)hit.Entity!).Owner, asked.At(hit.Lambda), hit.Normal, hit.Lambda));
        return !all;
    }

    static bool IsSwept(DynamicTree.SweepCastResult hit) => hit.Normal.LengthSquared() != 0;

    internal static SupportPrimitives.Capsule Upright(Vector3 low, Vector3 high, float radius) =>
        SupportPrimitives.CreateCapsule(radius, MathF.Max((high.Y - low.Y) / 2, 0.0005f));

    int Within<T>(in T shape, Vector3 centre, Quaternion turn, Span<Collider> found) where T : ISupportMappable
    {
        ShapeHelper.CalculateBoundingBox(shape, turn, centre, out var box);
        var count = 0;
        foreach (var form in Around(new(box.Min, box.Max)))
        {
            if (count == found.Length)
                break;
            var rigid = form.RigidBody!;
            if (PassesFilter(form) && NarrowPhase.Overlap(shape, form, turn, rigid.Orientation, centre, rigid.Position))
                found[count++] = form.Owner;
        }
        return count;
    }

    /// <summary>Finds the shapes that may touch this box. The next query reuses the list.</summary>
    internal List<Collider.Form> Around(Box box)
    {
        near.Clear();
        var sink = new Sink(near);
        world.DynamicTree.Query(ref sink, new JBoundingBox(box.Least, box.Most));
        return near;
    }

    readonly struct Sink(List<Collider.Form> forms) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy form) => forms.Add((Collider.Form)form);
    }
}
