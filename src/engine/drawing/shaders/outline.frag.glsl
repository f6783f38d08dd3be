uniform vec4 line;
out vec4 pixel;

void main()
{
    pixel = line;
}
