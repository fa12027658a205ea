#pragma name UI/Picture
#pragma blend premultiplied
#pragma faces both
#pragma depth none
// A picture of the interface, whose colours are already multiplied by alpha, times the corners' colour.
uniform sampler2D _MainTexture;
#ifdef VERTEX
out vec4 colour;
out vec2 spot;
void main() {
    colour = vec4(paint.rgb * paint.a, paint.a);
    spot = uv0.xy;
    gl_Position = toScreen * vec4(place, 1);
}
#else
in vec4 colour;
in vec2 spot;
// Small ornaments stay crisp when smaller copies of them are taken a little later.
void main() { pixel = texture(_MainTexture, spot, -.7) * colour; }
#endif
