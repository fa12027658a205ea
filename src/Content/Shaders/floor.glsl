#pragma name Valley/Floor
// The arena floor: a painted map of the whole place, with a fine grain of blades and grit laid over it.
uniform sampler2D _Painting;
uniform sampler2D _Grain;
uniform vec4 _Extent = vec4(64, 3, 0, 0);   // metres that the painting and the grain cover
#ifdef VERTEX
out vec3 spot, sun, rest, air;
out vec2 map;
void main() {
    vec3 at = inWorld(place);
    Light here = outdoors(at, turned(facing.xyz), 0.);
    spot = seenBySun(at + vec3(0, .03, 0));
    sun = here.sun;
    rest = here.rest;
    air = here.air;
    map = place.xz;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 spot, sun, rest, air;
in vec2 map;
void main() {
    vec4 painted = texture(_Painting, map / _Extent.x + .5);
    vec2 fine = texture(_Grain, map / _Extent.y).rg;
    vec3 albedo = light(painted.rgb) * (.4 + 1.2 * mix(fine.g, fine.r, painted.a));
    pixel = vec4(film(albedo * (sun * sunReaches(spot) + rest) + air), 1);
}
#endif
