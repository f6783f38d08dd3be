// Keeps only the bright pixels, for the halos around them. Four pixels become one.

uniform sampler2D picture;
uniform vec2 step;
uniform float strength;
in vec2 at;
out vec4 pixel;

void main()
{
    vec3 sum = vec3(0);
    for (int i = 0; i < 4; i++)
    {
        vec3 seen = texture(picture, at + vec2(i % 2 * 2 - 1, i / 2 * 2 - 1) * step).rgb;
        // Don't judge by the strongest colour alone. An evening sky is fully red, but must not get a halo.
        float light = 0.5 * max(seen.r, max(seen.g, seen.b)) + 0.5 * seen.g;
        sum += seen * smoothstep(0.88, 1.0, light);
    }
    pixel = vec4(sum * 0.25 * strength, 1);
}
