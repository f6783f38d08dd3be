in vec3 around;
in vec3 sunny;
in vec3 spot;
out vec4 pixel;

void main()
{
    pixel = vec4(toScreen(around + sunny * sunlight(spot)), 1);
}
