// For parts that aren't lit: glowing ones, and the soft dark patches under things.

out vec3 seen;

void main()
{
    vec3 place, facing;
    placeVertex(place, facing);
#ifdef PATCH
    seen = mix(shadeIn(own.y), vec3(1.0), colour.a);
#else
    seen = mix(tinted() * sun.w, horizon.rgb, fogAt(place));
#endif
    gl_Position = toClip * vec4(place, 1);
}
