#pragma name Roguelike/Embers
#pragma blend premultiplied
#pragma faces both
// Ground that burns: a dark crust over coals that breathe, and between them flames too low to stand up.
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture, _RLGrain;
#ifdef VERTEX
out vec4 colour;
out vec4 spot;
void main() {
    vec3 at = inWorld(place);
    colour = paint * _Color;
    spot = vec4(uv0.xy, at.xz);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 colour;
in vec4 spot;
void main() {
    float bed = texture(_MainTexture, spot.xy).a * colour.a;
    float breath = texture(_RLGrain, spot.zw * .11 + vec2(eye.w * .035, eye.w * .021)).b;
    float coals = texture(_RLGrain, spot.zw * .55).b * .65 + texture(_RLGrain, spot.zw * 1.7).b * .35;
    float lies = clamp(bed * 5. - coals * .8, 0., 1.), heat = smoothstep(.42, .7, coals + (breath - .5) * .3) * lies;
    pixel = vec4(colour.rgb * (heat * 1.1 + lies * .22) + vec3(.25, .2, .06) * heat * heat, lies * (.72 - .3 * heat));
}
#endif
