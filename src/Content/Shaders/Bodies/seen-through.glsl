#pragma name Roguelike/SeenThrough
#pragma blend alpha
#pragma depth behind
// The form of a body where others stand before it. What is as near as its own limbs and the grass around them doesn't count.
uniform vec4 _Color = vec4(1);
const float NEAR = 1.;
#ifdef VERTEX
out float outline;
void main() {
    vec3 at = inWorld(place), toEye = normalize(eye.xyz - at);
    outline = 1. - max(dot(turned(facing.xyz), toEye), 0.);
    gl_Position = toScreen * vec4(at, 1);
    vec4 nearer = toScreen * vec4(at + toEye * NEAR, 1);
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
#else
in float outline;
void main() { pixel = vec4(_Color.rgb, _Color.a * (.6 + .4 * outline)); }
#endif
