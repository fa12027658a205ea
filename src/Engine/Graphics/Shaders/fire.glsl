#pragma name Roguelike/FireAdditive
#pragma blend additive
#pragma faces both
// Embers, hot steel, the streak of an arrow.
uniform vec4 _TintColor = vec4(1);
uniform float _Intensity = 1;
#define STRENGTH (_TintColor * vec4(vec3(_Intensity), 1))
#include glowing-card.glsl
#ifndef VERTEX
void main() {
    pixel = texture(_MainTexture, spot);
    // Soft dots get a hot heart.
    pixel.a *= pixel.a;
    pixel *= colour;
}
#endif
