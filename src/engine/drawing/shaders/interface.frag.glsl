in vec4 tone;
#if defined(PICTURE) || defined(LETTERS)
in vec2 at;
uniform sampler2D sheet;
#endif
#ifdef LETTERS
in vec2 cut;
#endif
#ifdef OPENING
in vec2 here;
uniform vec4 area;    // the part that all openings leave visible: centre, half size
uniform vec4 rounded; // the innermost opening, whose corners are rounded
uniform float radius;
#endif
out vec4 result;

void main()
{
    result = tone;
#ifdef PICTURE
    result *= texture(sheet, at, -0.5);
#endif
#ifdef LETTERS
    float far = texture(sheet, at).r;
#ifdef WORLD
    // In the world, the right sharpness depends on distance and angle, so it is calculated per pixel.
    float sharpness = 0.75 / max(fwidth(far), 0.0001);
#else
    float sharpness = cut.y;
#endif
    result *= clamp((far - cut.x) * sharpness + 0.5, 0.0, 1.0);
#endif
#ifdef OPENING
    vec2 out1 = abs(here - area.xy) - area.zw;
    vec2 out2 = abs(here - rounded.xy) - rounded.zw + radius;
    float off = max(max(out1.x, out1.y), length(max(out2, 0.0)) + min(max(out2.x, out2.y), 0.0) - radius);
    result *= clamp(0.5 - off, 0.0, 1.0);
#endif
}
