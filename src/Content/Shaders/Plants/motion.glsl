// What moves plants: one wind for all, whoever walks through them, blows that hit the ground.
uniform vec4 _RLPushers[24];               // place, 1 / how far he reaches squared; the nearest first
uniform vec4 _RLPusherForce[24];           // how hard he pushes a metre away from him, how flat he treads, how much of a trail he is
uniform vec4 _RLImpulses[4];               // x, z, reach, when it began
uniform vec4 _RLWind = vec4(.8, .6, 1, 0); // direction x and z, strength

#ifdef RL_FEW_PUSHERS
#define PUSHERS 8
#else
#define PUSHERS 24
#endif

// Gusts run over the land with the wind: 0 in a lull, about 1 in a gust.
float gust(vec2 at, float speed) {
    float now = eye.w * speed, along = dot(at, _RLWind.xy);
    float wave = sin(along * .38 - now * 1.7) + .6 * sin(along * .21 + at.x * .33 - now * 1.1);
    return .45 + .34 * wave;
}

// How far whoever walks here pushes a root's tips aside, how flat he treads them, and how much of a trail he left. Nothing is asked
// first: a software renderer pays more for a branch than for these few sums. Where nobody feeds these values, nobody walks.
vec4 pushed(vec3 root) {
    vec4 push = vec4(0);
#ifdef TRODDEN
    for (int i = 0; i < PUSHERS; i++) {
        vec3 off = root - _RLPushers[i].xyz;
        vec4 force = _RLPusherForce[i] * max(1. - dot(off, off) * _RLPusherForce[i].w, 0.);
        push += vec4(off.xz * force.x, force.yz);
    }

    // A loop that ends at once is cheap; one whose every turn finds nothing to do isn't.
    float last = max(max(_RLImpulses[0].w, _RLImpulses[1].w), max(_RLImpulses[2].w, _RLImpulses[3].w));
    for (int i = 0; i < 4 && since(last) < 1.2; i++) {
        vec4 by = _RLImpulses[i];
        float age = since(by.w), left = max(1. - age / 1.2, 0.);
        vec2 off = root.xz - by.xy;
        float far = length(off), ring = max(1. - abs(far - by.z * (.3 + 1.4 * age)) * 1.1, 0.);
        push += vec4(off / (far + .1), .5, 0) * (ring * left * 1.3);
    }
#endif
    return vec4(push.xy, min(push.zw, 1.));
}
