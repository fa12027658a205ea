#pragma name Valley/Floor
#pragma faces both
#pragma when RL_SNOW _RLSeason.x
#pragma when RL_BURNT _RLSeason.y
// The bottom of the valley far below, full of mist: it swells, drifts, and lets dark woods show in its hollows. It is solid, so that
// nobody paints the ranges behind it.
#include world.glsl
uniform vec4 _Color = vec4(.184, .29, .243, 1);
uniform sampler2D _RLGrain;
#ifdef VERTEX
out vec3 colour;
out vec4 lie;
out float seen;
void main() {
    vec3 at = inWorld(place), way = normalize(at - eye.xyz);
    float clear = .115 * exp(-haze.w * 34.);
    vec3 land = _Color.rgb, day = sqrt((sunLight.rgb + skyLight.rgb * 1.6) / vec3(3.47, 2.77, 2.44));
#if defined(RL_SNOW) || defined(RL_BURNT)
    float bright = dot(land, vec3(.3, .59, .11));
    land = mix(land, vec3(.93, .96, 1.) * (.14 + 1.05 * bright), _RLSeason.x * .85);
    land = mix(land, vec3(.95, .86, .82) * bright, _RLSeason.y * .75);
#endif
    colour = land * day * clear + film(mix(haze.rgb * 1.3, farAir(way), .3)) * (1. - clear);
    vec4 bank = veil(at);
    colour = mix(colour, film(bank.rgb / max(bank.a, .001)), bank.a);
    seen = 1. - bank.a;
    lie = vec4(at.xz * .0021 + eye.w * .0006, at.xz * .0083 - eye.w * .0009);
    gl_Position = toScreen * vec4(at, 1);
    // Measured nearer than it is where it is far away: it would end in a sharp line before the ranges.
    vec4 nearer = toScreen * vec4(mix(at, eye.xyz, .5 * smoothstep(650., 1700., length(at.xz))), 1);
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
#else
in vec3 colour;
in vec4 lie;
in float seen;
void main() {
    float swell = .62 * texture(_RLGrain, lie.xy).b + .38 * texture(_RLGrain, lie.zw).b;
    vec3 sea = mix(colour * (.93 + .2 * swell), colour * vec3(.62, .72, .76), ramp(.52, .36, swell) * .75);
    pixel = vec4(mix(colour, sea, seen), 1);
}
#endif
