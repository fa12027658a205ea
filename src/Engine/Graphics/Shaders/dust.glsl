#pragma name Particles/Alpha
#pragma blend alpha
#pragma faces both
// Matter in the air or flat on the ground, in the light of its place. Cards that stand in the ground melt into it.
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture;
#ifdef VERTEX
out vec4 colour;
out vec3 spot;
void main() {
    vec3 at = inWorld(place);
    vec4 matter = paint * _Color;
    Light here = outdoors(at, up.xyz, .15);
    colour = vec4(film(light(matter.rgb) * (here.sun * .8 + here.rest) + here.air), matter.a);
    spot = vec3(uv0.xy, facing.y > .95 ? 1. : dot(at, up.xyz) * 4.);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 colour;
in vec3 spot;
void main() {
    pixel = texture(_MainTexture, spot.xy) * colour;
    pixel.a *= clamp(spot.z, 0., 1.);
}
#endif
