using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// What begins to shine in the evening: lamps, the air around those in the streets, and windows, first the shops' and then upstairs.
/// </summary>
public static class EveningLights
{
    /// <summary>The number by which they all know how late it is.</summary>
    public const string Night = "night";

    const float HaloRadius = 1.5f;
    const int AfterGlass = 1; // with other things between them, each halo would be a draw of its own

    // The shops have a little light by day, too: their street lies in the shade.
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

    /// <summary>Artists mark where a lamp shines from.</summary>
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
        const float R = HaloRadius, Before = -0.5f; // or the lamp's own shade would cut it in two
        var pane = new MeshBuilder("Halo");
        pane.Face(new(-R, R, Before), new(R, R, Before), new(R, -R, Before), new(-R, -R, Before));
        return pane.Build();
    }

    /// <summary>By day it costs nothing.</summary>
    sealed class AfterDark(Node light) : Component
    {
        protected override void Update() => light.Active = App.Look.Sky.Lamps > 0;
    }
}
