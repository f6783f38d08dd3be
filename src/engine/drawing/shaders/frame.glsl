// The data that all shaders of a frame share. The order must be the same as in FrameData.

layout(std140) uniform Frame
{
    mat4 toClip;
    mat4 toShadow;          // from the world to the shadow map
    vec4 shadowPixel;       // x: size of that map's pixels, in metres
    vec4 eye;               // w: fog per metre
    vec4 toSun;             // w: strength of the shadows
    vec4 sun;               // w: brightness of glowing things
    vec4 above, below, shadeTint, zenith, horizon;
    vec4 time;              // x: seconds
};

uniform vec4 roomAbove, roomBelow, roomSide, roomShade;     // the light of the room that these things are in

#ifdef LAMPS
uniform vec4 lampPlace[LAMPS];  // w: 1 / reach
uniform vec4 lampColour[LAMPS];
uniform int lampCount;
#endif

// Converts linear light to the screen's colours (sRGB). The error is at most half a step of 255, or two steps near black.
vec3 toScreen(vec3 light)
{
    vec3 root = sqrt(max(light, 0.0));
    return max(((0.211208 * root - 0.530664) * root + 1.352577) * root - 0.031339, 0.0);
}

float fogAt(vec3 place)
{
    return 1.0 - exp(-eye.w * distance(place, eye.xyz));
}

vec3 skyAt(vec3 way, float ground)
{
    float haze = 1.0 - max(way.y, 0.0);
    return mix(mix(zenith.rgb, horizon.rgb, haze * haze * haze), below.rgb, clamp(way.y * -6.0, 0.0, 1.0) * ground);
}

vec3 shadeIn(float room)
{
    return mix(shadeTint.rgb, roomShade.rgb, room);
}

// Calculates the ambient light on a point, and the sunlight as it would be without shadows. room is 1 indoors.
void lightAt(vec3 place, vec3 normal, float open, float room, out vec3 around, out vec3 sunny)
{
    float up = normal.y * 0.5 + 0.5;
    around = mix(mix(below.rgb, above.rgb, up),
        mix(roomBelow.rgb, roomAbove.rgb, up) + roomSide.rgb * max(dot(normal, vec3(-0.36, 0.75, -0.56)), 0.0), room);
    around *= mix(shadeIn(room), vec3(1.0), open);
    sunny = sun.rgb * (max(dot(normal, toSun.xyz), 0.0) * mix(1.0, toSun.w, room)); // a roof also shades its room while shadows fade out
}

// Where to look up the shadow on a point: a little above its surface, and further above it if the sunlight comes at a flat angle.
// Otherwise the edges of shadows would be jagged. Hard shadows would be more jagged, so they need a larger distance.
vec3 shadowSpot(vec3 place, vec3 normal)
{
#ifdef SOFT
    const float grazed = 2.5;
#else
    const float grazed = 4.0;
#endif
    float pixels = mix(grazed, 1.0, max(dot(normal, toSun.xyz), 0.0));
    return (toShadow * vec4(place + normal * shadowPixel.x * pixels, 1)).xyz;
}

// The light of the lamps. It never shines through walls into rooms.
vec3 lampsAt(vec3 place, vec3 normal, float room)
{
    vec3 sum = vec3(0);
#ifdef LAMPS
    for (int i = 0; i < lampCount; i++)
    {
        vec3 way = lampPlace[i].xyz - place;
        float far = length(way);
        float near = max(1.0 - far * lampPlace[i].w, 0.0);
        sum += lampColour[i].rgb * (near * near * clamp(dot(way, normal) / far * 0.8 + 0.2, 0.0, 1.0));
    }
#endif
    return sum * (1.0 - room);
}
