// What shines, for the glow around it; four pixels become one.

uniform sampler2D picture;
uniform vec2 step;
in vec2 at;
out vec4 pixel;

void main()
{
    vec3 sum = vec3(0);
    for (int i = 0; i < 4; i++)
    {
        vec3 seen = texture(picture, at + vec2(i % 2 * 2 - 1, i / 2 * 2 - 1) * step).rgb;
        float strongest = max(seen.r, max(seen.g, seen.b));
        sum += seen * smoothstep(0.84, 1.0, strongest);
    }
    pixel = vec4(sum * 0.25, 1);
}
