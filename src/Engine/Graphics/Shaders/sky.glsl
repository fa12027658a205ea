#pragma name Sky/Air
#pragma faces both
#pragma keywords TEXTURED
// The far air behind everything, the sun, and clouds lit from its side when there is a texture of their thickness.
uniform float _CloudCover = .45;
uniform sampler2D _MainTexture;
#ifdef VERTEX
out vec3 ray, air, shaded, bright;
out vec3 spot;
void main() {
    vec2 corner = skyCorner();
    vec4 far = fromScreen * vec4(corner, 1, 1);
    ray = far.xyz / far.w - eye.xyz;
    vec3 way = normalize(ray), amber = farAir(way);
    float rise = max(dot(way, up.xyz), 0.);
    air = film(mix(amber, zenith.rgb, smoothstep(0., .42, rise)));
    shaded = film(mix(zenith.rgb, haze.rgb, .4) * .55);
    bright = film(amber * 1.1 + sunLight.rgb * .16);

    // The sky is flat for clouds: seen from below, they crowd towards the horizon, where they end.
    spot = vec3(way.xz / (rise + .14) * vec2(.07, .11) + vec2(eye.w * .0015, 0), smoothstep(.02, .16, rise) * .92);
    gl_Position = vec4(corner, 1, 1);
}
#else
in vec3 ray, air, shaded, bright;
in vec3 spot;
void main() {
    pixel = vec4(air, 1);
    float cover = 0.;
#ifdef TEXTURED
    float body = texture(_MainTexture, spot.xy).r, edge = .72 - _CloudCover * .4;
    float lit = clamp((body - texture(_MainTexture, spot.xy + sunWay.xz * .025).r) * 6. + .42, 0., 1.);
    cover = smoothstep(edge - .09, edge + .11, body);
    pixel.rgb = mix(air, mix(shaded, bright, lit), cover * spot.z);
#endif
    float sunward = dot(ray, sunWay.xyz) * inversesqrt(dot(ray, ray));
    pixel.rgb = mix(pixel.rgb, vec3(1, .95, .82), smoothstep(.9995, .9997, sunward) * (1. - .4 * cover));
}
#endif
