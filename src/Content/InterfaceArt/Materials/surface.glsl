#pragma name UI/Surface
#pragma blend premultiplied
#pragma faces both
#pragma depth none
#pragma keywords SUNKEN
// Stone and bronze plates. The picture holds rims and lines; what must not stretch is added here by place on the page:
// outer edges that lost a chip here and there, and the grain of the face.
// SUNKEN is the version for troughs and fields.
//
// Inputs besides the corners' place, colour and uv:
//   uv1          share of the plate's height, 1 on the main call to action and else 0, place within the picture across and up
//   _Density     texels of the plate per unit of the page
//   _PageScale   pixels per unit of the page; for all at once among the shader globals
//   _Grain       what Grain makes
uniform sampler2D _MainTexture;
uniform sampler2D _Grain;
uniform float _Density = 1;
uniform float _PageScale = 1;
#ifdef VERTEX
out vec4 colour, more;
out vec2 spot, ground;
void main() {
    colour = vec4(paint.rgb * paint.a, paint.a);
    more = uv1;
    spot = uv0.xy;
    ground = place.xy / (256. * _PageScale);
    gl_Position = toScreen * vec4(place, 1);
}
#else
in vec4 colour, more;
in vec2 spot, ground;
void main() {
    vec4 stone = texture(_Grain, ground) * 2. - 1.;
    vec2 size = vec2(textureSize(_MainTexture, 0)) / _Density, rim = min(spot, 1. - spot) * size;
    float outer = 1. - smoothstep(5., 9., min(rim.x, rim.y));
    // Always outwards from the middle: an edge may lose stone but never grows any, and a thin plate less than a thick one.
    vec4 slab = texture(_MainTexture, spot + sign(spot - .5) * abs(stone.rg) * .0085 * outer, -.6);
#ifdef SUNKEN
    slab.rgb *= 1. + .022 * stone.a + .05 * stone.b;
#else
    slab.rgb *= 1. + .085 * stone.b + .09 * (more.x - .62);
    // A slow light over the plate, as from a fire below and the sky above, and darker patina towards its ends.
    float ends = abs(more.z - .5) * 2.;
    slab.rgb *= 1. + more.y * (.30 * (more.x - .5) - .16 * ends * ends * ends * ends);
#endif
    pixel = slab * colour;
}
#endif
