// A texture as it is.
#include whole-picture.glsl
#ifndef VERTEX
uniform sampler2D _MainTexture;
void main() { pixel = texture(_MainTexture, spot); }
#endif
