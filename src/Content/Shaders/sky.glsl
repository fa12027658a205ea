#pragma name Roguelike/ArenaSky
#pragma faces both
// One triangle behind everything: air that grows thin upwards, high streaks and a bank of clouds lit from the sun's side.
uniform vec4 _LowerColor = vec4(.81, .68, .52, 1);
uniform vec4 _HorizonColor = vec4(.84, .7, .54, 1);
uniform vec4 _UpperColor = vec4(.52, .62, .8, 1);
uniform vec4 _ZenithColor = vec4(.39, .46, .6, 1);
uniform float _CloudCover = .45;
uniform vec4 _SunTint = vec4(1, .7, .42, 1);
uniform vec4 _SunDir = vec4(-.78, .29, .55, 0);
uniform float _Exposure = 1;
uniform sampler2D _RLGrain;
#ifdef VERTEX
out vec3 ray;
void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    vec4 far = fromScreen * vec4(corner, 1, 1);
    ray = far.xyz / far.w - eye.xyz;
    gl_Position = vec4(corner, 1, 1);
}
#else
in vec3 ray;

float cloud(vec2 spot) { return texture(_RLGrain, spot).b * .62 + texture(_RLGrain, spot * 2.7 + .3).b * .38; }

void main() {
    vec3 way = normalize(ray), far = farAir(way);
    float rise = max(way.y, 0.), sunward = max(dot(way, _SunDir.xyz), 0.);
    vec3 seen = mix(far, light(_UpperColor.rgb), smoothstep(0., .3, rise));
    seen = mix(seen, light(_ZenithColor.rgb), smoothstep(.25, .9, rise));
    seen = mix(light(_LowerColor.rgb), seen, smoothstep(-.2, 0., way.y));

    // The sky is flat for clouds: seen from below, they crowd towards the horizon.
    vec2 spot = way.xz / (rise + .14) * vec2(.07, .11) + vec2(eye.w * .0015, 0);
    float body = cloud(spot), edge = .72 - _CloudCover * .4;
    float cover = smoothstep(edge - .07, edge + .09, body);
    float lit = clamp((body - cloud(spot + _SunDir.xz * .025)) * 6. + .42, 0., 1.);
    vec3 shaded = mix(light(_UpperColor.rgb), light(_HorizonColor.rgb), .4) * .55, bright = far * 1.1 + sunLight.rgb * .16;
    seen = mix(seen, mix(shaded, bright, lit), cover * smoothstep(.02, .16, rise) * .92);
    seen = mix(seen, light(_SunTint.rgb) * 3., smoothstep(.9995, .9997, dot(way, _SunDir.xyz)) * (1. - .5 * cover));
    pixel = vec4(film(seen * _Exposure), 1);
}
#endif
