uniform sampler2D picture;
uniform vec2 step;
in vec2 at;
out vec4 pixel;

void main()
{
    vec3 sum = texture(picture, at).rgb * 0.227;
    sum += (texture(picture, at + step * 1.385).rgb + texture(picture, at - step * 1.385).rgb) * 0.316;
    sum += (texture(picture, at + step * 3.231).rgb + texture(picture, at - step * 3.231).rgb) * 0.0703;
    pixel = vec4(sum, 1);
}
