#pragma name Particles/Additive
#pragma blend additive
#pragma faces both
// Light of its own: sparks, streaks, rings. Haze takes it away with distance.
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture;
uniform float _Focus = 0;        // 1 gathers the light in the middle of its card
#ifdef VERTEX
out vec4 colour;
out vec2 spot;
void main() {
    vec3 at = inWorld(place);
    colour = paint * _Color;
    colour.a *= exp(-haze.w * length(at - eye.xyz));
    spot = uv0.xy;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 colour;
in vec2 spot;
void main() {
    pixel = texture(_MainTexture, spot);
    pixel.a *= mix(1., pixel.a * pixel.a, _Focus);
    pixel *= colour;
}
#endif
