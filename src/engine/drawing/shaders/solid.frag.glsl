in vec3 around;
in vec3 sunny;
in vec3 spot;
out vec4 pixel;

void main()
{
    float far = length((spot - shadowEye.xyz) * shadowSize.xyz);
    pixel = vec4(toScreen(mix(around + sunny * sunlight(spot), horizon.rgb, fog(far))), 1);
}
