// Draws nearly everything. Light and fog are calculated per vertex, so that little is left to do per pixel.
// In rooms, no shadows fall on faces. So even the final colour is calculated per vertex.

#ifdef INDOORS
out vec3 finished;
#else
out vec3 around;
out vec3 sunny;
out vec3 spot;
#endif
#ifdef CUTOUT
layout(location = 7) in vec2 onPicture;
out vec2 uv;
#endif

void main()
{
    vec3 place, facing, fromAround, fromSun;
    placeVertex(place, facing);
    lightAt(place, facing, colour.a, own.y, fromAround, fromSun);
    fromAround += lampsAt(place, facing, own.y);
    if (normal.w < 0.0)
    {
        fromAround = vec3(sun.w);
        fromSun = vec3(0);
    }
    vec3 albedo = tinted();
#ifdef INDOORS
    finished = toScreen(mix(fromAround * albedo, horizon.rgb, fogAt(place)));
#else
    float fog = fogAt(place);
    around = mix(fromAround * albedo, horizon.rgb, fog);
    sunny = fromSun * albedo * (1.0 - fog);
    spot = shadowSpot(place, facing);
#endif
#ifdef CUTOUT
    float cell = own.x + 0.5;
    uv = (floor(vec2(mod(cell, CUTOUT), cell / CUTOUT)) + onPicture) / CUTOUT;
#endif
    gl_Position = toClip * vec4(place, 1);
}
