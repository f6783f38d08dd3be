using Tollaven.Engine;

namespace Tollaven;

/// <summary>Behind the town's panes somebody switches the light on in the evening: first in the shops, then upstairs.</summary>
public static class TownWindows
{
    /// <summary>The number by which all such panes know how late it is.</summary>
    public const string Night = "night";

    static readonly Surface surface = new("Town window", """
        float lit = smoothstep(0.0, 0.12, night - (place.y < 4.5 ? 0.22 : 0.4));
        shine = 1.6 * (1.0 - lit);
        albedo *= 1.0 - lit;
        glow = vec3(1.0, 0.73, 0.36) * lit;
        """, Night);

    public static void Install(Node house)
    {
        Game.App.Look.Add(surface);
        foreach (var mesh in house.InChildren<MeshView>())
            mesh.Materials = [.. mesh.Materials.Select(material => material.Shader == Material.Gloss.Shader ? new Material(surface.Name) : material)];
    }
}
