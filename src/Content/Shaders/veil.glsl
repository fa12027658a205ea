// The bank of mist that hides the next arena while it is being built: what lies between the eye and a place.
uniform vec4 _RLVeilSpheres[2];      // centre, radius
uniform vec4 _RLVeil;                // density, in use, shell in metres, clearance
uniform vec4 _RLVeilBank;            // top, softness, drift in metres
uniform vec4 _RLVeilSun;             // to the sun, how strongly it glows
uniform vec4 _RLVeilColor;
uniform vec4 _RLVeilSunColor;

// Whoever walks through it still sees himself and a few steps of ground.
const float NEAR_SIGHT = 6.5;

// Every corner of the world asks this, so it only measures how long the way leads through each ball.
vec4 veil(vec3 at) {
    vec3 ray = at - eye.xyz;
    float far = length(ray), thick = 0.;
    vec3 way = ray / max(far, .001);
    for (int i = 0; i < 2; i++) {
        vec3 to = _RLVeilSpheres[i].xyz - eye.xyz;
        float along = dot(to, way), reach = _RLVeilSpheres[i].w + _RLVeil.z * step(.01, _RLVeilSpheres[i].w);
        float chord = sqrt(max(reach * reach - dot(to, to) + along * along, 0.));
        // What lies beyond the ball is seen through its rim, however high it is itself.
        float leaves = min(along + chord, far), high = (_RLVeilBank.x - eye.y - way.y * leaves) / max(_RLVeilBank.y, .1);
        thick += max(leaves - max(along - chord, NEAR_SIGHT), 0.) * clamp(high, 0., 1.);
    }
    float cover = clamp(thick * _RLVeil.x * .09, 0., 1.) * (1. - _RLVeil.w);
    vec3 lit = _RLVeilColor.rgb + _RLVeilSunColor.rgb * (_RLVeilSun.w * max(dot(way, _RLVeilSun.xyz), 0.));
    return vec4(light(lit) * cover, cover);
}

float sunThrough(vec3 at) { return 1.; }
