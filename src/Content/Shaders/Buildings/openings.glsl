#pragma name Varrow/Openings
// Doors, windows and arrow slits: dark by day, lamplight by night.
#include world.glsl
uniform vec4 _NightWindowColor = vec4(5.5, 2.5, .55, 1);   // black where nobody lives any more
uniform float _StorybookNight = 0;
#ifdef VERTEX
out vec4 seen;
void main() {
    vec3 at = inWorld(place);
    Light here = outdoors(at, turned(facing.xyz), 0.);
    // Lamps flicker, each in its own way.
    float lamp = .88 + .12 * sin(eye.w * 5. + dot(at, vec3(3.1, 1.7, 2.3)));
    // People light them one after another.
    float turn = fract(float(gl_VertexID / 4) * .618 + dot(placement[3].xz, vec2(.37, .71))) * .8;
    lamp *= smoothstep(turn, turn + .15, _StorybookNight);
    // Brighter at the sill, where the lamp stands.
    vec3 glow = _NightWindowColor.rgb * vec3(.27, .19, .16) * lamp * paint.a * (1.3 - uv0.x);
    seen = vec4(film(light(paint.rgb) * (here.sun * .3 + here.rest) + glow + here.air), 1. - clamp(glow.r, 0., .8));
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 seen;
void main() { pixel = seen; }
#endif
