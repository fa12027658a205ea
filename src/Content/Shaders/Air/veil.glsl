// The bank of mist that hides the next arena while it is being built: what lies between the eye and a place.
uniform vec4 _RLVeilSpheres[2];      // centre, radius
uniform vec4 _RLVeil;                // density, in use, shell in metres, clearance
uniform vec4 _RLVeilBank;            // top, softness, how far one sees into it
uniform vec4 _RLVeilSun;             // to the sun, how strongly it glows
uniform vec4 _RLVeilColor;
uniform vec4 _RLVeilSunColor;
uniform vec4 _RLVeilSkyColor;        // what stands behind whatever is high

// Every corner of the world asks this, so it only measures how long the way leads through each ball.
vec4 veil(vec3 at) {
    vec3 ray = at - eye.xyz;
    float far = length(ray), cover = 0.;
    vec3 way = ray / max(far, .001);
    for (int i = 0; i < 2; i++) {
        vec3 to = _RLVeilSpheres[i].xyz - eye.xyz;
        float along = dot(to, way), reach = _RLVeilSpheres[i].w + _RLVeil.z * step(.01, _RLVeilSpheres[i].w);
        float outside = dot(to, to) - reach * reach, inside = max(along * along - outside, 0.), chord = sqrt(inside);
        // From afar the ball's shell is thin, or the mist would end in an upright edge before the hills. From near it hides all, since
        // there one arena takes the place of the other.
        float rim = min(inside / max(min(.5 * outside, _RLVeil.z * (reach + _RLVeilSpheres[i].w)), .01), 1.);
        // What lies beyond the ball is seen through its rim, however high it is itself. Tall trees rise out of the bank.
        float leaves = min(along + chord, far), high = (_RLVeilBank.x - eye.y - way.y * leaves) / max(_RLVeilBank.y, .1);
        cover += min(max(leaves - max(along - chord, _RLVeilBank.z), 0.) * _RLVeil.x * .09, 1.) * clamp(high, 0., 1.) * rim;
    }
    cover = min(cover, 1.) * (1. - _RLVeil.w);
    vec3 lit = _RLVeilColor.rgb + _RLVeilSunColor.rgb * (_RLVeilSun.w * max(dot(way, _RLVeilSun.xyz), 0.));
    // Before the bank's own colour a tall tree would be a pale card against the sky: it fades into that instead.
    lit = mix(lit, _RLVeilSkyColor.rgb, ramp(.16, .34, way.y));
    return vec4(light(lit) * cover, cover);
}

float sunThrough(vec3 at) { return 1.; }
