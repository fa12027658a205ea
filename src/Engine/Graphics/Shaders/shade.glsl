#pragma name Particles/Multiply
#pragma blend multiply
#pragma faces both
// Darkens what lies behind it, as a shadow does. Haze takes it away with distance.
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture;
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
    vec4 shade = texture(_MainTexture, spot) * colour;
    pixel = vec4(mix(vec3(1), shade.rgb, shade.a), 1);
}
#endif
