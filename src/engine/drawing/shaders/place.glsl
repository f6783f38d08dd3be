// Calculates where a vertex is in the world.

layout(location = 0) in vec3 point;
layout(location = 1) in vec4 normal;    // w: below 0 on glowing parts of meshes that also have others
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 rowX;
layout(location = 4) in vec4 rowY;
layout(location = 5) in vec4 rowZ;
layout(location = 6) in vec3 tint;
layout(location = 10) in vec2 own;      // x: MeshView.Amount; y: 1 in a room

uniform vec4 materialColour;

vec3 tinted()
{
#ifdef TINTED
    return colour.rgb * materialColour.rgb * tint;
#else
    return colour.rgb * materialColour.rgb;
#endif
}

#ifdef BONES
layout(location = 8) in uvec4 bones;
layout(location = 9) in vec4 weights;
uniform samplerBuffer pose;

// The matrices of bones already lead to the world. rowX.x is only the index of the figure's first bone.
void placeVertex(out vec3 place, out vec3 facing)
{
    vec4 x = vec4(0), y = vec4(0), z = vec4(0);
    for (int i = 0; i < 4; i++)
    {
        int row = (int(rowX.x) + int(bones[i])) * 3;
        x += texelFetch(pose, row) * weights[i];
        y += texelFetch(pose, row + 1) * weights[i];
        z += texelFetch(pose, row + 2) * weights[i];
    }
    vec4 at = vec4(point, 1);
    place = vec3(dot(x, at), dot(y, at), dot(z, at));
    facing = normalize(vec3(dot(x.xyz, normal.xyz), dot(y.xyz, normal.xyz), dot(z.xyz, normal.xyz)));
}
#else
void placeVertex(out vec3 place, out vec3 facing)
{
    vec4 at = vec4(point, 1);
    place = vec3(dot(rowX, at), dot(rowY, at), dot(rowZ, at));
    facing = normalize(vec3(dot(rowX.xyz, normal.xyz), dot(rowY.xyz, normal.xyz), dot(rowZ.xyz, normal.xyz)));
}
#endif
