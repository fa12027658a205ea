// The first half of cards whose light or shade is their own. Haze takes it away with distance.
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture;
#ifndef STRENGTH
#define STRENGTH vec4(1)
#endif
#ifdef VERTEX
out vec4 colour;
out vec2 spot;
void main() {
    vec3 at = inWorld(place);
    colour = paint * _Color * STRENGTH;
    colour.a *= exp(-haze.w * length(at - eye.xyz));
    spot = uv0.xy;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 colour;
in vec2 spot;
#endif
