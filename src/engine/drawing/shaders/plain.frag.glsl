in vec3 seen;
out vec4 pixel;

void main()
{
    pixel = vec4(toScreen(seen), 1);
}
