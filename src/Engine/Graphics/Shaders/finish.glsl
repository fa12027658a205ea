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

#ifdef STRETCHED
#define AT(x, y) texture(world, spot + vec2(x, y) / vec2(textureSize(world, 0))).rgb
#else
#define AT(x, y) texelFetch(world, ivec2(gl_FragCoord.xy) + ivec2(x, y), 0).rgb
#endif

float bright(vec3 colour) { return dot(colour, vec3(.3, .6, .1)); }

// Softens stair-steps: finds which way an edge runs and blurs along it, never across.
vec3 smoothed() {
    vec3 centre = AT(0, 0), w = AT(-1, 0), e = AT(1, 0), s = AT(0, -1), n = AT(0, 1);
    float here = bright(centre), west = bright(w), east = bright(e), south = bright(s), north = bright(n);
    float low = min(min(west, east), min(south, north)), high = max(max(west, east), max(south, north));
    if (max(high, here) - min(low, here) < .05 + .08 * high) return centre;

    // A speck brighter or darker than all its neighbours is a blade thinner than a pixel: let it sink in.
    vec3 seen = here > high || here < low ? mix(centre, (w + e + s + n) * .25, .55) : centre;
    vec2 along = vec2(south - north, east - west);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + .02), -4., 4.);
    if (dot(along, along) < 1.) return seen;
    vec2 step = along / vec2(textureSize(world, 0));
    vec3 near = .5 * (texture(world, spot + step * .17).rgb + texture(world, spot - step * .17).rgb);
    vec3 wide = .5 * near + .25 * (texture(world, spot + step * .5).rgb + texture(world, spot - step * .5).rgb);
    float blurred = bright(wide);
    return blurred < min(low, here) || blurred > max(high, here) ? near : wide;
}

void main() {
#ifdef SMOOTH
    vec3 seen = smoothed();
#else
    vec3 seen = AT(0, 0);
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
