// What glows, gathered from a finished picture in which alpha tells how much of a pixel doesn't, and blurred.
#include whole-picture.glsl
#ifndef VERTEX
uniform sampler2D world;
void main() {
    vec2 step = 1. / vec2(textureSize(world, 0));
#ifdef GATHER
    vec3 sum = vec3(0);
    for (int i = 0; i < 4; i++) {
        vec4 seen = texture(world, spot + step * (vec2(i & 1, i >> 1) * 2. - 1.));
        sum += seen.rgb * (1. - seen.a);
    }
    pixel = vec4(sum * .25, 1);
#else
#ifdef ACROSS
    step.y = 0.;
#else
    step.x = 0.;
#endif
    // Pairs of points read as one, between them.
    vec3 sum = texture(world, spot).rgb * .18;
    sum += (texture(world, spot + step * 1.45).rgb + texture(world, spot - step * 1.45).rgb) * .24;
    sum += (texture(world, spot + step * 3.4).rgb + texture(world, spot - step * 3.4).rgb) * .12;
    sum += (texture(world, spot + step * 6.2).rgb + texture(world, spot - step * 6.2).rgb) * .05;
    pixel = vec4(sum, 1);
#endif
}
#endif
