uniform mat4 toPicture;

void main()
{
    vec3 place, facing;
    placeVertex(place, facing);
    gl_Position = toPicture * vec4(place, 1);
}
