using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Everything that lights up in the evening: lamps, the halos of street lamps, and windows, first in the shops and then upstairs.
/// </summary>
public static class EveningLights
{
    /// <summary>The shader input that says how dark it is, from 0 to 1.</summary>
    public const string Night = "night";

    const float HaloRadius = 1.5f;
    const int AfterGlass = 1; // all halos are drawn together; with other things in between, each would need its own draw call

    // Shops have a little light by day, too, because their street is in the shade.
    static readonly Surface window = new("Town window", """
        bool shop = place.y < 4.5;
        float lit = mix(shop ? 0.6 : 0.0, 1.0, smoothstep(0.0, 0.12, night - (shop ? 0.22 : 0.4)));
        shine = 1.6 * (1.0 - lit);
        albedo *= 1.0 - lit;
        glow = vec3(1.0, 0.73, 0.36) * lit;
        """, Night);

    static readonly Surface halo = new("Lamp halo", """
        float near = max(1.0 - length(uv * 2.0 - 1.0), 0.0);
        opacity = near * near * near * smoothstep(0.15, 0.6, night);
        albedo = vec3(0.0);
        glow = vec3(1.0, 0.76, 0.36);
        """, Night)
    { SeeThrough = true };

    static readonly Mesh haloPane = HaloPane();

    /// <summary>Adds lamps at the nodes that the artists have marked in the models.</summary>
    public static void LightLamps(Node node)
    {
        if (node.Name.StartsWith("Lamp", StringComparison.Ordinal))
            node.Add(new Lamp());
        if (node.Name == "Window light")
            node.Add(new Lamp { Colour = "#FFD596", Strength = 1.25f, Reach = 6.5f });
        if (node is { Name: "Lamp", Parent.Name: "lamp" })
            AddHalo(node);
        foreach (var child in node.Children)
            LightLamps(child);
    }

    public static void LightWindows(Node house)
    {
        Game.App.Look.Add(window);
        foreach (var mesh in house.InChildren<MeshView>())
            mesh.Materials =
                [.. mesh.Materials.Select(material => material.Shader == Material.Gloss.Shader ? new Material(window.Name) : material)];
    }

    static void AddHalo(Node lamp)
    {
        Game.App.Look.Add(halo);
        var node = lamp.Add(new Node("Halo"));
        node.Add(new UILookCamera());
        lamp.Add(new AfterDark(node));
        node.Add(new MeshView(haloPane, new Material(halo.Name) { Order = AfterGlass }) { CastsShadow = false });
    }

    static Mesh HaloPane()
    {
        const float R = HaloRadius, Before = -0.5f; // in front of the lamp, or the lamp's shade would cut the halo in two
        var pane = new MeshBuilder("Halo");
        pane.Face(new(-R, R, Before), new(R, R, Before), new(R, -R, Before), new(-R, -R, Before));
        return pane.Build();
    }

    /// <summary>Switches a light off by day, so that it costs nothing.</summary>
    sealed class AfterDark(Node light) : Component
    {
        protected override void Update() => light.Active = App.Look.Sky.Lamps > 0;
    }
}
