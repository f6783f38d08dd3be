namespace Tollaven.Engine;

/// <summary>Behaviour on a node. Hooks run only while the node and all its parents are active.</summary>
public abstract class Component : Part
{
    [Flags]
    internal enum Hook : byte
    {
        None = 0,
        Update = 1, Late = 2, Layout = 4, // called every frame
        Created = 8, Enabled = 16, Started = 32, Disabled = 64, Destroyed = 128,
    }

    // The per-frame hooks that this type overrides. The world calls no others.
    internal Hook frameHooks;
    internal bool created, live, started, listed;
    bool on = true, isDying;

    public Node Node { get; private set; } = null!;
    public App App => Node.App;
    public Scene Scene => Node.Scene;
    public Clock Clock => Node.Clock;

    /// <summary>Switches only this component on or off, not its node.</summary>
    public bool On
    {
        get => on;
        set
        {
            if (on == value)
                return;
            on = value;
            if (!IsDestroyed && Node is { IsActive: true } && created)
                Live(value);
        }
    }

    /// <summary>True if the component is on and its node is active.</summary>
    public bool IsLive => live;

    protected virtual void Created() { }
    protected virtual void Enabled() { }
    protected virtual void Started() { }
    protected virtual void Update() { }
    protected virtual void LateUpdate() { }
    protected virtual void AfterLayout() { }
    protected virtual void Disabled() { }
    protected virtual void Destroyed() { }

    protected internal virtual void TriggerEntered(Collider other) { }
    protected internal virtual void TriggerLeft(Collider other) { }
    /// <summary>True if this component takes the press. Otherwise it is offered to the next component, then to the parents.</summary>
    protected internal virtual bool PointerPressed(Pointer pointer) => false;
    protected internal virtual void PointerReleased(Pointer pointer) { }

    public T? Get<T>() where T : class => Node.Get<T>();
    public T Add<T>(T part) where T : Part => Node.Add(part);
    public Routine Run(IEnumerator<Wait> steps) => Node.Run(steps);
    public Delay After(double seconds, Action action) => Node.After(seconds, action);

    public override void Destroy()
    {
        if (IsDestroyed)
            return;
        Live(false);
        Die();
        Node.components.Remove(this);
    }

    internal override void Join(Node parent)
    {
        if (Node != null)
            throw new InvalidOperationException($"{GetType().Name} is already on {Node.Path}. Components can't move to another node.");
        Node = parent;
        parent.components.Add(this);
        if (parent.IsActive)
        {
            Create();
            Live(true);
        }
    }

    internal void Create()
    {
        if (created || IsDestroyed)
            return;
        created = true;
        frameHooks = App.World.FrameHooksOf(this);
        Guarded(Hook.Created);
    }

    internal void Live(bool value)
    {
        if (live == value || IsDestroyed || value && (!on || !Node.IsActive))
            return;
        live = value;
        if (value)
        {
            App.World.List(this);
            Guarded(Hook.Enabled);
        }
        else
            Guarded(Hook.Disabled);
    }

    internal void Die()
    {
        if (IsDestroyed || isDying)
            return;
        isDying = true; // the hook may destroy the node again
        if (created)
            Guarded(Hook.Destroyed);
        IsDestroyed = true;
    }

    internal void Vanish() => IsDestroyed = true;

    /// <summary>Slow, because it uses reflection. The world calls it only once for each type.</summary>
    internal Hook FindFrameHooks()
    {
        return (IsOverridden(Update) ? Hook.Update : 0) | (IsOverridden(LateUpdate) ? Hook.Late : 0)
            | (IsOverridden(AfterLayout) ? Hook.Layout : 0);

        static bool IsOverridden(Action hook) => hook.Method.DeclaringType != typeof(Component);
    }

    /// <summary>
    /// Calls a hook. In a loaded scene, an error is logged and the other components go on. In a scene that is still being built, the error
    /// stops the building.
    /// </summary>
    internal void Guarded(Hook hook)
    {
        try
        {
            switch (hook)
            {
                case Hook.Created: Created(); break;
                case Hook.Enabled: Enabled(); break;
                case Hook.Started: Started(); break;
                case Hook.Update: Update(); break;
                case Hook.Late: LateUpdate(); break;
                case Hook.Layout: AfterLayout(); break;
                case Hook.Disabled: Disabled(); break;
                case Hook.Destroyed: Destroyed(); break;
            }
        }
        catch (Exception problem) when (Node.InLoadedScene)
        {
            Node.App.Log.Error($"{Node.Path} {GetType().Name}.{hook}", problem);
        }
    }
}
