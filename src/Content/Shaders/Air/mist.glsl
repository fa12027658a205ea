#pragma name Valley/Mist
#pragma blend alpha
#pragma faces both
// Bands of mist between the ridges, as thick as their corners say.
uniform vec4 _Color = vec4(1);
uniform float _FogScale = 1;
#ifdef VERTEX
out vec4 colour;
void main() {
    vec3 at = inWorld(place), way = normalize(at - eye.xyz);
    colour = vec4(film(farAir(way) * 1.05 * light(_Color.rgb)), paint.a * _Color.a * .6);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 colour;
void main() { pixel = colour; }
#endif
