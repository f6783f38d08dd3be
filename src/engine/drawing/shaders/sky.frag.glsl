in vec3 way;
out vec4 pixel;

#ifdef EVENING
uniform vec4 sunset, moon;  // xyz: direction; w: strength

// A disc with a soft rim. away is the squared distance from its middle.
float disc(float away, float radius)
{
    return clamp((radius * radius - away) / (radius * radius * 0.12), 0.0, 1.0);
}

vec3 sunAt(vec3 to)
{
    vec3 off = to - sunset.xyz;
    float away = dot(off, off);
    // The glow spreads along the horizon more than upwards.
    float wide = 0.07 / (0.07 + away + 5.0 * off.y * off.y), near = 0.004 / (0.004 + away);
    return (vec3(0.62, 0.25, 0.03) * wide + vec3(0.7, 0.5, 0.16) * near + vec3(0.6, 0.6, 0.42) * disc(away, 0.045)) * sunset.w;
}

vec3 moonAndStarsAt(vec3 to)
{
    vec3 off = to - moon.xyz, bite = off - vec3(0.013, 0.009, 0.014);
    float away = dot(off, off);
    float crescent = disc(away, 0.04) * (1.0 - disc(dot(bite, bite), 0.036));

    // The sky is divided by a grid around the camera. Some of its cells contain a star.
    vec3 place = to * 46.0, cell = floor(place);
    vec3 chance = fract(cell * vec3(0.1031, 0.1030, 0.0973));
    chance += dot(chance, chance.yxz + 33.33);
    chance = fract((chance.xxy + chance.yxx) * chance.zyx);
    vec3 beside = place - cell - 0.25 - 0.5 * chance;
    float star = max(1.0 - dot(beside, beside) * 48.0, 0.0) * step(fract(chance.x * 57.0), 0.6);
    star *= clamp(to.y * 5.0 - 0.3, 0.0, 1.0) * step(0.002, away);
    return (vec3(1.0, 0.9, 0.62) * (crescent + star * star) + vec3(0.05, 0.055, 0.1) * (0.006 / (0.006 + away))) * moon.w;
}
#endif

void main()
{
    vec3 to = normalize(way), light = skyAt(to, 1.0);
#ifdef EVENING
    light = min(light + sunAt(to) + moonAndStarsAt(to), 1.0);
#endif
    pixel = vec4(toScreen(light), 1);
}
