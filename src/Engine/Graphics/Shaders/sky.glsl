#pragma name Sky/Air
#pragma faces both
#pragma keywords TEXTURED
// One triangle behind everything: the far air, the sun, and clouds lit from its side when there is a texture of their thickness.
uniform float _CloudCover = .45;
uniform sampler2D _MainTexture;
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

float cloud(vec2 spot) { return texture(_MainTexture, spot).r * .62 + texture(_MainTexture, spot * 2.7 + .3).r * .38; }

void main() {
    vec3 way = normalize(ray), far = farAir(way);
    float rise = max(dot(way, up.xyz), 0.);
    vec3 seen = mix(far, zenith.rgb, smoothstep(0., .42, rise));
    float cover = 0.;
#ifdef TEXTURED
    // The sky is flat for clouds: seen from below, they crowd towards the horizon.
    vec2 spot = way.xz / (rise + .14) * vec2(.07, .11) + vec2(eye.w * .0015, 0);
    float body = cloud(spot), edge = .72 - _CloudCover * .4;
    cover = smoothstep(edge - .07, edge + .09, body);
    float lit = clamp((body - cloud(spot + sunWay.xz * .025)) * 6. + .42, 0., 1.);
    vec3 shaded = mix(zenith.rgb, haze.rgb, .4) * .55, bright = far * 1.1 + sunLight.rgb * .16;
    seen = mix(seen, mix(shaded, bright, lit), cover * smoothstep(.02, .16, rise) * .92);
#endif
    seen = mix(seen, sunLight.rgb * sunLight.rgb * .32, smoothstep(.9995, .9997, dot(way, sunWay.xyz)) * (1. - .4 * cover));
    pixel = vec4(film(seen), 1);
}
#endif
