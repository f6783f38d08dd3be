in vec3 way;
out vec4 pixel;

void main()
{
    pixel = vec4(toScreen(skyAt(normalize(way), 1.0)), 1);
}
