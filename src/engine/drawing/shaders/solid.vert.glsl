// Nearly everything is drawn with this: the light is worked out for each corner, so that little is left for each pixel.

out vec3 around;
out vec3 sunny;
out vec3 spot;
#ifdef CUTOUT
layout(location = 7) in vec2 onPicture;
out vec2 uv;
#endif

void main()
{
    vec3 place, facing;
    stand(place, facing);
    lightAt(place, facing, colour.a, own.y, around, sunny);
    vec3 albedo = tinted();
    around *= albedo;
    sunny *= albedo;
    spot = (toShadow * vec4(place + facing * 0.05, 1)).xyz;
#ifdef CUTOUT
    float cell = own.x + 0.5;
    uv = (floor(vec2(mod(cell, CUTOUT), cell / CUTOUT)) + onPicture) / CUTOUT;
#endif
    gl_Position = toClip * vec4(place, 1);
}
