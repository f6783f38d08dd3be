uniform mat4 toClip;
uniform float opacity;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 spot;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec2 edge;

out vec4 tone;
#if defined(PICTURE) || defined(LETTERS)
out vec2 at;
#endif
#ifdef LETTERS
uniform vec2 sheetSize;
out vec2 cut;
#endif
#ifdef OPENING
out vec2 here;
#endif

void main()
{
    gl_Position = toClip * vec4(place, 0.0, 1.0);
    tone = colour * opacity;
#ifdef PICTURE
    at = spot;
#endif
#ifdef LETTERS
    at = spot / sheetSize;
    cut = edge;
#endif
#ifdef OPENING
    here = place;
#endif
}
