// A bright line and a coloured edge around what the mask holds. A pixel belongs to them if a ring around it touches the thing, but
// the pixel itself does not. What the player holds before it is green in the mask.

uniform sampler2D mask;
uniform sampler2D rough;            // the mask in large cells
uniform vec2 lineReach, edgeReach;  // radius of the rings, in shares of the picture
uniform vec4 line, edge;
uniform int steps;                  // always 12. Were it written here, the loop would be rolled out and never end early
in vec2 at;
out vec4 pixel;

void main()
{
    // Far from the thing and deep inside it, one look is enough.
    float filled = texture(rough, at).r;
    vec2 own = filled <= 0.0 || filled >= 1.0 ? vec2(1) : texture(mask, at).rg;
    float inside = max(own.r, own.g);
    float nearLine = 0.0, nearEdge = 0.0;
    vec2 way = vec2(1, 0);
    for (int i = 0; i < steps && max(nearLine, inside) < 0.99; i++)
    {
        nearLine = max(nearLine, texture(mask, at + way * lineReach).r);
        nearEdge = max(nearEdge, texture(mask, at + way * edgeReach).r);
        way = vec2(way.x * 0.8660254 - way.y * 0.5, way.x * 0.5 + way.y * 0.8660254); // a twelfth further round
    }
    vec4 seen = mix(edge * vec4(1, 1, 1, max(nearLine, nearEdge)), line, nearLine);
    pixel = vec4(seen.rgb, 1) * (seen.a * (1.0 - inside));
}
