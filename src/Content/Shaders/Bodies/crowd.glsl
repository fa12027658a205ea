#pragma name Varrow/Crowd
#pragma keywords SMOOTH
#pragma when LAMPLIT _LocalLightEnabled
#include world.glsl
// The bodies of a battle, hundreds in one go, posed by films. Each copy brings a colour for its livery (the share of a corner's
// paint that alpha leaves out) and how brightly it flashes from a blow.
uniform vec4 _Color = vec4(1);
uniform float _StorybookNight = 0;
#ifdef VERTEX
// A dye in three bytes, of which 128 leaves the paint as it is.
vec3 dye(float three) {
    uint bits = uint(three);
    return vec3(bits & 255u, bits >> 8 & 255u, bits >> 16) / 128.;
}
out vec3 spot, lit, shaded;
void main() {
    Posed body = filmed();
    vec3 at = inWorld(body.place), normal = turned(body.normal);
    Light here = outdoors(at, normal, 0., vec4(0));   // nobody fights where clouds lie on the land
#ifdef LAMPLIT
    here.rest += lamplight(at, 0.);
#endif
    vec3 colour = paint.rgb * _Color.rgb * mix(dye(placement[2].w), vec3(1), paint.a), albedo = light(min(colour, 1.));
    // Below 0 it isn't a flash but one colour for all of him, which shines by itself.
    vec3 own = vec3(0);
    if (placement[3].w < 0.) albedo = mix(albedo, own = light(dye(-placement[3].w) * .62), .5);
    else albedo += (albedo * 5. + vec3(.3, .24, .16)) * placement[3].w;
    // Whose people they are must be seen by the worst light.
    here.rest += vec3(.1, .46, .26) * (_StorybookNight * (1. - paint.a));
    vec3 ray = normalize(eye.xyz - at);
    float rim = 1. - max(dot(ray, normal), 0.), shine = max(facing.w, 0.);
    rim *= rim;
    float mirrored = dot(reflect(-ray, normal), up.xyz), glint = max(dot(normal, normalize(ray + sunWay.xyz)), 0.);
    glint *= glint;
    glint *= glint;
    glint *= glint;
    // By night the sky's light along their edges parts dark bodies from dark ground.
    vec3 rest = here.rest * (albedo * (1. + shine * .9 * smoothstep(-.2, .8, mirrored)) + (.16 + .3 * _StorybookNight) * rim)
        + light(max(colour - 1., 0.)) + own * .22 + here.air;
    shaded = film(rest);
    lit = film(rest + here.sun * (albedo + .05 * rim + shine * glint * (.5 + albedo)));
    spot = seenBySun(at + normal * .03);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 spot, lit, shaded;
void main() { pixel = vec4(mix(shaded, lit, sunReaches(spot)), 1); }
#endif
