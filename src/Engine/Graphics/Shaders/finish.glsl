// The last pass over the world's picture.
#ifdef VERTEX
out vec2 spot;
void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 2 : 0, gl_VertexID == 2 ? 2 : 0);
    spot = corner;
    gl_Position = vec4(corner * 2. - 1., 0, 1);
}
#else
in vec2 spot;
uniform sampler2D world, glow, grading;
uniform vec3 strength;   // glow, vignette, steps of the grading

#define NEAR(x, y) texelFetch(world, spotted + ivec2(x, y), 0)

// Softens stair-steps: finds which way an edge runs and blurs along it, never across. Green stands for brightness.
vec3 smoothed(vec3 centre, ivec2 spotted) {
    float here = centre.g, w = NEAR(-1, 0).g, e = NEAR(1, 0).g, s = NEAR(0, -1).g, n = NEAR(0, 1).g;
    float low = min(min(w, e), min(s, n)), high = max(max(w, e), max(s, n));
    vec2 along = vec2(s - n, e - w);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + .02), -4., 4.) * .3;

    // A speck brighter or darker than all its neighbours is a blade thinner than a pixel: let it sink in.
    if (here > high || here < low) along = vec2(.5);
    // Most of a picture has no edges. A software renderer takes both ways of a branch, but leaves out a loop that never begins.
    vec3 found = centre;
    for (int edges = int(max(high, here) - min(low, here) >= .05 + .08 * high); edges > 0; edges--) {
        vec2 step = along / vec2(textureSize(world, 0));
        vec3 blurred = .5 * (textureLod(world, spot + step, 0.).rgb + textureLod(world, spot - step, 0.).rgb);
        if (blurred.g >= min(low, here) && blurred.g <= max(high, here)) found = blurred;
    }
    return found;
}

void main() {
#ifdef STRETCHED
    ivec2 spotted = ivec2(spot * vec2(textureSize(world, 0)));
    vec3 seen = texture(world, spot).rgb;
#else
    ivec2 spotted = ivec2(gl_FragCoord.xy);
    vec3 seen = texelFetch(world, spotted, 0).rgb;
#endif
#ifdef SMOOTH
    seen = smoothed(seen, spotted);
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
