using System.Collections;
using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A named object with a position, children and components. Build a whole branch first, then add it to the scene.</summary>
public class Node(string name = "") : Part, IEnumerable<Node>
{
    static int lastId;

    internal readonly List<Component> components = [];
    readonly List<Node> children = [];
    List<Routine>? routines;

    Vector3 position;
    Quaternion rotation = Quaternion.Identity;
    Vector3 scale = Vector3.One;
    Matrix4x4 world;
    bool moved = true;
    bool active = true;
    Clock? clock;
    Scene? scene;

    public string Name { get; set; } = name;
    /// <summary>Newer nodes have higher numbers, so sorting by Id gives the same order in every run.</summary>
    public int Id { get; } = Interlocked.Increment(ref lastId);
    public Node? Parent { get; private set; }
    public IReadOnlyList<Node> Children => children;
    public IReadOnlyList<Component> Components => components;
    /// <summary>From 0 to 31. The game names the layers, and rays and collisions can leave some of them out.</summary>
    public int Layer { get; set; }
    public string Tag { get; set; } = "";

    public Scene Scene => scene ?? throw new InvalidOperationException($"{Path} is not part of a scene yet.");
    public App App => Scene.Owner;
    public bool IsInScene => scene != null;
    internal bool InOpenScene => scene is { IsOpen: true };
    internal bool InLoadedScene => scene is { IsLoaded: true };

    /// <summary>The node's own clock or, if it has none, its parent's. Routines, delays, tweens and animations pause with it.</summary>
    public Clock Clock
    {
        get
        {
            for (var node = this; node != null; node = node.Parent)
            {
                if (node.clock != null)
                    return node.clock;
            }
            return App.Game;
        }
        set => clock = value;
    }

    // place

    public Vector3 Position
    {
        get => position;
        set
        {
            position = value;
            Touch();
        }
    }

    public Quaternion Rotation
    {
        get => rotation;
        set
        {
            rotation = value;
            Touch();
        }
    }

    public Vector3 Scale
    {
        get => scale;
        set
        {
            scale = value;
            Touch();
        }
    }

    /// <summary>Raised when the node moves in the world, but not again until <see cref="World"/> has been read.</summary>
    internal event Action? Displaced;

    /// <summary>Goes up when the node moves in the world. Compare it with an earlier value to find out if the node has moved.</summary>
    public int Moves { get; private set; }

    /// <summary>Transforms from the node's own space to the world's.</summary>
    public ref readonly Matrix4x4 World
    {
        get
        {
            if (moved)
            {
                world = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation);
                world.Translation = position;
                if (Parent != null)
                    world *= Parent.World;
                moved = false;
            }
            return ref world;
        }
    }

    public Vector3 WorldPosition
    {
        get => World.Translation;
        set => Position = Parent == null ? value : Parent.ToLocal(value);
    }

    public Quaternion WorldRotation
    {
        get => Parent == null ? rotation : Parent.WorldRotation * rotation;
        set => Rotation = Parent == null ? value : Quaternion.Inverse(Parent.WorldRotation) * value;
    }

    public Vector3 WorldScale => Parent == null ? scale : Parent.WorldScale * scale;

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, World);
    public Vector3 ToLocal(Vector3 point) =>
        Matrix4x4.Invert(World, out var back) ? Vector3.Transform(point, back) : Vector3.Zero;

    public Vector3 Forward => WorldRotation.Forward();
    public Vector3 Right => WorldRotation.Right();

    /// <summary>Sets the position, and a rotation of <paramref name="yaw"/> degrees.</summary>
    public Node At(Vector3 place, float yaw = 0)
    {
        position = place;
        Rotation = Geometry.Turn(yaw);
        return this;
    }

    private protected void Touch()
    {
        Moves++;
        if (moved)
            return;
        moved = true;
        Displaced?.Invoke();
        foreach (var child in children)
            child.Touch();
    }

    // tree

    /// <summary>Adds a child branch or a component. If this node is active, the part's Created and Enabled run inside this call.</summary>
    public T Add<T>(T part) where T : Part
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"{Path} is destroyed. Nothing can be added to it.");
        part.Join(this);
        return part;
    }

    internal override void Join(Node parent) => MoveTo(parent, false);

    /// <summary>Moves the node to another parent. Its position in the world stays the same.</summary>
    public void PickUpTo(Node parent) => MoveTo(parent, true);

    /// <summary>Moves the node to another parent. Its position relative to the parent stays the same.</summary>
    public void PutInto(Node parent) => MoveTo(parent, false);

    void MoveTo(Node parent, bool keepPlace)
    {
        if (IsDestroyed || parent.IsDestroyed)
            throw new InvalidOperationException($"{Path} can't move to {parent.Path}: one of them is destroyed.");
        var (place, turn, size) = (WorldPosition, WorldRotation, WorldScale);
        Parent?.children.Remove(this);
        Parent = parent;
        parent.children.Add(this);
        moved = false;
        Touch();
        if (keepPlace)
        {
            WorldPosition = place;
            WorldRotation = turn;
            Scale = size / parent.WorldScale;
        }
        if (scene != parent.scene)
            Enter(parent.scene);
        if (parent.IsActive && active)
            Wake();
        else
            Sleep();
        Reordered();
    }

    /// <summary>The index among its siblings. In the interface, later siblings are drawn on top.</summary>
    public int Order
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null)
                return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Reordered();
        }
    }

    private protected virtual void Reordered() { }

    /// <summary>Disables and destroys the whole branch inside this call, and takes it out of the tree.</summary>
    public override void Destroy()
    {
        if (IsDestroyed)
            return;
        Sleep();
        Die();
        Parent?.children.Remove(this);
        Reordered();
    }

    public void DestroyChildren()
    {
        for (var i = children.Count - 1; i >= 0; i--)
            children[i].Destroy();
    }

    void Die()
    {
        foreach (var component in components.ToArray())
            component.Die();
        foreach (var child in children.ToArray())
            child.Die();
        IsDestroyed = true;
    }

    /// <summary>Marks the branch as destroyed without calling any hook, as if the program had crashed.</summary>
    internal void Vanish()
    {
        foreach (var component in components)
            component.Vanish();
        foreach (var child in children)
            child.Vanish();
        IsDestroyed = true;
    }

    private protected virtual void Enter(Scene? home)
    {
        scene = home;
        foreach (var child in children)
            child.Enter(home);
    }

    // active or not

    /// <summary>Switches the branch on or off. <see cref="IsActive"/> also depends on the parents.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            if (value && (Parent?.IsActive ?? this is Scene { IsLoaded: true }))
                Wake();
            else if (!value)
                Sleep();
            Reordered();
        }
    }

    /// <summary>True if the node and all its parents are active, in a scene that has been opened.</summary>
    public bool IsActive { get; private set; }

    internal void Wake()
    {
        if (IsActive)
            return;
        Create();
        Enable();
    }

    void Create()
    {
        IsActive = true;
        ForEach(components, waking: true, static component => component.Create());
        ForEach(children, waking: true, static child =>
        {
            if (child is { active: true, IsActive: false })
                child.Create();
        });
    }

    void Enable()
    {
        ForEach(components, waking: true, static component => component.Live(true));
        ForEach(children, waking: true, static child =>
        {
            if (child.IsActive)
                child.Enable();
        });
    }

    /// <summary>
    /// Calls an action for each part in order. A part that destroys itself or an earlier one shifts the rest of the list. Then the loop
    /// starts again, because calling a part twice does no harm, but skipping one would. While waking, it stops if
    /// a part deactivates this node.
    /// </summary>
    void ForEach<T>(List<T> parts, bool waking, Action<T> action) where T : Part
    {
        for (var i = 0; i < parts.Count && (IsActive || !waking); i++)
        {
            var part = parts[i];
            action(part);
            if (i >= parts.Count || parts[i] != part)
                i = -1;
        }
    }

    internal void Sleep()
    {
        if (!IsActive)
            return;
        IsActive = false;
        ForEach(components, waking: false, static component => component.Live(false));
        ForEach(children, waking: false, static child => child.Sleep());
        while (routines is { Count: > 0 })
            routines[^1].Stop();
    }

    // finding

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public T? InParents<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
        {
            if (node.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Searches this node and everything below it, depth first, including inactive nodes.</summary>
    public IEnumerable<T> InChildren<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found)
                yield return found;
        }
        foreach (var child in children)
        {
            foreach (var found in child.InChildren<T>())
                yield return found;
        }
    }

    public bool IsPartOf<T>() where T : class => InParents<T>() != null;

    public bool IsPartOf(Node branch)
    {
        for (var node = this; node != null; node = node.Parent)
        {
            if (node == branch)
                return true;
        }
        return false;
    }

    /// <summary>Finds a node by its exact path below this one, such as "Header/Title".</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var step in path.Split('/'))
        {
            node = node.children.Find(child => child.Name == step);
            if (node == null)
                return null;
        }
        return node;
    }

    /// <summary>Finds the first node with this name anywhere below.</summary>
    public Node? FindDeep(string name)
    {
        foreach (var child in children)
        {
            if ((child.Name == name ? child : child.FindDeep(name)) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Finds a child, or else the first node with this name anywhere below. Throws if there is none.</summary>
    public Node Part(string name) => Find(name) ?? FindDeep(name)
        ?? throw new ArgumentException($"{Path} has no part \"{name}\"; it has {string.Join(", ", NamesBelow().Distinct())}.");

    IEnumerable<string> NamesBelow() => children.SelectMany(child => child.NamesBelow().Prepend(child.Name));

    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";
    public override string ToString() => Path;

    // time

    /// <summary>Starts a routine. Its first step runs inside this call. It ends when this node is deactivated or destroyed.</summary>
    public Routine Run(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (!IsActive)
        {
            App.Log.Error($"{Path} is not active and can't run {steps.GetType().Name}.");
            routine.Stop();
            return routine;
        }
        (routines ??= []).Add(routine);
        App.World.Steps.Begin(routine);
        return routine;
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    /// <summary>Calls an action once after this many seconds, unless the node has been destroyed by then.</summary>
    public Delay After(double seconds, Action action) => new Delay(this).Set(seconds, action);

    /// <summary>Calls an action at regular intervals. After a slow frame, it makes up for the missed calls.</summary>
    public Delay Every(double seconds, Action action) => new Delay(this).SetEvery(seconds, action);

    public IEnumerator<Node> GetEnumerator() => children.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => children.GetEnumerator();
}
