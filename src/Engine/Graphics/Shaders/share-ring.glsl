#pragma name Roguelike/OrnamentRing
#pragma blend alpha
#pragma faces both
// A flat ring of which only a share is drawn, spread evenly to both sides of one direction.
uniform vec4 _Color = vec4(1);
uniform float _Fill = 1;
uniform float _CentreAngle = 0;
uniform sampler2D _MainTexture;
#ifdef VERTEX
out vec2 spot;
void main() {
    spot = uv0.xy;
    gl_Position = toScreen * vec4(inWorld(place), 1);
}
#else
in vec2 spot;
void main() {
    pixel = texture(_MainTexture, spot) * _Color;
    vec2 way = spot * 2. - 1.;
    float off = abs(mod(atan(way.x, way.y) - _CentreAngle + 3.14159265, 6.2831853) - 3.14159265);
    // What is spent stays as a shade of the ring, so that one sees how much is missing.
    float edge = _Fill * 3.14159265;
    pixel.a *= _Fill >= 1. ? 1. : mix(1., .16, smoothstep(edge - .03, edge + .03, off));
}
#endif
