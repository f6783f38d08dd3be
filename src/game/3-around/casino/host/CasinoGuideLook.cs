using Tollaven.Engine;

namespace Tollaven;

/// <summary>The materials of the guide path. They glow in the colour of the mesh's vertices, in any light.</summary>
static class CasinoGuideLook
{
    public static readonly Material Chevron = new("Guide chevron"), Ring = new("Guide ring") { Order = 1 },
        Column = new("Guide column") { Order = 2 }, Arrow = new("Guide arrow") { Order = 3 };

    public static void Install(Look look)
    {
        look.Add(Shape(Chevron, "0.045", "0.5, 0.96", "0.96, 0.52", "0.96, 0.2", "0.5, 0.64", "0.04, 0.2", "0.04, 0.52"));
        look.Add(Shape(Arrow, "0.04", "0.5, 0.98", "0.94, 0.52", "0.68, 0.52", "0.68, 0.03", "0.32, 0.03", "0.32, 0.52", "0.06, 0.52"));
        look.Add(Glowing(Column, """
            float core = max(1.0 - abs(2.0 * uv.x - 1.0), 0.0);
            opacity = pow(core, 1.6) * pow(max(uv.y, 0.0), 0.8);
            albedo *= 1.0 + 1.5 * core; // brighter than the sky at noon
            """));
        look.Add(Glowing(Ring, """
            vec2 rings = (2.0 * length(uv - 0.5) - vec2(0.78, 0.45)) / vec2(0.09, 0.07);
            opacity = min(dot(exp(-rings * rings), vec2(1.0, 0.35)), 1.0);
            """));
    }

    /// <summary>
    /// Draws a polygon with a dark rim. It is calculated for every pixel, so it stays sharp however near the player comes. Its corners are
    /// given from 0 to 1, from the bottom left.
    /// </summary>
    static Surface Shape(Material material, string rim, params string[] outline) => Glowing(material, $$"""
        const int count = {{outline.Length}};
        vec2 outline[count] = vec2[](vec2({{string.Join("), vec2(", outline)}}));
        vec2 at = vec2(uv.x, 1.0 - uv.y);
        float depth = 1.0, side = -1.0;
        for (int i = 0; i < count; i++)
        {
            vec2 edge = outline[(i + 1) % count] - outline[i], to = at - outline[i];
            depth = min(depth, length(to - edge * clamp(dot(to, edge) / dot(edge, edge), 0.0, 1.0)));
            if ((to.y < 0.0) != (to.y < edge.y) && to.x < edge.x * to.y / edge.y)
                side = -side;
        }
        depth *= side;
        float soft = clamp(0.6 * fwidth(depth), 0.004, 0.04);
        opacity = smoothstep(-soft, soft, depth);
        albedo *= mix(0.04, 1.0, smoothstep(-soft, soft, depth - {{rim}}));
        """);

    static Surface Glowing(Material material, string code) =>
        new(material.Shader, $"{code}\nopacity *= open; glow = albedo; albedo = vec3(0.0);") { SeeThrough = true };
}
