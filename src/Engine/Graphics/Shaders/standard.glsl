#pragma name Standard
#pragma keywords _EMISSION TEXTURED
#pragma when GLOSSY _Glossiness
// Wood, stone, cloth: vertex colours under sun, sky and lamps, with the sun's shadow in every pixel.
uniform vec4 _Color = vec4(1);
uniform vec4 _EmissionColor = vec4(0);
uniform float _Glossiness = 0;
uniform sampler2D _MainTexture;
uniform vec4 _MainTiling = vec4(1, 1, 0, 0);
#ifdef VERTEX
out vec3 spot, shaded;
out vec4 lit;   // a: how much of it doesn't glow
#ifdef TEXTURED
out vec2 map;
#endif
void main() {
    vec3 at = inWorld(place), normal = turned(facing.xyz);
    Light here = outdoors(at, normal, 0.);
    vec3 colour = paint.rgb * _Color.rgb;
    vec3 albedo = light(min(colour, 1.));

    vec3 way = normalize(at - eye.xyz);
    float rim = 1. - abs(dot(way, normal));
    vec3 own = light(max(colour - 1., 0.));
#ifdef _EMISSION
    own += light(_EmissionColor.rgb);
#endif
    vec3 rest = here.rest * (albedo + .1 * rim * rim * rim) + own + here.air, sun = here.sun * albedo;
#ifdef GLOSSY
    // Smooth things mirror the sun and the sky, the more so the flatter they are looked at.
    float gleam = max(dot(reflect(way, normal), sunWay.xyz), 0.);
    gleam *= gleam;
    gleam *= gleam;
    gleam *= gleam;
    rest += here.rest * (_Glossiness * .5 * rim * rim * rim);
    sun += here.sun * (_Glossiness * gleam);
#endif
    shaded = film(rest);
    lit = vec4(film(rest + sun), 1. / (1. + dot(own, vec3(.5))));
    spot = seenBySun(at + normal * .03);
#ifdef TEXTURED
    map = uv0.xy * _MainTiling.xy + _MainTiling.zw;
#endif
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 spot, shaded;
in vec4 lit;
#ifdef TEXTURED
in vec2 map;
#endif
void main() {
    pixel = vec4(mix(shaded, lit.rgb, sunReaches(spot)), lit.a);
#ifdef TEXTURED
    pixel.rgb *= texture(_MainTexture, map).rgb;
#endif
}
#endif
