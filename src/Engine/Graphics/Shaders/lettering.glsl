#pragma name Particles/Lettering
#pragma blend alpha
#pragma faces both
#pragma depth none
#pragma queue 3200
// Letters in the world, over all that stands there, from a sheet that tells how far their rims are. A dark band runs around them.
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
    float inside = texture(_MainTexture, spot).r - .5, soft = clamp(fwidth(inside) * .75, .01, .25);
    float ink = smoothstep(-soft, soft, inside), body = smoothstep(-soft, soft, inside + .2);
    pixel = vec4(mix(_Rim.rgb, colour.rgb, ink), body * colour.a);
}
#endif
