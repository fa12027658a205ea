// The bank of mist that hides the next arena while it is being built: what lies between the eye and a place.
uniform vec4 _RLVeilSpheres[2];      // centre, radius
uniform vec4 _RLVeil;                // density, in use, shell in metres, clearance
uniform vec4 _RLVeilBank;            // top, softness, drift in metres
uniform vec4 _RLVeilSun;             // to the sun, how strongly it glows
uniform vec4 _RLVeilColor;
uniform vec4 _RLVeilSunColor;

vec4 veil(vec3 at) {
    if (_RLVeil.y == 0.) return vec4(0);
    vec3 ray = at - eye.xyz;
    float far = length(ray), thick = 0.;
    vec3 way = ray / max(far, .001);
    for (int i = 0; i < 2; i++) {
        vec4 ball = _RLVeilSpheres[i];
        if (ball.w <= 0.) continue;

        // How long the way leads through the ball; its shell is thinner than its heart.
        vec3 to = ball.xyz - eye.xyz;
        float along = dot(to, way), reach = ball.w + _RLVeil.z, off = dot(to, to) - along * along;
        float half_ = sqrt(max(reach * reach - off, 0.));
        float inside = max(min(along + half_, far) - max(along - half_, 0.), 0.);
        float waves = .75 + .25 * sin(at.x * .21 + _RLVeilBank.z) * sin(at.z * .17 - _RLVeilBank.z * .7);
        thick += inside * waves * smoothstep(0., 1., half_ / reach);
    }
    float high = 1. - smoothstep(_RLVeilBank.x - _RLVeilBank.y, _RLVeilBank.x, at.y);
    float cover = (1. - exp(-thick * _RLVeil.x * .12)) * high * (1. - _RLVeil.w);
    vec3 lit = _RLVeilColor.rgb + _RLVeilSunColor.rgb * (_RLVeilSun.w * pow(max(dot(way, _RLVeilSun.xyz), 0.), 6.));
    return vec4(light(lit) * cover, cover);
}
