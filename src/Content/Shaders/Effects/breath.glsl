#pragma name Roguelike/Breath
#pragma blend premultiplied
#pragma faces both
// A stream of fire along a card, from its upper edge to its lower one: thin and white where it leaves the mouth, wide and torn
// where it arrives.
uniform vec4 _Low = vec4(.78, .11, .015, 1);
uniform vec4 _High = vec4(1, .43, .05, 1);
uniform vec4 _Core = vec4(1, .86, .42, 1);
uniform float _Intensity = 1;
uniform float _Speed = 1;
// How white it is where it is hottest.
uniform float _Heart = .25;
#ifdef VERTEX
out vec4 spot;
flat out vec2 moment;
void main() {
    vec3 at = inWorld(place);
    float wide = length(placement[0].xyz), along = length(placement[1].xyz);
    spot = vec4(uv0.x * 2. - 1., 1. - uv0.y, wide, along);
    // Cards that lie over each other each burn in their own time.
    moment = vec2(eye.w * _Speed, wide * 7.3);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 spot;
flat in vec2 moment;

float eddy(vec2 at) {
    at += vec2(sin(at.y * 1.3), sin(at.x * 1.7 + 2.));
    return sin(at.x) * sin(at.y);
}

void main() {
    float gone = spot.y, metres = gone * spot.w - moment.x * 9.;
    float x = spot.x + sin(metres * 1.1 + moment.y) * .14 * gone + sin(metres * 2.9) * .05 * gone;
    float torn = eddy(vec2(x * 4. + moment.y, metres * 1.1)) * .55 + eddy(vec2(x * 9., metres * 2.3 + moment.y)) * .45;
    float room = .1 + .72 * pow(max(gone, 0.), .75);
    float heat = 1. - abs(x) / room + torn * (.18 + .55 * gone);
    float ends = smoothstep(0., .06, gone) * ramp(1., .72, gone - torn * .12) * ramp(1., .8, abs(spot.x));
    float body = smoothstep(.0, .5, heat) * ends;
    vec3 glow = mix(_Low.rgb, _High.rgb, smoothstep(.1, .5, heat));
    glow = mix(glow, _Core.rgb, smoothstep(.4, .85, heat));
    glow += _Heart * smoothstep(.62, 1.1, heat) * (1. - .55 * gone);
    float shine = pow(max(1. - abs(spot.x), 0.), 2.) * .22 * ends;
    pixel = vec4((glow * body + _High.rgb * shine) * _Intensity, body * .25 * _Intensity);
}
#endif
