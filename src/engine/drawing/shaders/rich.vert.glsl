// For surfaces that change from pixel to pixel: pictures, lacquer, glass and special ones.

layout(location = 7) in vec2 onPicture;

out vec4 tone;
out vec3 around;
out vec3 sunny;
out vec3 spot;
out vec3 place;
out vec3 facing;
out vec2 uv;
flat out float amount;

void main()
{
    stand(place, facing);
    lightAt(place, facing, colour.a, around, sunny);
    tone = vec4(colour.rgb * tint.rgb, 1);
    amount = tint.a;
    uv = onPicture;
    spot = (toShadow * vec4(place + facing * 0.05, 1)).xyz;
    gl_Position = toClip * vec4(place, 1);
}
