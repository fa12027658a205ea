#pragma name Roguelike/Warning
#pragma blend premultiplied
#pragma faces both
// Marks on the ground that glow: even a thin film of their colour is seen, on dark grass as on snow.
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture;
#ifdef VERTEX
out vec4 colour;
out vec2 spot;
void main() {
    colour = paint * _Color;
    spot = uv0.xy;
    gl_Position = toScreen * vec4(inWorld(place), 1);
}
#else
in vec4 colour;
in vec2 spot;
void main() {
    vec4 mark = texture(_MainTexture, spot) * colour;
    // Light adds up without the screen's curve.
    pixel = vec4(mark.rgb * sqrt(mark.a), min(1.3 * mark.a, 1.));
}
#endif
