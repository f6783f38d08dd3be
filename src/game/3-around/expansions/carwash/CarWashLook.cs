using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The materials and shaders of the car wash: mud, foam, water, bubbles and polished paint.</summary>
static class CarWashLook
{
    /// <summary>The number of cells along the car (z), upwards (y) and across (x) in the map of <see cref="CarMud"/>.</summary>
    public const int MapLength = 24, MapHeight = 10, MapWidth = 7;

    /// <summary>The centres of the map's cells in the car's own coordinates, in the order of the map's pixels.</summary>
    public static IEnumerable<Vector3> MapCells => Enumerable.Range(0, MapLength * MapHeight * MapWidth).Select(cell => new Vector3(
        Geometry.Lerp(-1, 1, cell / (MapLength * MapHeight) / (MapWidth - 1f)),
        Geometry.Lerp(0, 2.5f, cell / MapLength % MapHeight / (MapHeight - 1f)),
        Geometry.Lerp(-2.5f, 2.5f, cell % MapLength / (MapLength - 1f))));

    // The mud is thick at the bottom and around the wheel arches. Above that there are splashes and runs, and thin dust covers everything.
    // hubX is 0 on the body, which tells the shader whether it draws a wheel.
    static readonly Surface mud = new("Car mud", $$"""
        float glass = albedo.r, wheel = step(0.1, abs(hubX));
        vec3 at = mix(local, vec3(hubX, place.y, hubZ), wheel), p = local + seed + hubZ;
        vec3 w = p * 3.3 + wave(p.yzx * 5.9) * 0.9;
        float patches = dot(wave(w), wave(w.zxy * 1.31 + 1.57)) / 3.0;
        w = p * vec3(15.0, 12.0, 15.0) + wave(p.zxy * 19.0) * 0.7;
        vec3 s = wave(w) + wave(w.yzx * 1.37 + w.zxy * 0.61);
        float splashes = (s.x + s.y + s.z) / 4.0;
        float runs = wave((p.x + p.z) * 37.0 + wave((p.z - p.x) * 13.0) * 3.0) * (1.0 - abs(facing.y));
        float arch = length(vec2(min(abs(at.z - front), abs(at.z - rear)), at.y - 0.35));
        float line = 0.8 + 0.32 * (1.0 - smoothstep(0.5, 1.2, arch)) + patches * 0.3 + splashes * 0.2 + runs * 0.02;
        float depth = mix(line - at.y, patches * 0.5 + splashes * 0.3 + 0.12, wheel);
        float spots = 0.0;
        for (float scale = 4.3; scale < 15.0; scale *= 2.7)
        {
            vec3 q = (p + s * 0.06 / scale).zxy * scale + p.yzx * scale * 0.3;
            vec3 luck = fract(wave(floor(q) * mat3(12.9, 78.2, 37.7, 39.3, 11.1, 83.1, 73.1, 52.2, 9.1)) * 437.58);
            float radius = clamp(0.3 + depth * 0.13 - glass * 0.04, 0.18, 0.36) * (0.6 + 0.6 * luck.x);
            spots = max(spots, 1.0 - smoothstep(radius - 0.03, radius, length(fract(q) - 0.4 - luck * 0.2)));
        }
        float caked = max(smoothstep(0.0, 0.012, depth), spots);
        vec3 wet = mix(vec3(0.33, 0.16, 0.055), vec3(0.19, 0.082, 0.028), max(smoothstep(0.17, 0.2, depth - splashes * 0.1), spots * 0.7));
        albedo = mix(vec3(0.45, 0.3, 0.15), wet * (1.0 + splashes * 0.12), caked);
        opacity = max(caked, 0.3 + patches * 0.25 + runs * 0.05 + 0.25 * smoothstep(-0.5, 0.0, depth));
        opacity *= max(smoothstep(0.45, 0.7, open), step(0.78, abs(at.x))); // none in the cabin

        vec3 cell = clamp(at / vec3(2.0, 2.5, 5.0) + vec3(0.5, 0.0, 0.5), 0.0, 1.0);
        cell *= (vec3({{MapWidth}}, {{MapHeight}}, {{MapLength}}) - 1.0);
        vec2 size = vec2({{MapLength}}, {{MapHeight * MapWidth}}), spot = cell.zy + 0.5 + vec2(0.0, floor(cell.x) * {{MapHeight}}.0);
        vec2 state = mix(textureLod(picture, spot / size, 0.0).rg,
            textureLod(picture, (spot + vec2(0.0, {{MapHeight}}.0)) / size, 0.0).rg, fract(cell.x));
        float film = smoothstep(0.45, 0.55, state.r + splashes * 0.2);
        albedo = mix(albedo, vec3(0.95, 0.86, 0.92), film);
        glow = albedo * above.g * 0.3 * film;
        opacity = max(opacity, film * 0.92) * (1.0 - smoothstep(0.4, 0.55, state.g + splashes * 0.12 + runs * 0.2));
        """, "seed", "front", "rear", "hubX", "hubZ")
    { SeeThrough = true };

    static readonly Surface gleam = new("Car gleam", """
        float along = local.z - local.y * 0.6 - mix(3.0, -4.5, amount);
        opacity = 0.8 * (1.0 - smoothstep(0.16, 0.3, abs(along))) + 0.6 * (1.0 - smoothstep(0.04, 0.09, abs(along - 0.5)));
        albedo = vec3(0.0);
        glow = vec3(1.0);
        """)
    { SeeThrough = true };

    static readonly Surface polish = new("Car polish", "shine = 1.1; glow = albedo * above.g * 0.25;");

    // Light shines through foam, so its underside is only tinted, not dark. "amount" is how wet it is. Wet foam has little
    // shading, so that its puddles look soft but not dirty.
    static readonly Surface foam = new("Car foam", """
        albedo *= 0.75 * mix(vec3(0.76, 0.64, 0.86), vec3(1.0), smoothstep(-0.9, 0.5, facing.y));
        glow = albedo * above.g * mix(0.85, 1.9, amount);
        glow += albedo * mix(0.4, 1.0, amount) * lampsAt(place, vec3(0.0, 1.0, 0.0), self.y);
        albedo *= 1.0 - amount * 0.8;
        """);

    static readonly Surface suds = new("Suds", """
        float far = length(uv * 2.0 - 1.0);
        opacity = open * (1.0 - smoothstep(0.85, 1.0, far));
        albedo *= 1.0 - 0.28 * smoothstep(0.2, 1.3, length(uv * 2.0 - 0.7));
        glow = albedo * above.g * 0.7;
        open = 1.0;
        """)
    { SeeThrough = true };

    static readonly Surface water = new("Spray water", """
        opacity = open * (1.0 - smoothstep(0.3, 1.0, length(uv * 2.0 - 1.0)));
        glow = albedo * above.g * 0.6;
        open = 1.0;
        """)
    { SeeThrough = true };

    static readonly Surface bubble = new("Soap bubble", """
        vec2 from = uv * 2.0 - 1.0;
        float far = length(from), glint = 1.0 - smoothstep(0.1, 0.24, length(from + 0.38));
        opacity = open * min(0.14 + 0.7 * smoothstep(0.65, 0.95, far) + glint, 1.0) * (1.0 - smoothstep(0.94, 1.0, far));
        albedo = mix(0.72 + 0.28 * cos(atan(from.y, from.x + 0.001) + time.x + vec3(0.0, 2.1, 4.2)), vec3(1.0), glint);
        glow = albedo * 0.25;
        open = 1.0;
        """)
    { SeeThrough = true };

    static readonly Surface star = new("Twinkle", """
        vec2 from = abs(uv * 2.0 - 1.0);
        opacity = open * (1.0 - smoothstep(0.8, 1.0, sqrt(from.x) + sqrt(from.y)));
        glow = albedo * 1.3;
        albedo = vec3(0.0);
        """)
    { SeeThrough = true };

    // Mud is drawn after the car's glass, and particles after the mud.
    public static readonly Material Mud = new(mud.Name) { Order = 1 }, Gleam = new(gleam.Name) { Order = 1 };
    public static readonly Material Polish = new(polish.Name), Foam = new(foam.Name);
    public static readonly Material Suds = new(suds.Name) { Order = 2 }, Water = new(water.Name) { Order = 2 };
    public static readonly Material Bubble = new(bubble.Name) { Order = 3 }, Star = new(star.Name) { Order = 3 };

    /// <summary>Adds the shaders. Call this while the station loads, so that the first jet doesn't have to wait for them.</summary>
    public static void Install(Look look) => Array.ForEach([mud, gleam, polish, foam, suds, water, bubble, star], look.Add);
}
