// Draws the part of a line between begin and end, in pixels from its middle. Only the rim is soft. Its begin is greater than 0.

in vec2 spot;
flat in vec2 start, way;
uniform float begin, end;
uniform vec4 colour;
out vec4 pixel;

void main()
{
    float along = clamp(dot(spot - start, way) / max(dot(way, way), 1e-6), 0.0, 1.0);
    float far = distance(spot, start + way * along);
    if (far < begin || far >= end)
        discard;
    pixel = vec4(colour.rgb, colour.a * (begin > 0.0 ? end - far : 1.0));
}
