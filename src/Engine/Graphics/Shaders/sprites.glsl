#pragma name Sprites/Default
#pragma blend alpha
#pragma faces both
// A texture times two colours, untouched by light and air.
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTexture;
uniform vec4 _MainTiling = vec4(1, 1, 0, 0);
#ifdef VERTEX
out vec4 colour;
out vec2 spot;
void main() {
    colour = paint * _Color;
    spot = uv0.xy * _MainTiling.xy + _MainTiling.zw;
    gl_Position = toScreen * vec4(inWorld(place), 1);
}
#else
in vec4 colour;
in vec2 spot;
void main() { pixel = texture(_MainTexture, spot) * colour; }
#endif
