// What moves plants: one wind for all, whoever walks through them, blows that hit the ground.
uniform vec4 _RLPushers[24];               // place, reach; the nearest first, then zeros
uniform vec4 _RLPusherDark[24];            // how much of a trail each is, and not somebody who stands there
uniform vec4 _RLImpulses[4];               // x, z, reach, when it began
uniform vec4 _RLWind = vec4(.8, .6, 1, 0); // direction x and z, strength
uniform float _RLTime = -1;                // the level's clock; below 0 nobody feeds these values yet

#ifdef RL_FEW_PUSHERS
#define PUSHERS 8
#else
#define PUSHERS 24
#endif

float levelTime() { return _RLTime < 0. ? eye.w : _RLTime; }

// Gusts run over the land with the wind: 0 in a lull, about 1 in a gust.
float gust(vec2 at, float speed) {
    float now = levelTime() * speed, along = dot(at, _RLWind.xy);
    float wave = sin(along * .38 - now * 1.7) + .6 * sin(along * .21 + at.x * .33 - now * 1.1);
    return .45 + .34 * wave;
}

// How far whoever walks here pushes a root's tips aside, how flat he treads them, and how much of a trail he left.
vec4 pushed(vec3 root) {
    vec4 push = vec4(0);
    for (int i = 0; i < PUSHERS; i++) {
        vec4 by = _RLPushers[i];
        if (by.w <= 0.) break;
        vec2 off = root.xz - by.xz;
        float far = dot(off, off), near = 1. - far / (by.w * by.w * 1.7);
        if (near > 0. && abs(root.y - by.y) < 2.) push += vec4(off * inversesqrt(far + .02), 1, _RLPusherDark[i].x) * near;
    }

    // A loop that ends at once is cheap; one whose every turn finds nothing to do isn't.
    float last = max(max(_RLImpulses[0].w, _RLImpulses[1].w), max(_RLImpulses[2].w, _RLImpulses[3].w));
    for (int i = 0; i < 4 && levelTime() - last < 1.2; i++) {
        vec4 by = _RLImpulses[i];
        float age = levelTime() - by.w;
        vec2 off = root.xz - by.xy;
        float far = length(off), ring = 1. - abs(far - by.z * (.3 + 1.4 * age)) * 1.1;
        if (ring > 0. && age > 0. && age < 1.2) push += vec4(off / (far + .1), .5, 0) * ring * (1. - age / 1.2) * 1.3;
    }
    return vec4(push.xy, min(push.zw, 1.));
}
