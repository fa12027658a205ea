#pragma name Valley/Pond
#pragma blend alpha
// Still bog water: dark where one looks into it, bright where it mirrors the sky, with slow rings on it.
uniform sampler2D _RLGrain;
#ifdef VERTEX
out vec3 at;
out vec2 spot;
out vec4 air;
void main() {
    at = inWorld(place);
    spot = uv0.xy * 2. - 1.;
    Light here = outdoors(at, up.xyz, 0.);
    air = vec4(here.air, 1. - clamp(dot(here.air, vec3(1)) / (dot(farAir(normalize(at - eye.xyz)), vec3(1)) + .01), 0., 1.));
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 at;
in vec2 spot;
in vec4 air;
void main() {
    vec3 look = normalize(at - eye.xyz);
    float wave = texture(_RLGrain, at.xz * .11 + vec2(eye.w * .006, eye.w * .004)).b - .5;
    vec3 mirrored = vec3(look.x + wave * .16, abs(look.y) + .03, look.z - wave * .12);
    float slant = pow(1. - min(abs(look.y) + wave * .1, 1.), 3.);
    float rise = mirrored.y / length(mirrored);
    vec3 sky = mix(farAir(normalize(mirrored)), zenith.rgb, smoothstep(0., .5, rise));
    vec3 deep = vec3(.016, .02, .013) * (skyLight.rgb + sunLight.rgb * .4);
    vec3 seen = mix(deep, sky, .12 + .8 * slant);
    float edge = 1. - length(spot) - (texture(_RLGrain, at.xz * .23).b - .5) * .3;
    pixel = vec4(film(seen * air.a + air.rgb), smoothstep(.04, .2, edge) * .94);
}
#endif
