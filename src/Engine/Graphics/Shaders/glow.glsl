// What glows, gathered from a finished picture in which alpha tells how much of a pixel doesn't, and spread.
#include whole-picture.glsl
#ifndef VERTEX
uniform sampler2D world;
void main() {
    vec2 step = 1. / vec2(textureSize(world, 0));
    vec3 sum = vec3(0);

    // Compilers write out loops whose length they know. A software renderer would take .1 s longer to compile that.
    int turns = textureSize(world, 0).x > 0 ? 4 : 0;
#ifdef GATHER
    // Each point stands for eight by eight, read in fours from between them.
    for (int i = 0; i < 4 * turns; i++) {
        vec4 seen = texture(world, spot + step * (vec2(i & 3, i >> 2) * 2. - 3.));
        sum += seen.rgb * (1. - seen.a);
    }
    sum *= 1. / 16.;
#else
    // Two rings, the points of one between those of the other. Each step turns on by an eighth, the next two points being known.
    vec4 near = vec4(1.25, 0, .88, .88), far = vec4(2.68, 1.11, 1.11, 2.68);
    for (int i = 0; i < turns; i++) {
        sum += (texture(world, spot + step * near.xy).rgb + texture(world, spot - step * near.xy).rgb) * .075;
        sum += (texture(world, spot + step * far.xy).rgb + texture(world, spot - step * far.xy).rgb) * .035;
        near = vec4(near.zw, -near.y, near.x);
        far = vec4(far.zw, -far.y, far.x);
    }
    sum += texture(world, spot).rgb * .12;
#endif
    pixel = vec4(sum, 1);
}
#endif
