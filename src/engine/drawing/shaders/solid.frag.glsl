#ifdef INDOORS
in vec3 finished;
#else
in vec3 around;
in vec3 sunny;
in vec3 spot;
#endif
#ifdef CUTOUT
in vec2 uv;
uniform sampler2D picture;
#endif
out vec4 pixel;

void main()
{
#ifdef CUTOUT
    vec4 seen = texture(picture, uv, -1.0); // sharper than usual, like the real thing that the picture replaces
    if (seen.a < 0.5)
        discard;
#else
    const vec4 seen = vec4(1);
#endif
#ifdef INDOORS
    pixel = vec4(finished * seen.rgb, 1);
#else
    pixel = vec4(toScreen((around + sunny * sunlight(spot)) * seen.rgb * seen.rgb), 1);
#endif
}
