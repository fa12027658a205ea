#pragma name Roguelike/VistaPanorama
#pragma blend alpha
#pragma faces both
#pragma keywords TEXTURED
// A strip of painted land far away. Its light was painted on an evening; the season and the day's own light go over it.
#include world.glsl
uniform sampler2D _MainTexture;
uniform sampler2D _RLGrain;
uniform vec4 _Haze = vec4(0);         // how much of the far air lies before it, beyond what the day's haze brings
uniform float _Contrast = 1;          // 0 leaves only the colour of its foot
uniform float _MipBias = 0;
uniform vec4 _Foot = vec4(0);         // what the land fades into at its foot
uniform float _FadeBottom = 0;
uniform vec4 _FadeTo = vec4(0);
uniform float _Roll = 0;              // slow light and shadow over the slopes
uniform vec4 _Patch = vec4(0);
uniform float _ZWrite = 0;
#ifdef VERTEX
out vec2 spot;
out vec3 air, day;
out float clear;
out vec2 map;
void main() {
    vec3 at = inWorld(place), way = normalize(at - eye.xyz);
    spot = uv0.xy;
    map = at.xz;
    clear = (1. - _Haze.a) * exp(-haze.w * 55.);
    air = farAir(way);
    // The evening it was painted on counts as 1.
    day = (sunLight.rgb + skyLight.rgb * 1.6) / vec3(1.58, 1.26, 1.11);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec2 spot;
in vec3 air, day;
in float clear;
in vec2 map;
void main() {
    float high = clamp(spot.y, .005, .995);
    vec4 seen = texture(_MainTexture, vec2(spot.x, high), _MipBias);
    vec3 land = seen.rgb * seen.rgb * 2.;
    if (_Contrast < 1.) {
        // Woods and clearings, as far as one sees them from above.
        float wood = smoothstep(.42, .56, texture(_RLGrain, map * .0017).b);
        land = mix(_Foot.rgb * _Foot.rgb * mix(vec3(2.1, 1.7, 1.2), vec3(.45, .5, .5), wood), land, _Contrast);
    }
    float bright = dot(land, vec3(.3, .59, .11));
    land = mix(land, vec3(.8, .85, .95) * (.16 + .75 * sqrt(bright)), _RLSeason.x * .85);
    land = mix(land, vec3(.62, .54, .5) * bright * .8, _RLSeason.y * .75);
    land *= day;
    float foot = _FadeBottom > 0. ? 1. - smoothstep(0., _FadeBottom * 3., spot.y) : 0.;
    pixel = vec4(film(mix(air, land, clear * (1. - foot * _Foot.a))), seen.a);
}
#endif
