layout(location = 0) in vec3 place;
layout(location = 1) in vec2 from;
layout(location = 2) in vec2 to;
uniform vec2 size;
out vec2 spot;
flat out vec2 start, way;

void main()
{
    spot = place.xy;
    start = from;
    way = to - from;
    gl_Position = vec4(place.xy * 2.0 / size, place.z, 1);
}
