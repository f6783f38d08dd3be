// For surfaces that are lit pixel by pixel: large faces, pictures, paint, glass and special ones.

layout(location = 7) in vec2 onPicture;

out vec4 tone;
out vec3 place;
out vec3 local;
out vec3 facing;
out vec2 uv;
flat out vec2 self;
#ifdef CORNER_LAMPS
out vec3 lamplight;
#endif

void main()
{
    placeVertex(place, facing);
    tone = vec4(tinted(), colour.a);
#ifdef CORNER_LAMPS
    lamplight = lampsAt(place, facing, own.y);
#endif
    local = point;
    self = own;
    uv = onPicture;
    gl_Position = toClip * vec4(place, 1);
}
