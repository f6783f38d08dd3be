in vec4 tone;
in vec3 place;
in vec3 local;          // the same place in the mesh's own coordinates
in vec3 facing;
in vec2 uv;
flat in vec2 self;
#ifdef CORNER_LAMPS
in vec3 lamplight;
#endif
uniform sampler2D picture;
uniform vec4 materialColour;
uniform vec3 roomLeast, roomMost;   // the room whose wall or floor this thing is
#ifdef THROUGH
layout(location = 0, index = 0) out vec4 pixel;
layout(location = 0, index = 1) out vec4 through;   // how much of the background remains visible
#else
out vec4 pixel;
#endif

// The inputs and outputs of surface(), per pixel.
vec3 albedo;
float amount;
float opacity;
float open;             // how open the place is to the sky
float shine = 0.0;
vec3 glow = vec3(0.0);

// Nearly a sine, for patterns. Without a graphics chip, the real one would take six times as long.
vec3 wave(vec3 x)
{
    vec3 turn = fract(x * 0.159155) * 2.0 - 1.0;
    return 4.0 * turn * (abs(turn) - 1.0);
}

float wave(float x)
{
    return wave(vec3(x)).x;
}

void surface()
{
    //SURFACE
}

void main()
{
    albedo = tone.rgb;
    amount = self.x;
    opacity = materialColour.a;
    open = tone.a;
    surface();
    vec3 normal = normalize(facing), way = normalize(eye.xyz - place);
    float edge = 1.0 - abs(dot(normal, way));
#ifdef GLASS
    float dark = 1.0 - smoothstep(0.2, 0.6, albedo.b); // dark glass absorbs more light and reflects more
    float mirror = edge * edge * 0.55 + 0.06 + 0.1 * dark, fog = fogAt(place);
    vec3 light = mix(skyAt(reflect(-way, normal), 0.0), horizon.rgb, fog);
    pixel = vec4(toScreen(light) * mix(mirror, 1.0, fog), 1);
    through = vec4(toScreen(mix(vec3(1.0), albedo, 0.3 + 0.2 * dark)) * (1.0 - mirror) * (1.0 - fog), 1);
#else
    vec3 around, sunny;
    vec3 inner = place + normal * 0.03;
    bool indoors = all(greaterThan(inner, roomLeast)) && all(lessThan(inner, roomMost));
    float room = indoors ? 1.0 : self.y;
    lightAt(place, normal, open, room, around, sunny);
#ifdef CORNER_LAMPS
    around += indoors ? vec3(0) : lamplight;
#else
    around += lampsAt(place, normal, room);
#endif
    vec3 light = albedo * around;
    if (shine > 0.0)
        light = mix(light, skyAt(reflect(-way, normal), 1.0), min(shine * (edge * edge * sqrt(max(edge, 0.0)) * 0.55 + 0.12), 1.0));
    float lit = sunlight(shadowSpot(place, normal));
    light += albedo * sunny * lit + glow;
    if (shine > 0.0)
    {
        // the reflection of the sun itself, a little blurred
        float high = dot(normal, normalize(way + toSun.xyz));
        float spread = high * high * (0.0039 - 1.0) + 1.0;
        light += sun.rgb * (lit * 0.05 * shine * 0.0039 / (spread * spread) * 0.25 * step(0.0, dot(normal, toSun.xyz)));
    }
    light = toScreen(mix(light, horizon.rgb, fogAt(place)));
#ifdef THROUGH
    pixel = vec4(light * opacity, opacity);
    through = vec4(1.0 - opacity);
#else
    pixel = vec4(light, 1);
#endif
#endif
}
