#pragma name Roguelike/VistaCloud
#pragma blend alpha
#pragma faces both
#pragma queue 2508
// A soft bank of cloud on a card; each is cut from another place of the same noise (uv1: offset, breadth / height).
uniform sampler2D _RLGrain;
#ifdef VERTEX
out vec2 spot, look;
out vec4 colour;
out vec3 shaded;
void main() {
    vec3 at = inWorld(place), way = normalize(at - eye.xyz), air = farAir(way);
    spot = uv0.xy;
    look = uv1.xy;
    colour = vec4(film(air * 1.08 + sunLight.rgb * .06), paint.a * (1. - veil(at).a));
    shaded = film(mix(air, zenith.rgb, .4) * .82);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec2 spot, look;
in vec4 colour;
in vec3 shaded;
void main() {
    vec2 at = vec2(spot.x * look.y * .2 + look.x + eye.w * .0012, spot.y * .24 + look.x * .37);
    float puff = texture(_RLGrain, at).b * .62 + texture(_RLGrain, at * 2.9 + .2).b * .38;
    vec2 off = vec2(spot.x * 2. - 1., (spot.y - .4) * 1.7);
    float rim = 1. - dot(off, off), cover = smoothstep(.3, .75, rim * .8 + (puff - .5) * 2.6) * smoothstep(0., .4, rim);
    pixel = vec4(mix(shaded, colour.rgb, smoothstep(.1, .75, spot.y + (puff - .5))), cover * colour.a * .8);
}
#endif
