#pragma name Particles/Multiply
#pragma blend multiply
#pragma faces both
// Darkens what lies behind it, as a shadow does.
#include glowing-card.glsl
#ifndef VERTEX
void main() {
    vec4 shade = texture(_MainTexture, spot) * colour;
    pixel = vec4(mix(vec3(1), shade.rgb, shade.a), 1);
}
#endif
