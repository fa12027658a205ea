#pragma name Roguelike/FlameCard
#pragma blend additive
#pragma faces both
// One tongue of fire on an upright card. Two waves of heat climb it at different speeds and tear its top.
uniform vec4 _Low = vec4(.62, .1, .015, 1);
uniform vec4 _High = vec4(1, .42, .07, 1);
uniform vec4 _Core = vec4(1, .86, .46, 1);
uniform float _Intensity = 1;
uniform float _Speed = 1;
#ifdef VERTEX
out vec2 spot;
flat out float moment;
flat out float clear;
void main() {
    vec3 at = inWorld(place), root = placement[3].xyz;
    spot = vec2(uv0.x * 2. - 1., uv0.y);
    // Cards side by side burn each in its own time.
    moment = eye.w * _Speed + fract(dot(root, vec3(7.31, 3.17, 5.73))) * 40.;
    clear = exp(-haze.w * length(at - eye.xyz));
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec2 spot;
flat in float moment;
flat in float clear;
void main() {
    float rise = spot.y;
    float bend = (sin(rise * 4.1 - moment * 5.3) * .5 + sin(rise * 7.7 - moment * 8.1 + 1.7) * .3) * rise;
    float x = spot.x + bend * .42;
    float tear = sin(x * 5.3 + moment * 2.1 + sin(rise * 6. - moment * 7.) * 1.3) * sin(rise * 8.5 - moment * 9.7 + x * 2.);
    // Broad shoulders low down, a thin tip above.
    float wide = .78 * sqrt(max(rise + .02, 0.) * 3.2) * (1. - rise) * 1.25;
    float heat = 1. - abs(x) / max(wide, .02) + tear * (.16 + .5 * rise) - rise * .32;
    heat = clamp(heat * 1.35, 0., 1.) * smoothstep(0., .1, rise) * smoothstep(1., .86, rise) * smoothstep(1., .8, abs(spot.x));
    vec3 glow = mix(_Low.rgb, _High.rgb, smoothstep(.08, .5, heat));
    glow = mix(glow, _Core.rgb, smoothstep(.55, 1., heat + (.25 - rise) * .3));
    pixel = vec4(glow * _Intensity, smoothstep(0., .35, heat) * clear);
}
#endif
