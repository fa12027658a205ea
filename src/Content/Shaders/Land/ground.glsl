#pragma name Valley/Ground
#pragma when LAMPLIT _LocalLightEnabled
#pragma when RL_SNOW _RLSeason.x
#pragma when RL_BURNT _RLSeason.y
#pragma when RL_WET _RLSeason.z
// The floor of an arena and of the passages that leave it: turf, worn earth, and a fine grain of blades, grit and fallen leaves.
#include world.glsl
#include soil.glsl
uniform vec4 _Color = vec4(1);
uniform float _WorldMapped = 0;
uniform float _LaidOut = 0;
uniform sampler2D _MainTexture;
uniform sampler2D _RLGrain;        // red: blades, green: grit, blue: clouds, alpha: leaves
#ifdef VERTEX
out vec3 spot, rest, air, lie;   // where on the ground, and how much sun there is
out vec2 map;
#ifdef LAMPLIT
out float high;
#endif
void main() {
    vec3 at = inWorld(place);
    Light here = outdoors(at, turned(facing.xyz), 0.);
    spot = seenBySun(at + vec3(0, .03, 0));
    rest = here.rest;
    air = here.air;
    map = _LaidOut + _WorldMapped > 0. ? onMask(at) : uv0.xy * .5 + .25;
    lie = vec3(at.xz, dot(here.sun, vec3(1)) / max(dot(sunLight.rgb, vec3(1)), .0001));
#ifdef LAMPLIT
    high = at.y;
#endif
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 spot, rest, air, lie;
in vec2 map;
#ifdef LAMPLIT
in float high;
#endif
void main() {
    vec4 mask = textureLod(_RLGroundMask, map, 1.4), fine = texture(_RLGrain, lie.xy * .29);
    vec4 broad = textureLod(_RLGrain, lie.xy * .071, 3.);

    // Paths fray into the turf blade by blade and stone by stone. What still grows beside and between the tracks is short and dry.
    float trod = mask.g + (fine.r - .45) * .5 + (fine.g - .5) * .45 + (broad.b - .5) * .45, worn = ramp(.3, .62, trod);
    float dry = mask.r + (broad.b - .5) * .7;
    dry = mix(dry, max(dry, .7), clamp(mask.g * (4. + 4. * broad.b), 0., 1.));
    vec3 earth = _RoguelikeDirtColor.rgb * (1. - .34 * mask.b) * (.66 + .62 * broad.b);
    vec3 seen = mix(turf(_Color.rgb, dry) * (.8 + .4 * broad.b), earth, worn);
    float grit = fine.g * 1.25 - .1, shine = 0.;
    vec3 glow = vec3(0);

    // A software renderer takes both ways of a branch, but leaves out a loop that never begins.
    for (int fallen = int(_RLSeason.w > 0. && fine.a > .1); fallen > 0; fallen--) {
        // Fallen leaves lie in drifts, more of them under the trees at the rim.
        float rim = ramp(14., 27., length(map - .5) * 128.);
        float drift = ramp(.56, .72, broad.b + .08 * rim) * (1. - .5 * _RLSeason.z) * ramp(.1, .28, fine.a);
        seen = mix(seen, mix(vec3(.4, .28, .18), vec3(.66, .52, .27), ramp(.42, .6, fine.b)), drift * .8);
    }
#ifdef RL_SNOW
    {
        // Wind leaves ripples in old snow, and hollows are blue.
        float ripple = texture(_RLGrain, vec2(lie.x * .11 + lie.y * .05, lie.y * .31 - lie.x * .08)).b;
        seen *= mix(vec3(1), mix(vec3(.88, .925, 1.), vec3(1.03), smoothstep(.36, .6, ripple)), _RLSeason.x * (1. - worn * .7));
    }
#endif
#ifdef RL_BURNT
    {
        // Where the fire went on longest only soot is left; along its edge embers still creep.
        float burn = broad.b + (fine.b - .5) * .5 + (fine.r - .5) * .12, soot = smoothstep(.47, .58, burn) * _RLSeason.y;
        seen = mix(seen, vec3(.2, .18, .175) * (.7 + .6 * fine.g), soot * (.85 - .45 * worn));
        float line = 1. - abs(burn - .545) / .012;
        float breath = .12 * sin(eye.w * 1.7 + lie.x * 2. + lie.y);
        glow = vec3(.9, .16, .03) * (max(line, 0.) * smoothstep(.58, .75, fine.g + breath) * _RLSeason.y);
    }
#endif
#ifdef RL_WET
    {
        // Soaked hollows mirror the sky.
        shine = ramp(.5, .3, dry + .25 * broad.b - .3 * worn * broad.b + .1) * _RLSeason.z;
        seen *= 1. - .35 * shine;
        shine *= ramp(.6, .34, fine.b) * .4;
    }
#endif
    float grain = .42 + 1.16 * mix(fine.r, grit, worn);
#ifdef RL_SNOW
    grain = mix(grain, .94 + .12 * fine.g, _RLSeason.x * (1. - worn * .6));
#endif
    vec3 albedo = light(seen) * grain;
    vec3 lit = albedo * (sunLight.rgb * (lie.z * sunReaches(spot)) + rest) + glow + air;
#ifdef LAMPLIT
    lit += albedo * lamplight(vec3(lie.x, high, lie.y), 0.);
#endif
    pixel = vec4(film(mix(lit, rest * .5 + air, shine)), 1);
}
#endif
