#pragma name Particles/Lettering
#pragma blend alpha
#pragma faces both
#pragma depth none
#pragma queue 3200
// Letters in the world, over all that stands there. Red is the letter itself, alpha the letter with its dark rim.
uniform vec4 _Color = vec4(1);
uniform vec4 _Rim = vec4(.08, .05, .04, 1);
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
    vec2 ink = texture(_MainTexture, spot).ra;
    pixel = vec4(mix(_Rim.rgb, colour.rgb, ink.x), ink.y * colour.a);
}
#endif
