#pragma name Valley/Meadow
#pragma faces both
#pragma when TRODDEN _RLTrodden
#pragma keywords RL_FEW_PUSHERS FAR
// A triangle is a tuft: pixels cut blades out of it that stand side by side, the highest in its middle. So a meadow of few corners is
// dense. Each corner knows the root (uv1); its colour's alpha says how dry the tuft is. Far away (FAR) nobody sees who walks through.
#include world.glsl
#include soil.glsl
#include motion.glsl
uniform vec4 _RLKeepOut[8];        // a passage's mouth x and z, the way out x and z
uniform float _RLKeepOutCount = 0;
uniform float _Reach = 1000;        // further away these blades sink into the ground
uniform float _Thins = 0;           // over which share of that reach they go one after the other
#ifdef VERTEX
out vec3 colour, fan;

bool inPassage(vec2 at) {
    bool inside = false;
    for (int i = 0; i < 8; i++) {
        vec4 way = _RLKeepOut[i];
        vec2 off = at - way.xy;
        inside = inside || abs(off.x * way.w - off.y * way.z) < 2.7 && dot(off, way.zw) > -.6 && float(i) < _RLKeepOutCount;
    }
    return inside;
}

void main() {
    vec3 root = inWorld(uv1.xyz), at = root;
    // A coarse copy is near at hand, where the whole picture would have to be fetched from afar for every blade.
    vec4 mask = texelFetch(_RLGroundMask, ivec2(onMask(root) * vec2(textureSize(_RLGroundMask, 2))), 2);
    float chance = fract(root.x * 7.31 + root.z * 3.77);
    int corner = gl_VertexID % 3;
    float tall = corner == 2 ? 1. : 0.;

    // Nothing grows where people walk; snow lets a few stalks show, fire leaves fewer.
    float stands = 1. - smoothstep(.04, .42, mask.g + mask.b * .3);
    stands *= 1. - _RLSeason.x * (chance < .13 ? .35 : 1.);
    stands *= 1. - _RLSeason.y * (chance < .2 ? .3 : 1.);
    stands *= clamp((_Reach * (1. - _Thins * fract(chance * 29.)) - distance(root, eye.xyz)) * .2, 0., 1.);
    // Grass stands higher in drifts, and lies down with the wind.
    float drift = sin(root.x * .9 + 2. * sin(root.z * .6)) * sin(root.z * 1.1 + root.x * .3);
    float rise = tall * stands * (.3 + .2 * chance + .13 * drift);
    vec2 aside = corner == 2 ? vec2(0) : (inWorld(place).xz - root.xz) * (5.6 + .2 * distance(root, eye.xyz)) * (.25 + .75 * stands);
    float bend = gust(root.xz, 1.) * _RLWind.z;
#ifdef FAR
    const vec4 push = vec4(0);
#else
    vec4 push = pushed(root);
    bend += .14 * sin(levelTime() * 5. + chance * 40.);
#endif
    vec2 lean = _RLWind.xy * (.12 + .4 * bend) + push.xy * 1.1;
    lean += vec2(chance - .5, fract(chance * 17.) - .5) * .9;
    at.xz = root.xz + aside + lean * rise;
    at.y = root.y + rise * 1.25 * (1. - .3 * min(dot(lean, lean), 1.)) * (1. - .75 * push.z);

    // Blades are lit as the ground is and glow where the sun shines through their tips. Whichever way the wind leans them, the
    // meadow stays as bright.
    float through = .2 * tall;
#ifdef FAR
    vec3 ray = at - eye.xyz;
    float far = length(ray), beyond = max(far - NEAR_AIR, 0.);
    float clear = exp(-haze.w * beyond - mist.x * exp(-at.y * mist.y) * (1. - exp(-beyond * .05)));
    vec3 air = farAir(ray / far) * (1. - clear);
    vec4 bank = veil(at);
    clear *= 1. - bank.a;
    air = air * (1. - bank.a) + bank.rgb;
    vec3 sun = sunLight.rgb * ((smoothstep(-.08, .75, sunWay.y) + through) * clear), rest = skyLight.rgb * clear;
#else
    Light here = outdoors(at, vec3(0, 1, 0), through);
    vec3 sun = here.sun, rest = here.rest, air = here.air;
#endif
    float dry = clamp(max(mask.r, min(mask.g * 5., .72)) + (paint.a - .4) * .35 + (chance - .5) * .3, 0., 1.);
    vec3 blade = turf(_RoguelikeGrassColor.rgb, dry) * mix(vec3(1), paint.rgb * 1.5, .2);
    blade = mix(blade, vec3(.64, .54, .33), .22 * tall * dry);
    blade = mix(blade, vec3(.5, .45, .36), _RLSeason.x * .8);
    blade = mix(blade, CHAR, _RLSeason.y * .75);
    vec3 albedo = light(blade * (mix(.8, 1.08, tall) - .3 * push.w));   // a trail lies in its own shade
    // A tuft is small enough to lie in the shade or in the sun as a whole.
    colour = film(albedo * (sun * sunReaches(seenBySun(at + vec3(0, .05, 0))) + rest) + air);
    fan = vec3(corner == 2 ? 0. : corner == 0 ? -1. : 1., tall, chance);
    gl_Position = stands < .15 || inPassage(root.xz) ? vec4(0, 0, -2, 1) : toScreen * vec4(at, 1);
}
#else
in vec3 colour, fan;
void main() {
    const float blades = 7.;
    float across = (fan.x * .5 + .5) * blades, blade = floor(across), own = fract(blade * .618 + fan.z * 5.);
    float reach = (1. - abs((blade + .5) * (2. / blades) - 1.)) * (.6 + .55 * own);
    float thick = .36 + .02 / gl_FragCoord.w;   // far blades are drawn broader than they are
    if (abs(across - blade - .5) > thick * (1. - fan.y / reach)) discard;
    pixel = vec4(colour * (.88 + .24 * own), 1);
}
#endif
