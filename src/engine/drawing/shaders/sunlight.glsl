uniform sampler2DShadow shadows;
#ifdef ALL_LIGHTS
uniform float outdoors;
#else
const float outdoors = 1.0;
#endif

// How much of the sunlight reaches a point.
float sunlight(vec3 spot)
{
#ifdef INDOORS
    return 0.0;
#else
#ifdef SOFT
    const vec2 ring[4] = vec2[4](vec2(0.35, 0.95), vec2(-0.95, 0.35), vec2(-0.35, -0.95), vec2(0.95, -0.35));
    float lit = 0.0;
    vec2 step = 0.9 / vec2(textureSize(shadows, 0));
    for (int i = 0; i < 4; i++)
        lit += texture(shadows, spot + vec3(ring[i] * step, 0)) * 0.25;
#else
    float lit = texture(shadows, spot);
#endif
    return mix(0.5, lit, toSun.w) * outdoors;
#endif
}
