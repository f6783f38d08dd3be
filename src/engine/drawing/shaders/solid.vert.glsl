// Nearly everything is drawn with this: light and fog are worked out for each corner, so that little is left for each pixel.

out vec3 around;
out vec3 sunny;
out vec3 spot;

void main()
{
    vec3 place, facing;
    stand(place, facing);
    lightAt(place, facing, colour.a, around, sunny);
    vec3 albedo = colour.rgb * tint.rgb;
    float fog = fogAt(place);
    around = mix(albedo * around, horizon.rgb, fog);
    sunny *= albedo * (1.0 - fog);
    spot = (toShadow * vec4(place + facing * 0.05, 1)).xyz;
    gl_Position = toClip * vec4(place, 1);
}
