#pragma name Roguelike/FlameCard
#pragma blend premultiplied
#pragma faces both
// One tongue of fire on an upright card: heat that rises in two layers of eddies, wide below, torn above. Its body covers what is
// behind, so that it keeps its colour on snow; the shine around it is only added.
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
flat out vec2 moment;
void main() {
    vec3 at = inWorld(place), root = placement[3].xyz;
    spot = vec2(uv0.x * 2. - 1., uv0.y);
    // Cards side by side burn each in its own time.
    moment = vec2(eye.w * _Speed + fract(dot(root, vec3(7.31, 3.17, 5.73))) * 40., exp(-haze.w * length(at - eye.xyz)));
    moment.y *= 1. - veil(at).a;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec2 spot;
flat in vec2 moment;

float eddy(vec2 at) {
    at += vec2(sin(at.y * 1.7), sin(at.x * 1.3 + 2.));
    return sin(at.x) * sin(at.y);
}

void main() {
    float rise = spot.y, time = moment.x;
    float x = spot.x + sin(rise * 3.6 - time * 4.4) * .16 * rise + sin(rise * 8.1 - time * 7.9) * .07 * rise;
    float torn = eddy(vec2(x * 3.4, rise * 4.2 - time * 5.6)) * .6 + eddy(vec2(x * 6.7 + 3., rise * 8.6 - time * 9.4)) * .4;
    // An egg that stands on its broad end, eaten from above.
    float body = 1. - length(vec2(x * (1.15 + rise * 1.5), (rise - .27) * (rise < .27 ? 3.2 : 1.12)));
    float heat = body + torn * (.1 + .5 * rise);
    float edge = smoothstep(.02, .2, heat) * smoothstep(1., .9, abs(spot.x)) * smoothstep(0., .05, rise) * smoothstep(1., .82, rise);
    vec3 glow = mix(_Low.rgb, _High.rgb, smoothstep(.05, .42, heat));
    glow = mix(glow, _Core.rgb, smoothstep(.42, .95, heat));
    glow += _Heart * smoothstep(.45, .9, heat);
    float cover = edge * (.45 + .5 * smoothstep(.0, .3, heat));
    float shine = smoothstep(1., 0., length(vec2(spot.x, (rise - .36) * 1.7))) * .2;
    pixel = vec4((glow * cover * (.6 + .22 * _Intensity) + _High.rgb * shine * (1. - edge)) * moment.y, cover * _Cover * moment.y);
}
#endif
