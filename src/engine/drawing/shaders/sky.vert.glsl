uniform mat4 toWorld;
out vec3 way;

void main()
{
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    vec4 far = toWorld * vec4(corner, 1, 1);
    way = far.xyz / far.w - eye.xyz;
    gl_Position = vec4(corner, 1, 1);
}
