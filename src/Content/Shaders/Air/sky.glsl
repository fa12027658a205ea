#pragma name Roguelike/ArenaSky
#pragma faces both
// Behind everything: air that grows thin upwards, high streaks and a bank of clouds lit from the sun's side.
uniform vec4 _LowerColor = vec4(.81, .68, .52, 1);
uniform vec4 _HorizonColor = vec4(.84, .7, .54, 1);
uniform vec4 _UpperColor = vec4(.52, .62, .8, 1);
uniform vec4 _ZenithColor = vec4(.39, .46, .6, 1);
uniform float _CloudCover = .45;
uniform vec4 _SunTint = vec4(1, .7, .42, 1);
uniform vec4 _SunDir = vec4(-.78, .29, .55, 0);
uniform float _Exposure = 1;
uniform sampler2D _RLGrain;         // blue: clouds
#ifdef VERTEX
out vec3 air, shaded, bright, spot;
out vec2 aside;
void main() {
    vec2 corner = skyCorner();
    vec4 behind = fromScreen * vec4(corner, 1, 1);
    vec3 way = normalize(behind.xyz / behind.w - eye.xyz), far = farAir(way);
    float rise = max(way.y, 0.);
    vec3 seen = mix(far, light(_UpperColor.rgb), smoothstep(0., .3, rise));
    seen = mix(seen, light(_ZenithColor.rgb), smoothstep(.25, .9, rise));
    air = film(mix(light(_LowerColor.rgb), seen, smoothstep(-.2, 0., way.y)) * _Exposure);
    shaded = film(mix(light(_UpperColor.rgb), light(_HorizonColor.rgb), .4) * .55 * _Exposure);
    bright = film((far * 1.1 + sunLight.rgb * .16) * _Exposure);

    // The sky is flat for clouds: seen from below, they crowd towards the horizon.
    spot = vec3(way.xz / (rise + .14) * vec2(.07, .11) + vec2(eye.w * .0015, 0), smoothstep(.02, .16, rise) * .92);

    // How far a pixel lies from the sun, about in radians. It is measured in the picture, since perspective would draw the sun out
    // to an egg at the sides of a wide one.
    vec4 sun = toScreen * vec4(_SunDir.xyz, 0);
    mat4 rows = transpose(toScreen);
    aside = sun.w > 0. ? (corner * sun.w - sun.xy) / vec2(length(rows[0].xyz), length(rows[1].xyz)) : vec2(9);
    gl_Position = vec4(corner, 1, 1);
}
#else
in vec3 air, shaded, bright, spot;
in vec2 aside;
void main() {
    float body = texture(_RLGrain, spot.xy).b * .62 + texture(_RLGrain, spot.xy * 2.7 + .3).b * .38, edge = .72 - _CloudCover * .4;
    float cover = smoothstep(edge - .07, edge + .09, body);
    float lit = clamp((body - texture(_RLGrain, spot.xy + _SunDir.xz * .025).b) * 5. + .42, 0., 1.);
    vec3 seen = mix(air, mix(shaded, bright, lit), cover * spot.z);

    // A small core in a glow of its own colour, which has no rim and makes nothing darker.
    float apart = dot(aside, aside), off = 1. + 350. * apart, clear = 1. - .5 * cover;
    vec3 sun = sqrt(_SunTint.rgb);
    seen += sun * (.55 * clear / (off * off)) * (1. - seen);
    seen = mix(seen, mix(sun, vec3(1), .25), (1. - smoothstep(.00006, .00016, apart)) * clear);
    pixel = vec4(seen, 1);
}
#endif
