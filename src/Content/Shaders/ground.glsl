#pragma name Valley/Ground
// The floor of an arena and of the passages that leave it: turf, worn earth, and a fine grain of blades, grit and fallen leaves.
#include world.glsl
#include soil.glsl
uniform vec4 _Color = vec4(1);
uniform float _WorldMapped = 0;
uniform float _LaidOut = 0;
uniform sampler2D _MainTexture;
uniform sampler2D _RLGrain;        // red: blades, green: grit, blue: clouds, alpha: leaves
#ifdef VERTEX
out vec3 spot, sun, rest, air;
out vec2 map, flat_;
void main() {
    vec3 at = inWorld(place);
    Light here = outdoors(at, turned(facing.xyz), 0.);
    spot = seenBySun(at + vec3(0, .03, 0));
    sun = here.sun;
    rest = here.rest;
    air = here.air;
    map = _LaidOut + _WorldMapped > 0. ? onMask(at) : uv0.xy * .5 + .25;
    flat_ = at.xz;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 spot, sun, rest, air;
in vec2 map, flat_;
void main() {
    vec4 mask = texture(_RLGroundMask, map), fine = texture(_RLGrain, flat_ * .29), broad = texture(_RLGrain, flat_ * .071);

    // Paths fray into the turf blade by blade.
    float worn = smoothstep(.3, .62, mask.g + (fine.g + broad.b - 1.) * .34);
    float dry = mask.r + (broad.b - .5) * .7;
    vec3 earth = _RoguelikeDirtColor.rgb * (1. - .3 * mask.b) * (.72 + .56 * broad.b);
    vec3 seen = mix(turf(_Color.rgb, dry) * (.8 + .4 * broad.b), earth, worn);
    vec3 albedo = light(seen) * (.42 + 1.16 * mix(fine.r, fine.g, worn));
    pixel = vec4(film(albedo * (sun * sunReaches(spot) + rest) + air), 1);
}
#endif
