#pragma name Valley/Flakes
#pragma blend premultiplied
#pragma faces both
// Snow that falls, or ash and sparks that rise: specks in a box that travels with the eye. A corner's normal says which corner
// of its speck it is, its colour's alpha how large the speck is.
#include world.glsl
#ifdef VERTEX
out vec2 corner;
out vec4 colour;
void main() {
    float chance = fract(place.x * 3.71 + place.z * 1.93), burnt = _RLSeason.y;
    vec3 drift = mix(vec3(.9, -1.1 - chance * .5, .5), vec3(.5, .35 + chance * .3, .35), burnt);
    vec3 at = eye.xyz + mod(place + drift * eye.w + .6 * sin(eye.w * vec3(.7, .9, .8) + chance * 40.) - eye.xyz, 16.) - 8.;

    // None ever covers the view.
    float size = mix(.034, .026, burnt) * (.6 + paint.a) * smoothstep(.6, 4., distance(at, eye.xyz));
    vec3 to = normalize(eye.xyz - at), side = normalize(vec3(to.z, 0, -to.x));
    corner = facing.xy;
    vec3 ash = chance < .06 ? vec3(1.5, .5, .12) : vec3(.24, .22, .21);
    colour = vec4(mix(vec3(.93, .95, .98), ash, burnt), max(_RLSeason.x, burnt));
    gl_Position = toScreen * vec4(at + (side * corner.x + cross(to, side) * corner.y) * size, 1);
}
#else
in vec2 corner;
in vec4 colour;
void main() {
    float solid = ramp(.62, .2, length(corner)) * colour.a;
    pixel = vec4(colour.rgb * solid, solid);
}
#endif
