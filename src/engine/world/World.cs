namespace Tollaven.Engine;

/// <summary>Holds all scenes, and calls the hooks of their components phase by phase.</summary>
public sealed class World(App app)
{
    readonly List<Scene> scenes = [];
    readonly List<Component> live = [];
    readonly List<Component> fresh = [];
    readonly Dictionary<Type, Component.Hook> frameHooks = [];

    public IReadOnlyList<Scene> Scenes => scenes;
    internal Steps Steps { get; } = new(app);

    /// <summary>Adds a scene that the caller fills and then opens.</summary>
    public Scene Add(Scene scene)
    {
        scene.Join(app);
        scenes.Add(scene);
        return scene;
    }

    /// <summary>Builds a scene in slices of a few milliseconds per frame. When it is loaded, the caller opens it.</summary>
    public Scene Load(string name, Func<Scene, IEnumerable<float>> build, Node loader)
    {
        var scene = Add(new Scene(name));
        loader.Run(scene.Build(app, build(scene)));
        return scene;
    }

    internal void Forget(Scene scene) => scenes.Remove(scene);

    /// <summary>Closes the newest scene first, because it may still need the older ones.</summary>
    internal void CloseAll()
    {
        while (scenes.Count > 0)
            scenes[^1].Close();
    }

    internal Component.Hook FrameHooksOf(Component component)
    {
        var type = component.GetType();
        if (!frameHooks.TryGetValue(type, out var hooks))
            frameHooks[type] = hooks = component.FindFrameHooks();
        return hooks;
    }

    internal void List(Component component)
    {
        if (!component.started)
            fresh.Add(component);
        if (component.listed || component.frameHooks == Component.Hook.None)
            return;
        component.listed = true;
        live.Add(component);
    }

    internal void Start()
    {
        // The list can grow in this loop: components that are added by a Started hook start in the same frame.
        for (var i = 0; i < fresh.Count; i++)
        {
            var component = fresh[i];
            if (component.started || !component.live)
                continue;
            component.started = true;
            component.Guarded(Component.Hook.Started);
        }
        fresh.Clear();
    }

    internal void Update() => Call(Component.Hook.Update);
    internal void LateUpdate() => Call(Component.Hook.Late);

    internal void AfterLayout()
    {
        Call(Component.Hook.Layout);
        live.RemoveAll(static component => !(component.listed = component.live));
    }

    void Call(Component.Hook hook)
    {
        var count = live.Count; // components that are added during this phase have to wait for the next frame
        for (var i = 0; i < count; i++)
        {
            var component = live[i];
            if (component.live && component.started && (component.frameHooks & hook) != 0)
                component.Guarded(hook);
        }
    }
}
