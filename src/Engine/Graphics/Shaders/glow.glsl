// What glows, gathered from a finished picture in which alpha tells how much of a pixel doesn't, and spread.
#include whole-picture.glsl
#ifndef VERTEX
uniform sampler2D world;
void main() {
    vec2 step = 1. / vec2(textureSize(world, 0));
    vec3 sum = vec3(0);
#ifdef GATHER
    // Each point stands for eight by eight, read in fours from between them.
    for (int i = 0; i < 16; i++) {
        vec4 seen = texture(world, spot + step * (vec2(i & 3, i >> 2) * 2. - 3.));
        sum += seen.rgb * (1. - seen.a);
    }
    sum *= 1. / 16.;
#else
    // Two rings, the points of one between those of the other.
    const vec2 near[4] = vec2[](vec2(1.25, 0), vec2(.88, .88), vec2(0, 1.25), vec2(-.88, .88));
    const vec2 far[4] = vec2[](vec2(2.68, 1.11), vec2(1.11, 2.68), vec2(-1.11, 2.68), vec2(-2.68, 1.11));
    for (int i = 0; i < 4; i++) {
        sum += (texture(world, spot + step * near[i]).rgb + texture(world, spot - step * near[i]).rgb) * .075;
        sum += (texture(world, spot + step * far[i]).rgb + texture(world, spot - step * far[i]).rgb) * .035;
    }
    sum += texture(world, spot).rgb * .12;
#endif
    pixel = vec4(sum, 1);
}
#endif
