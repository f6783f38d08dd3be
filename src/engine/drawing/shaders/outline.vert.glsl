uniform vec2 shift;

void main()
{
    vec3 place, facing;
    stand(place, facing);
    gl_Position = toClip * vec4(place, 1);
    gl_Position.xy += shift * gl_Position.w;
}
