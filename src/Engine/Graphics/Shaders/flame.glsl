#pragma name Roguelike/FlameCard
#pragma blend premultiplied
#pragma faces both
// A tongue of fire on an upright card: heat that rises ever faster, pulls it aside and tears it apart at the top. Its body covers what
// is behind, so that it keeps its colour on snow; the shine around it is only added.
uniform vec4 _Low = vec4(.78, .11, .015, 1);
uniform vec4 _High = vec4(1, .43, .05, 1);
uniform vec4 _Core = vec4(1, .86, .42, 1);
uniform float _Intensity = 1;
uniform float _Speed = 1;
// How much of what is behind it its body hides, and how white its heart is.
uniform float _Cover = 1;
uniform float _Heart = 0;
#ifdef VERTEX
out vec2 spot;
flat out vec3 moment;   // when, which tongue it is, how much the air lets through
void main() {
    vec3 at = inWorld(place);
    spot = vec2(uv0.x * 2. - 1., uv0.y);
    // Tongues turn about their own height to whoever looks on. What brings no fourth value has 1 there.
    if (uv0.w > 1.) {
        vec3 root = placement[3].xyz, high = placement[1].xyz;
        at = root + high * place.y + normalize(cross(high, eye.xyz - root)) * (length(placement[0].xyz) * place.x);
    }
    // Cards side by side burn each in its own time, also when their fire is carried about.
    moment = vec3(eye.w * _Speed * (.9 + .2 * uv0.z) + uv0.z * 17., uv0.z * 31., exp(-haze.w * length(at - eye.xyz)));
    moment.z *= 1. - veil(at).a;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec2 spot;
flat in vec3 moment;

float chance(vec2 at) {
    vec3 mixed = fract(at.xyx * vec3(.1031, .103, .0973));
    mixed += dot(mixed, mixed.yzx + 33.33);
    return fract((mixed.x + mixed.y) * mixed.z);
}

float eddy(vec2 at) {
    vec2 cell = floor(at), off = at - cell;
    off *= off * (3. - 2. * off);
    return mix(
        mix(chance(cell), chance(cell + vec2(1, 0)), off.x), mix(chance(cell + vec2(0, 1)), chance(cell + vec2(1)), off.x), off.y);
}

void main() {
    float rise = spot.y, time = moment.x;
    float slow = eddy(vec2(spot.x * 1.1 + moment.y, rise * 1.6 - time * 1.9));
    float fast = eddy(vec2(spot.x * 3.1 - moment.y, rise * 3. - time * 3.7)) * .65
        + eddy(vec2(spot.x * 6. + moment.y, rise * 6.5 - time * 6.1)) * .35;
    float x = spot.x + (slow - .5) * 1.3 * rise + (fast - .5) * .3 * rise;

    // Round at its foot, pointed above; the higher, the more of it is torn away.
    float wide = .7 * sqrt(clamp(rise * 5., 0., 1.) * max(1. - rise, 0.)) + .001;
    float heat = 1. - abs(x) / wide - .25 * rise + (fast - .55) * (.35 + 1.7 * rise);
    float body = ramp(0., .5, heat) * ramp(1., .8, abs(spot.x)) * ramp(1., .85, rise);
    vec3 glow = mix(_Low.rgb, _High.rgb, ramp(0., .3, heat));
    glow = mix(glow, _Core.rgb, ramp(.3, .95, heat + .3 * (.6 - rise)));
    glow += _Heart * ramp(.45, .9, heat);

    // Its edge only shines: a rim that covered what is behind would look cut out of paper.
    float cover = body * body * .85, shine = ramp(1., 0., length(vec2(spot.x, (rise - .36) * 1.7)));
    pixel = vec4(
        (glow * body * (.62 + .22 * _Intensity) + _High.rgb * (shine * shine * (.24 + .12 * slow) * (1. - body))) * moment.z,
        cover * _Cover * moment.z);
}
#endif
