#pragma name Valley/Meadow
#pragma faces both
#pragma when TRODDEN _RLTrodden
#pragma keywords RL_FEW_PUSHERS FAR
// A fan of blades side by side, the highest in its middle, is a spot: worked out once, where a triangle's corners would do it three
// times. Pixels cut the blades out of it. Its colour's alpha says how dry it is. Far away (FAR) nobody sees who walks through.
#include world.glsl
#include soil.glsl
#include motion.glsl
uniform vec4 _RLKeepOut[8];        // a passage's mouth x and z, the way out x and z
uniform float _RLKeepOutCount = 0;
uniform float _Reach = 1000;        // further away these blades sink into the ground
uniform float _Thins = 0;           // over which share of that reach they go one after the other
#ifdef VERTEX
flat out vec3 below, above;   // its colour at the foot and at the tip
flat out vec4 intoFan;        // from pixels off its root to the place in it: across from -1 to 1, up from 0 to 1
flat out vec4 stand;          // where on the picture its root is, how broad its blades are, by which chance they grew

// Graphics cards draw spots that are at least so wide.
const float WIDEST = 255.;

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
    vec3 root = inWorld(place);
    // A coarse copy is near at hand, where the whole picture would have to be fetched from afar for every blade.
    vec4 mask = texelFetch(_RLGroundMask, ivec2(onMask(root) * vec2(textureSize(_RLGroundMask, 2))), 2);
    float chance = fract(root.x * 7.31 + root.z * 3.77), away = distance(root, eye.xyz);

    // Nothing grows where people walk; snow lets a few stalks show, fire leaves fewer.
    float stands = 1. - smoothstep(.04, .42, mask.g + mask.b * .3);
    stands *= 1. - _RLSeason.x * (chance < .13 ? .35 : 1.);
    stands *= 1. - _RLSeason.y * (chance < .2 ? .3 : 1.);
    stands *= clamp((_Reach * (1. - _Thins * fract(chance * 29.)) - away) * .2, 0., 1.);

    // The further away, the more of them stand one behind the other: there broader ones do for many.
    stands *= clamp((13. / (.15 + fract(chance * 13.)) - away) * .25, 0., 1.);

    // Grass stands higher in drifts, and lies down with the wind.
    float drift = sin(root.x * .9 + 2. * sin(root.z * .6)) * sin(root.z * 1.1 + root.x * .3);
    float rise = stands * (.3 + .2 * chance + .13 * drift), bend = gust(root.xz, 1.) * _RLWind.z;
    // Where snow or fire left few of them, each is seen by itself: there it is a tuft and no comb.
    float alone = 1. - .6 * max(_RLSeason.x, _RLSeason.y);
    vec3 breadth = mat3(placement) * vec3(uv0.x, 0, uv0.y) * ((4.4 + .32 * away) * (.25 + .75 * stands) * alone);
#ifdef FAR
    const vec4 push = vec4(0);
#else
    vec4 push = pushed(root);
    bend += .14 * sin(eye.w * 5. + chance * 40.);
#endif
    vec2 lean = _RLWind.xy * (.12 + .4 * bend) + push.xy * 1.1;
    lean += vec2(chance - .5, fract(chance * 17.) - .5) * .9;
    vec3 tip = vec3(lean.x, 1.25 * (1. - .3 * min(dot(lean, lean), 1.)) * (1. - .75 * push.z), lean.y) * rise;

    // Blades are lit as the ground is and glow where the sun shines through their tips. Whichever way the wind leans them, the
    // meadow stays as bright.
    vec3 at = root + .5 * tip;
    float facesSun = smoothstep(-.08, .75, sunWay.y);
#ifdef FAR
    vec3 ray = at - eye.xyz;
    float far = length(ray), beyond = max(far - NEAR_AIR, 0.);
    float clear = exp(-haze.w * beyond - mist.x * exp(-at.y * mist.y) * (1. - exp(-beyond * .05)));
    vec3 air = farAir(ray / far) * (1. - clear);
    vec4 bank = veil(at);
    clear *= 1. - bank.a;
    air = air * (1. - bank.a) + bank.rgb;
    vec3 sun = sunLight.rgb * clear, rest = skyLight.rgb * clear;
#else
    Light here = outdoors(at, vec3(0, 1, 0), 1.);
    vec3 sun = here.sun / (facesSun + 1.), rest = here.rest, air = here.air;
#endif
    float dry = clamp(max(mask.r, min(mask.g * 5., .72)) + (paint.a - .4) * .35 + (chance - .5) * .3, 0., 1.);
    vec3 blade = turf(_RoguelikeGrassColor.rgb, dry) * mix(vec3(1), paint.rgb * 1.5, .2);
    vec3 straw = mix(blade, vec3(.64, .54, .33), .22 * dry);
    blade = mix(mix(blade, vec3(.5, .45, .36), _RLSeason.x * .8), CHAR, _RLSeason.y * .75);
    straw = mix(mix(straw, vec3(.5, .45, .36), _RLSeason.x * .8), CHAR, _RLSeason.y * .75);

    // A fan is small enough to lie in the shade or in the sun as a whole, and a trail lies in its own shade.
    sun *= sunReaches(seenBySun(at));
    below = film(light(blade * (.83 - .3 * push.w)) * (sun * facesSun + rest) + air);
    above = film(light(straw * (1.08 - .3 * push.w)) * (sun * (facesSun + .2) + rest) + air);

    // How its foot and its height lie on the picture, and the square around both.
    vec4 foot = toScreen * vec4(root, 1), side = toScreen * vec4(root + breadth, 1), top = toScreen * vec4(root + tip, 1);
    vec2 middle = picture.xy * .5, on = foot.xy / foot.w * middle;
    vec2 across = side.xy / side.w * middle - on, up = top.xy / top.w * middle - on;
    vec2 low = min(-abs(across), up), high = max(abs(across), up), size = high - low;
    float wide = max(size.x, size.y), most = min(WIDEST / wide, 1.), flatness = across.x * up.y - across.y * up.x;
    flatness = (flatness < 0. ? -1. : 1.) * max(abs(flatness), .5) * most;
    intoFan = vec4(up.y, -across.y, -up.x, across.x) / flatness;
    stand = vec4(on + middle, .36 + .02 * foot.w, chance);

    // A spot beyond the edge would vanish as a whole: its middle stays on the picture, and it grows.
    vec2 centre = on + (low + high) * (.5 * most), inside = clamp(centre, -middle, middle), off = abs(centre - inside);
    gl_PointSize = min(wide * most + 1. + 2. * max(off.x, off.y), WIDEST);
    bool shows = stands >= .15 && foot.w > .5 && 2. * max(off.x, off.y) < wide && !inPassage(root.xz);
    gl_Position = shows ? vec4(inside / middle * foot.w, foot.zw) : vec4(-1, -1, 1, 1);
    if (!shows) gl_PointSize = 1.;
}
#else
flat in vec3 below, above;
flat in vec4 intoFan, stand;
void main() {
    vec2 fan = mat2(intoFan) * (gl_FragCoord.xy - stand.xy);
    float across = fan.x * 3.5 + 3.5, blade = floor(across), own = fract(blade * .618 + stand.w * 5.);
    float reach = max(1. - abs(blade * (2. / 7.) - 6. / 7.), 0.) * (.6 + .55 * own);
    if (fan.y < 0. || abs(across - blade - .5) * reach > stand.z * (reach - fan.y)) discard;
    pixel = vec4(mix(below, above, fan.y) * (.88 + .24 * own), 1);
}
#endif
