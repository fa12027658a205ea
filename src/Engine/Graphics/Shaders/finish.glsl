// The last pass over the world's picture.
#include whole-picture.glsl
#ifndef VERTEX
uniform sampler2D world, glow, grading;
uniform vec3 strength;   // glow, vignette, steps of the grading

#define NEAR(x, y) texelFetch(world, spotted + ivec2(x, y), 0).rgb

// Softens stair-steps: finds which way an edge runs and blurs along it, never across. Green stands for brightness.
vec3 smoothed(vec3 centre, ivec2 spotted) {
    vec3 w = NEAR(-1, 0), e = NEAR(1, 0), s = NEAR(0, -1), n = NEAR(0, 1);
    float here = centre.g, low = min(min(w.g, e.g), min(s.g, n.g)), high = max(max(w.g, e.g), max(s.g, n.g));
    vec2 along = abs(vec2(s.g - n.g, e.g - w.g));
    along = min(along * (.3 / (min(along.x, along.y) + .02)), 1.);

    // A speck brighter or darker than all its neighbours is a blade thinner than a pixel: let it sink in.
    if (here > high || here < low) along = vec2(.38);
    vec3 blurred = centre + along.x * (.5 * (e + w) - centre) + along.y * (.5 * (n + s) - centre);
    bool edge = max(high, here) - min(low, here) >= .05 + .08 * high && blurred.g >= min(low, here) && blurred.g <= max(high, here);
    return edge ? blurred : centre;
}

void main() {
    ivec2 spotted = ivec2(gl_FragCoord.xy);
    vec3 seen = texelFetch(world, spotted, 0).rgb;
#ifdef SMOOTH
    // The outermost pixels ask about the neighbours of the next ones: beyond the picture most cards read black.
    seen = smoothed(seen, clamp(spotted, ivec2(1), textureSize(world, 0) - 2));
#endif
#ifdef GLOW
    vec3 shine = texture(glow, spot).rgb * strength.x;
    seen += shine * (1. - seen * .6);
#endif
#ifdef GRADED
    // The table is a row of squares, one a step of blue: two of them are read and mixed.
    vec3 at = clamp(seen, 0., 1.) * (strength.z - 1.);
    float slice = floor(at.b);
    vec2 cell = vec2((at.r + .5) / strength.z, at.g + .5) / strength.z;
    vec3 under = texture(grading, vec2(cell.x + slice / strength.z, cell.y)).rgb;
    seen = mix(under, texture(grading, vec2(cell.x + min(slice + 1., strength.z - 1.) / strength.z, cell.y)).rgb, at.b - slice);
#endif
#ifdef VIGNETTE
    vec2 off = spot - .5;
    float away = dot(off, off) * 2.;
    seen *= 1. - strength.y * away * away;
#endif
    pixel = vec4(seen, 1);
}
#endif
