#pragma name Roguelike/FireAdditive
#pragma blend additive
#pragma faces both
// Embers, hot steel, the streak of an arrow.
uniform vec4 _Color = vec4(1);
uniform vec4 _TintColor = vec4(1);
uniform float _Intensity = 1;
uniform sampler2D _MainTexture;
#ifdef VERTEX
out vec4 colour;
out vec2 spot;
void main() {
    vec3 at = inWorld(place);
    colour = paint * _Color * _TintColor;
    colour.rgb *= _Intensity;
    colour.a *= exp(-haze.w * length(at - eye.xyz));
    spot = uv0.xy;
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec4 colour;
in vec2 spot;
void main() {
    pixel = texture(_MainTexture, spot);
    // Soft dots get a hot heart.
    pixel.a *= pixel.a;
    pixel *= colour;
}
#endif
