#pragma name Standard
#pragma keywords _EMISSION TEXTURED
#pragma when GLOSSY _Glossiness
// Wood, stone, cloth: vertex colours under sun, sky and lamps, with the sun's shadow in every pixel.
uniform vec4 _Color = vec4(1);
uniform vec4 _EmissionColor = vec4(0);
uniform float _Glossiness = 0;
uniform sampler2D _MainTexture;
uniform vec4 _MainTiling = vec4(1, 1, 0, 0);

// Triangles cost by what their corners hand on, so a shaded colour travels as what is left of its red and of its blue.
#ifdef VERTEX
out vec4 lit, spot;
#ifdef _EMISSION
out float dull;
#endif
#ifdef TEXTURED
out vec2 map;
#endif
void main() {
    vec3 at = inWorld(place), normal = turned(facing.xyz);
    Light here = outdoors(at, normal, 0.);
    vec3 colour = paint.rgb * _Color.rgb, albedo = light(min(colour, 1.));
    vec3 rest = here.rest * albedo + light(max(colour - 1., 0.)) + here.air, sun = here.sun * albedo;
#ifdef GLOSSY
    // Smooth things mirror the sun and the sky, the more so the flatter they are looked at.
    vec3 way = normalize(at - eye.xyz);
    float gleam = max(dot(reflect(way, normal), sunWay.xyz), 0.), rim = 1. - abs(dot(way, normal));
    gleam *= gleam;
    gleam *= gleam;
    gleam *= gleam;
    rest += here.rest * (_Glossiness * .5 * rim * rim * rim);
    sun += here.sun * (_Glossiness * gleam);
#endif
#ifdef _EMISSION
    vec3 own = light(_EmissionColor.rgb);
    rest += own;
    dull = max(1. - dot(own, vec3(.3)), .2);
#endif
    vec3 shaded = film(rest);
    lit.rgb = film(rest + sun);
    vec2 left = shaded.rb / max(lit.rb, .001);
    lit.a = left.x;
    spot = vec4(seenBySun(at + normal * .03), left.y);
#ifdef TEXTURED
    map = uv0.xy * _MainTiling.xy + _MainTiling.zw;
#endif
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 lit, spot;
#ifdef _EMISSION
in float dull;
#endif
#ifdef TEXTURED
in vec2 map;
#endif
void main() {
    vec3 left = vec3(lit.a, .5 * (lit.a + spot.a), spot.a);
    pixel = vec4(lit.rgb * mix(left, vec3(1), sunReaches(spot.xyz)), 1);
#ifdef TEXTURED
    pixel.rgb *= texture(_MainTexture, map).rgb;
#endif
#ifdef _EMISSION
    pixel.a = dull;
#endif
}
#endif
