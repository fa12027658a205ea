#pragma name Varrow/Blaze
#pragma blend premultiplied
#pragma faces both
// Many tongues of fire in one mesh, leant towards an eye that looks down on them.
uniform float _Share = 1;        // how many of them burn
uniform float _ByNight = 0;      // 1 for torches, which are lit one after another when it gets dark
uniform float _StorybookNight = 0;
uniform float _Lit = -1;         // when a fire was lit that burns down; below 0 it burns for ever
uniform float _Burns = 1e6;      // for how many seconds
#ifdef VERTEX
out vec2 spot;
flat out float beat;
void main() {
    vec3 root = inWorld(place), toEye = normalize(eye.xyz - root), right = normalize(cross(vec3(0, 1, 0), toEye));
    vec3 over = normalize(mix(vec3(0, 1, 0), cross(toEye, right), .55));
    beat = eye.w + uv0.z * 40. + dot(placement[3].xz, vec2(.7, 1.3));
    float burns = step(fract(uv0.z * 7.31 + .13), _Share * mix(1., _StorybookNight, _ByNight));
    float high = uv0.w * length(placement[0].xyz) * burns * (.85 + .15 * sin(beat * 7.));
    if (_Lit >= 0.) high *= smoothstep(0., .25, since(_Lit)) * ramp(_Burns, _Burns - 1., since(_Lit));
    spot = uv0.xy;
    vec3 at = root + right * (uv0.x * high * .42) + over * (uv0.y * high) + toEye * .4;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec2 spot;
flat in float beat;
void main() {
    float rise = spot.y, x = spot.x + sin(rise * 4. - beat * 5.) * .2 * rise + sin(rise * 9. - beat * 9.) * .09 * rise;
    float torn = sin(x * 5. + sin(beat * 3.)) * sin(rise * 7. - beat * 8.);
    float body = 1. - length(vec2(x * (1. + rise * 1.7), (rise - .25) * (rise < .25 ? 3.4 : 1.25))) + torn * .28 * rise;
    float cover = smoothstep(.02, .14, body) * smoothstep(0., .06, rise);
    vec3 glow = mix(vec3(.86, .13, .015), vec3(1.05, .43, .05), smoothstep(.08, .34, body));
    glow = mix(glow, vec3(1.1, .86, .4), smoothstep(.4, .66, body));
    float shine = ramp(1., 0., length(vec2(spot.x, (rise - .34) * 1.5))) * .16;
    pixel = vec4(glow * cover + vec3(1, .4, .08) * shine * (1. - cover), cover);
}
#endif
