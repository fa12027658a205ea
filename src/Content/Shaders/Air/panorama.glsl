#pragma name Roguelike/VistaPanorama
#pragma blend alpha
#pragma faces both
#pragma keywords CUT
#pragma when RL_SNOW _RLSeason.x
#pragma when RL_BURNT _RLSeason.y
// A strip of painted land far away, as it looks on a clear evening; the season and the day's own light go over it. Several lie
// behind one another, so a pixel may cost next to nothing. With CUT a strip is solid, and nobody paints what it hides.
#include world.glsl
uniform sampler2D _MainTexture;
uniform vec4 _Haze = vec4(0);         // how much of the far air lies before it, beyond what the day's haze brings
uniform float _Contrast = 1;          // 0 leaves only the colour of its foot
uniform float _MipBias = 0;
uniform vec4 _Foot = vec4(0);         // what the land fades into at its foot
uniform float _FadeBottom = 0.;       // the share of its height over which mist takes it
#ifdef VERTEX
out vec2 spot;
out vec3 air, day;
void main() {
    vec3 at = inWorld(place), way = normalize(at - eye.xyz);
    spot = uv0.xy;
    float clear = (1. - .6 * _Haze.a) * exp(-haze.w * 34.) * mix(.14, 1., _Contrast);   // bare ground lies in mist
    vec3 bright = mix(haze.rgb * 1.3, farAir(way), .3 + .7 * _Contrast);   // mist in the valley catches light from all sides
    air = film(bright) * (1. - clear);

    // The evening it was painted on counts as 1. Snow and ash have no colour of their own that it could change.
    day = sqrt((sunLight.rgb + skyLight.rgb * 1.6) / vec3(3.47, 2.77, 2.44));
#if defined(RL_SNOW) || defined(RL_BURNT)
    day = mix(day, vec3(dot(day, vec3(.3, .5, .2))), max(_RLSeason.x, _RLSeason.y));
    day = mix(day, vec3(1), _RLSeason.x * .7);
#endif
    day *= clear;
    vec4 bank = veil(at);
    air = mix(air, film(bank.rgb / max(bank.a, .001)), bank.a);
    day *= 1. - bank.a;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec2 spot;
in vec3 air, day;
void main() {
    vec4 seen = texture(_MainTexture, vec2(spot.x, clamp(spot.y, .005, .995)), _MipBias);
    vec3 land = mix(_Foot.rgb, seen.rgb, _Contrast);
#if defined(RL_SNOW) || defined(RL_BURNT)
    float bright = dot(land, vec3(.3, .59, .11));
    land = mix(land, vec3(.93, .96, 1.) * (.14 + 1.05 * bright), _RLSeason.x * .85);
    land = mix(land, vec3(.95, .86, .82) * bright, _RLSeason.y * .75);
#endif
#ifdef CUT
    if (seen.a < .5) discard;
#endif
    pixel = vec4(land * day + air, seen.a * clamp(spot.y / max(_FadeBottom, .001), 0., 1.));
}
#endif
