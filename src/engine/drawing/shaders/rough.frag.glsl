// How much of each cell of the mask is filled.

uniform sampler2D mask;
uniform vec2 cell;      // its size, in shares of the picture
in vec2 at;
out vec4 pixel;

void main()
{
    float sum = 0.0;
    for (int i = 0; i < 25; i++)
        sum += texture(mask, at + cell * (vec2(i % 5, i / 5) * 0.2 - 0.4)).r;
    pixel = vec4(sum / 25.0);
}
