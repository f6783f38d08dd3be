// A bright line and a coloured edge around what the mask holds. A pixel belongs to them if a ring around it touches the thing, but
// the pixel itself does not.

uniform sampler2D mask;
uniform vec2 lineReach, edgeReach;  // radius of the rings, in shares of the picture
uniform vec4 line, edge;
in vec2 at;
out vec4 pixel;

void main()
{
    float inside = texture(mask, at).r, nearLine = 0.0, nearEdge = 0.0;
    // Ends early inside the thing and on the line itself: only the air around costs all the steps.
    for (int i = 0; i < 12 && max(nearLine, inside) < 0.99; i++)
    {
        float angle = float(i) * 0.5235988;
        vec2 way = vec2(cos(angle), sin(angle));
        nearLine = max(nearLine, texture(mask, at + way * lineReach).r);
        nearEdge = max(nearEdge, texture(mask, at + way * edgeReach).r);
    }
    vec4 seen = mix(edge * vec4(1, 1, 1, max(nearLine, nearEdge)), line, nearLine);
    pixel = vec4(seen.rgb, 1) * (seen.a * (1.0 - inside));
}
