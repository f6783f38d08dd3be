using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The foam around a boat and behind it. The mesh's <see cref="MeshView.Amount"/> is the boat's speed, from 0 to 1.</summary>
public static class Wake
{
    // Size of the sheet in the shader's units: half beams from the middle, and boat lengths from the bow.
    const float Wide = 4, Ahead = 0.1f, Long = 4;
    const float Above = 0.04f;

    static readonly Surface foam = new("Wake", """
        float side = abs(uv.x), back = uv.y, fast = sqrt(amount);
        float churn = sin(place.x * 2.1 + sin(place.z * 3.3 + time.x * 2.0) * 1.6) * sin(place.z * 4.3 + sin(place.x * 1.3) * 2.0);
        float hull = 0.8 * sqrt(clamp((back - 0.07) / 0.36, 0.0, 1.0));
        float collar = min(min(hull + 0.06 + 0.14 * fast + 0.03 * churn - side, (back - 0.06) * 4.0), (0.95 - back) * 4.0);
        float left = clamp(1.0 - back / (0.7 + 3.2 * amount), 0.0, 1.0) * fast * step(0.1, back);
        float arms = left * (0.3 + 0.14 * churn) - abs(side - hull - back * 0.62) - 0.015;
        float trail = min(left * (1.0 + 0.7 * churn) - side * 0.9 - 0.06, back - 0.9);
        albedo = vec3(0.88, 0.96, 0.96);
        opacity = 0.85 * smoothstep(0.0, 0.04, max(collar, max(arms, trail)));
        opacity = max(opacity, 0.3 * left * smoothstep(0.0, 0.3, hull + back * 0.62 - side));
        """)
    { SeeThrough = true };

    static readonly Dictionary<BoatKind, Mesh> sheets = [];

    public static MeshView Make(BoatKind kind)
    {
        Game.App.Look.Add(foam);
        if (!sheets.TryGetValue(kind, out var sheet))
            sheets[kind] = sheet = Sheet(kind);
        return new(sheet, new Material(foam.Name)) { CastsShadow = false };
    }

    static Mesh Sheet(BoatKind kind)
    {
        var sheet = new MeshBuilder("Wake");
        foreach (var spot in (Vector2[])[new(-1, -Ahead), new(1, -Ahead), new(Wide, Long), new(-Wide, Long)])
            sheet.Point(new(spot.X * kind.beam / 2, Above, (0.5f - spot.Y) * kind.length), Vector3.UnitY, spot);
        sheet.Triangle(0, 1, 2);
        sheet.Triangle(0, 2, 3);
        return sheet.Build();
    }
}
