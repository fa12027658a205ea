#pragma name Varrow/Rubble
#pragma faces both
#pragma when LAMPLIT _LocalLightEnabled
#pragma keywords RISES
// A building in pieces. It comes down: it hangs for a moment, leans, and falls as one; each piece breaks loose where it meets the
// ground, tumbles on and lies there until the earth takes it. _Hangs, _Gravity and _Lean are those of whoever moves its shadow.
// Or it RISES: course upon course the pieces leap from the ground into their places.
#define RL_NO_DITHER
#include world.glsl
uniform vec4 _Color = vec4(1);       // its owner's dye
uniform sampler2D _Stone;
uniform float _Start = 0;
uniform float _Hangs = .5;
uniform float _Gravity = 11;
uniform float _Lies = 26;
uniform float _High = 10;
uniform float _Takes = 1.4;
uniform vec4 _Lean = vec4(0);        // towards x and z, metres a metre of height once it has fallen for a second
#ifdef VERTEX
out vec3 spot, lit, shaded;
out vec2 map;
vec3 about(vec3 axis, float turn, vec3 at) {
    return mix(axis * dot(axis, at), at, cos(turn)) + cross(axis, at) * sin(turn);
}
void main() {
    // uv1: the piece's middle, and its luck; uv0.z: how much of the dye it took.
    float age = since(_Start), luck = uv1.w, more = fract(luck * 17.), side = luck * 44., dust, turn;
    vec3 axis = vec3(cos(side), 0, sin(side)), middle = uv1.xyz, off = place, normal = facing.xyz;
#ifdef RISES
    float flies = .34 * _Takes, way = clamp((age - (_Takes - flies) * clamp(uv1.y / _High, 0., 1.) - .05 * luck) / flies, 0., 1.);
    // It slows down at the top of its leap and drops the last bit onto the course below.
    vec3 from = vec3(uv1.x * 1.25 + axis.x * 1.6, .2, uv1.z * 1.25 + axis.z * 1.6);
    middle = mix(from, middle, vec3(way, 1. - (1. - way) * (1. - way), way)) + vec3(0, 1.6 * sin(way * 3.14159), 0);
    // Small as a thrown stone, it fills its place as it gets there: a whole piece of wall would flutter like paper.
    off *= smoothstep(0., .15, way) * mix(.35, 1., way * way);
    turn = (more - .5) * 7. * (1. - way);
    dust = 1. - way;
#else
    float rests = luck * mix(1.1, .1, smoothstep(1., 6., length(uv1.xz)));
    float lands = sqrt(2. * max(uv1.y - rests, 0.) / _Gravity), falls = max(age - _Hangs, 0.);
    float free = min(falls, lands), after = falls - free, hangs = min(age / _Hangs, 1.);
    vec2 lean = _Lean.xy * (free * free + .06 * hangs * hangs);

    middle.xz += lean * middle.y + vec2(sin(age * 67.), sin(age * 53.)) * .07 * hangs * step(falls, 0.);
    off.xz += lean * off.y;
    middle.y -= .5 * _Gravity * free * free;
    // Loose: it is thrown aside by what comes after it, hops once, and rolls to rest.
    float hits = lands * _Gravity;
    vec2 aside = normalize(uv1.xz + _Lean.xy * uv1.y * 2. + vec2(luck - .5, more - .5) * 4.);
    middle.xz += aside * ((.6 + 2.6 * more * more) * (.5 + .16 * hits) * (1. - exp(-2.6 * after)));
    middle.y += max(after * (.2 * hits * more - .5 * _Gravity * after), 0.) - 2. * smoothstep(_Lies, _Lies + 4., age);
    turn = (more - .5) * 9. * (1. - exp(-3. * after));
    dust = min(after * .8, 1.);
    off = about(axis, turn, off);
    normal = about(axis, turn, normal);
    turn = 0.;
    // Most of it is ground to dust; what is left of a wall ends as a heap of stones.
    float settled = smoothstep(.05, .6, after);
    vec2 lies = vec2(place.x + place.z, place.y + .7 * place.z) * (.3 + .25 * more);
    off = mix(off, vec3(lies.x, .32 - 2. * dot(lies, lies), lies.y) * step(.4, fract(luck * 7.3)), settled);
    normal = normalize(mix(normal, vec3(lies.x, .35, lies.y), settled));
    // Beyond the yard hardly anything rolls.
    float far = max(length(middle.xz), .01);
    middle.xz *= mix(1., min(far, 4.2 + .3 * max(far - 4.2, 0.)) / far, settled);
#endif
    vec3 at = inWorld(middle + about(axis, turn, off));
    normal = turned(about(axis, turn, normal));

    normal *= dot(normal, eye.xyz - at) < 0. ? -1. : 1.;
    Light here = outdoors(at, normal, 0.);
#ifdef LAMPLIT
    here.rest += lamplight(at, normal.y);
#endif
    // Dust lies on everything that has come to rest.
    vec3 albedo = light(mix(paint.rgb * mix(vec3(1), _Color.rgb, uv0.z), vec3(.6, .52, .42), .6 * dust));
    shaded = film(albedo * here.rest + here.air);
    lit = film(albedo * (here.sun + here.rest) + here.air);
    spot = seenBySun(at + normal * .1);
    map = uv0.xy;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 spot, lit, shaded;
in vec2 map;
void main() { pixel = vec4(mix(shaded, lit, sunReaches(spot)) * texture(_Stone, map).rgb, 1); }
#endif
