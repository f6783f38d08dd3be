/*
 * Colours the water purely from position and time, so the waves are painted and no geometry moves.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The shader of the sea. The water is light near the quay and dark further out, with moving crests.</summary>
public static class Sea
{
    /// <summary>
    /// The value out_ is how far z lies past 28.9. It drives both colour blends, the first ending
    /// at 22 and the second running from 30 to 130. Crests fade out between 15 and 90 from the eye,
    /// while the foam along the edge doesn't depend on that distance.
    /// </summary>
    public static readonly Surface Water = new("Sea", """
        float far = distance(place, eye.xyz), out_ = place.z - 28.9;
        float swell = wave(place.x * 0.9 + time.x * 0.8) * 0.22 + wave(place.x * 0.23 - time.x * 0.3) * 0.6;
        albedo = mix(vec3(0.10, 0.60, 0.58), vec3(0.028, 0.40, 0.56), smoothstep(0.0, 22.0, out_ + swell * 3.0));
        albedo = mix(albedo, vec3(0.024, 0.24, 0.50), smoothstep(30.0, 130.0, out_));
        float row = (out_ + swell) * 0.3 + time.x * 0.09, across = fract(row) - 0.5;
        float crest = max(wave(place.x * 0.55 + floor(row) * 2.4 + time.x * 0.35) - 0.45, 0.0) * 0.14;
        float near = 1.0 - smoothstep(15.0, 90.0, far);
        albedo *= 1.0 + (abs(across) - 0.25) * 0.35 * near;
        float foam = max(smoothstep(0.0, 0.02, crest - abs(across)) * near, step(out_, 0.5 + swell * 0.3));
        albedo = mix(albedo, vec3(0.85, 0.95, 0.95), foam * 0.8);
        """);
}
