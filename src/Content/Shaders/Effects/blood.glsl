#pragma name Roguelike/Blood
#pragma blend alpha
#pragma faces both
// Stains on the ground. Their texture says by its grey how thick the blood lies, and grain breaks it into drops.
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture;
uniform float _Depth = 1;        // how much darker than white the thickest places are
#ifdef VERTEX
out vec4 colour;
out vec4 spot;
void main() {
    vec3 at = inWorld(place);
    vec4 matter = paint * _Color;
    Light here = outdoors(at, up.xyz, .15);
    colour = vec4(film(light(matter.rgb) * (here.sun * .6 + here.rest) + here.air), matter.a);
    // The drops lie along the way in which they were thrown, and no two places have the same.
    spot = vec4(uv0.xy, uv0.xy * vec2(30, 64) + at.xz * 2.3);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 colour;
in vec4 spot;

float chance(vec2 cell) {
    vec3 mixed = fract(cell.xyx * vec3(.1031, .1030, .0973));
    mixed += dot(mixed, mixed.yzx + 33.33);
    return fract((mixed.x + mixed.y) * mixed.z);
}

float clumps(vec2 at) {
    vec2 cell = floor(at), share = at - cell;
    share *= share * (3. - 2. * share);
    return mix(
        mix(chance(cell), chance(cell + vec2(1, 0)), share.x), mix(chance(cell + vec2(0, 1)), chance(cell + vec2(1, 1)), share.x),
        share.y);
}

void main() {
    vec4 stain = texture(_MainTexture, spot.xy);
    float thick = clamp((1. - stain.r) / _Depth, 0., 1.);
    // What fades dries from its rim inwards.
    float lies = .62 * thick + .3 * colour.a - .75 * clumps(spot.zw) - .45 * clumps(spot.zw * 2.7);
    pixel = vec4(colour.rgb * stain.r, colour.a * stain.a * clamp(lies * 6., 0., 1.) * (.5 + .4 * thick));
}
#endif
