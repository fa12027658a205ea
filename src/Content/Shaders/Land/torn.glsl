#pragma name Roguelike/TornGround
#pragma blend alpha
#pragma faces both
// Cracks and scuffs: soil laid bare, with crumbs of turf and stone left in it.
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture, _RLGrain;
#ifdef VERTEX
out vec4 colour;
out vec4 spot;
void main() {
    vec3 at = inWorld(place);
    vec4 matter = paint * _Color;
    Light here = outdoors(at, up.xyz, 0.);
    colour = vec4(film(light(matter.rgb) * (here.sun * .6 + here.rest) + here.air), matter.a);
    spot = vec4(uv0.xy, at.xz);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 colour;
in vec4 spot;
void main() {
    float crumbs = texture(_RLGrain, spot.zw * .9).b * .6 + texture(_RLGrain, spot.zw * 2.9).b * .4;
    float bare = texture(_MainTexture, spot.xy + (crumbs - .5) * .1).a;
    pixel = vec4(colour.rgb * (.75 + .5 * crumbs), colour.a * bare * smoothstep(.3, .5, crumbs + .25 * bare - .05));
}
#endif
