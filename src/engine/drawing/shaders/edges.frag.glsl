// Smooths the edges of shapes. Each pixel is mixed with its neighbour across the edge: the more, the further it sticks out of the edge.
// Thin lines hardly change, so signs and price tags stay readable.

uniform sampler2D picture;
in vec2 at;
out vec4 pixel;

float lightAt(ivec2 place)
{
    return dot(texelFetch(picture, place, 0).rgb, vec3(0.3, 0.6, 0.1));
}

void main()
{
    vec2 size = vec2(textureSize(picture, 0));
    ivec2 place = ivec2(at * size);
    float here = lightAt(place);
    float up = lightAt(place + ivec2(0, 1)), down = lightAt(place + ivec2(0, -1));
    float left = lightAt(place + ivec2(-1, 0)), right = lightAt(place + ivec2(1, 0));
    float upLeft = lightAt(place + ivec2(-1, 1)), upRight = lightAt(place + ivec2(1, 1));
    float downLeft = lightAt(place + ivec2(-1, -1)), downRight = lightAt(place + ivec2(1, -1));

    float around = ((up + down + left + right) * 2.0 + upLeft + upRight + downLeft + downRight) / 12.0;
    float contrast = max(here, max(max(up, down), max(left, right))) - min(here, min(min(up, down), min(left, right)));
    float sticksOut = smoothstep(0.0, 1.0, abs(around - here) / max(contrast, 0.001));

    float changeUp = abs(up + down - here * 2.0) * 2.0 + abs(upLeft + downLeft - left * 2.0) + abs(upRight + downRight - right * 2.0);
    float changeRight = abs(left + right - here * 2.0) * 2.0 + abs(upLeft + upRight - up * 2.0) + abs(downLeft + downRight - down * 2.0);
    vec2 across = changeUp >= changeRight
        ? vec2(0, abs(up - here) > abs(down - here) ? 1 : -1)
        : vec2(abs(right - here) > abs(left - here) ? 1 : -1, 0);
    pixel = texture(picture, at + across * (sticksOut * sticksOut * 0.75) / size);
}
