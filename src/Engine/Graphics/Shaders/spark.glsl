#pragma name Particles/Additive
#pragma blend additive
#pragma faces both
// Light of its own: sparks, streaks, rings.
uniform float _Focus = 0;        // 1 gathers the light in the middle of its card
#include glowing-card.glsl
#ifndef VERTEX
void main() {
    pixel = texture(_MainTexture, spot);
    pixel.a *= mix(1., pixel.a * pixel.a, _Focus);
    pixel *= colour;
}
#endif
