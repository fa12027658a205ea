#pragma name Roguelike/Character
#pragma when LAMPLIT _LocalLightEnabled
#pragma when THINNED _Thinned
#pragma keywords _EMISSION
#include world.glsl
// Bodies: colours from their points, with a rim of sky so that they stand out from the ground. The free number is how much a
// surface shines: metal mirrors the sky and flashes in the sun.
uniform vec4 _Color = vec4(1);
uniform vec4 _EmissionColor = vec4(0);
// A light of its own along the outline.
uniform vec4 _HaloColor = vec4(0);
// How much of the sky's rim it has.
uniform float _Rim = 1;
// How much of it is left out while it hides the hero.
uniform float _Thinned = 0;
// Metres from the line of sight within which it is left out; 0: everywhere.
uniform float _ThinnedWithin = 0;
#ifdef VERTEX
out vec3 spot, lit, shaded;
#ifdef THINNED
out float outline, inWay;
#endif
void main() {
    vec3 at = inWorld(place), normal = turned(facing.xyz);
    Light here = outdoors(at, normal, 0.);
#ifdef LAMPLIT
    here.rest += lamplight(at, 0.);
#endif
    vec3 colour = paint.rgb * _Color.rgb, albedo = light(min(colour, 1.));
    vec3 ray = normalize(eye.xyz - at);
    float rim = 1. - max(dot(ray, normal), 0.), shine = max(facing.w, 0.);
#ifdef THINNED
    outline = rim;
    vec3 look = _RLViewTarget.xyz - eye.xyz, off = at - eye.xyz;
    off -= look * clamp(dot(off, look) / dot(look, look), 0., 1.);
    inWay = _ThinnedWithin > 0. ? ramp(_ThinnedWithin + 1., _ThinnedWithin, length(off)) : 1.;
#endif
    rim *= rim;
    float mirrored = dot(reflect(-ray, normal), up.xyz), glint = max(dot(normal, normalize(ray + sunWay.xyz)), 0.);
    glint *= glint;
    glint *= glint;
    glint *= glint * glint;
    // What glows is hottest at its outline and on top, so that it keeps its form.
    vec3 glow = light(_EmissionColor.rgb) * (.35 + .35 * dot(normal, up.xyz) + 1.3 * rim * rim);
    vec3 rest = here.rest * (albedo * (1. + shine * .9 * smoothstep(-.2, .8, mirrored)) + .16 * _Rim * rim * rim)
        + light(max(colour - 1., 0.)) + max(glow, 0.) + rim * light(_HaloColor.rgb) + here.air;
    shaded = film(rest);
    lit = film(rest + here.sun * (albedo + .05 * _Rim * rim + shine * glint * (.5 + albedo)));
    spot = seenBySun(at + normal * .03);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 spot, lit, shaded;
#ifdef THINNED
in float outline, inWay;
#endif
void main() {
    pixel = vec4(mix(shaded, lit, sunReaches(spot)), 1);
#ifdef THINNED
    // Along the outline more is left, so that one still sees what he is about to do, unless all of him goes. What is left is pale, as
    // in far air.
    float away = _Thinned * inWay;
    if (sifted(away * (1. - min(.8, 4. * (1. - away)) * outline))) discard;
    pixel.rgb = mix(pixel.rgb, sqrt(haze.rgb), .3 * away);
#endif
}
#endif
