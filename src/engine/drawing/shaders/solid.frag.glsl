in vec3 around;
in vec3 sunny;
in vec3 spot;
#ifdef CUTOUT
in vec2 uv;
uniform sampler2D picture;
#endif
out vec4 pixel;

void main()
{
    vec3 light = around + sunny * sunlight(spot);
#ifdef CUTOUT
    vec4 seen = texture(picture, uv);
    if (seen.a < 0.5)
        discard;
    light *= seen.rgb * seen.rgb;
#endif
    float far = length((spot - shadowEye.xyz) * shadowSize.xyz);
    pixel = vec4(toScreen(mix(light, horizon.rgb, fog(far))), 1);
}
