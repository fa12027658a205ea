#pragma name UI/Letters
#pragma blend premultiplied
#pragma faces both
#pragma depth none
// Letters from a distance field.
//
// Inputs besides the corners' place, colour and uv:
//   uv1       pixels from one end of the field's values to the other, pixels by which strokes grow, size of a pixel on the sheet
//   _Weight   pixels by which strokes grow, for all letters
//   _Depth    how clearly the letters seem cut into their ground, from 0 to 1
//   _Rim      pixels of dark around them, for letters that lie on the world itself
uniform sampler2D _MainTexture;
uniform float _Weight = 0;
uniform float _Depth = 0;
uniform float _Rim = 0;
#ifdef VERTEX
out vec4 colour, more;
out vec2 spot;
void main() {
    colour = vec4(paint.rgb * paint.a, paint.a);
    more = uv1;
    spot = uv0.xy;
    gl_Position = toScreen * vec4(place, 1);
}
#else
in vec4 colour, more;
in vec2 spot;

float ink(vec2 at) { return clamp((texture(_MainTexture, at).r - .5) * more.x + .5 + more.y + _Weight, 0., 1.); }

void main() {
    float letter = ink(spot);
    pixel = colour * letter;
    if (_Rim > 0.) {
        // The field ends somewhere; a rim that is broader than it would show as a box.
        float rim = min(_Rim, .5 * more.x - .5);
        float around = clamp((texture(_MainTexture, spot).r - .5) * more.x + .5 + rim, 0., 1.);
        pixel += vec4(.08, .09, .06, 1) * (around * colour.a * (1. - letter));
    }
    // Dark letters are cut in: their lower edge catches light. Pale ones stand out and throw a shadow instead.
    float pale = step(.5 * colour.a, dot(colour.rgb, vec3(.3, .59, .11)));
    if (_Depth > 0.) {
        float edge = ink(spot + vec2(-.35, 1.) * more.zw) * (1. - letter) * _Depth * colour.a;
        pixel += mix(vec4(.62, .60, .54, .62), vec4(0, 0, 0, .72), pale) * edge;
    }
}
#endif
