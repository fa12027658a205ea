#pragma name Valley/Fire
#pragma blend premultiplied
#pragma faces both
// Flames, their glow, smoke, and specks in the air: cards that turn to the eye. A corner's normal holds its place on the card
// and the kind (0 flame, 1 glow, .5 smoke, -1 speck), its free number a seed, the alpha of its colour the root of its size.
uniform sampler2D _Grain;
uniform vec4 _Drift = vec4(.5, -.12, .4, 0);
#ifdef VERTEX
out vec2 corner;
out vec3 colour;
flat out float kind, seed;
void main() {
    vec3 at = inWorld(place);
    corner = facing.xy;
    kind = facing.z;
    seed = facing.w;
    float size = paint.a * paint.a * 40.;
    vec2 shape = vec2(kind > .9 || kind < 0. ? 1. : kind > .4 ? .45 : .55, 1) * size;
    if (kind < 0.) {   // Specks drift through a box that travels with the eye.
        at = eye.xyz + mod(place + _Drift.xyz * eye.w + .6 * sin(eye.w * vec3(.7, .9, .8) + seed * 40.) - eye.xyz, 16.) - 8.;
        shape *= smoothstep(.6, 5., distance(at, eye.xyz));   // none ever covers the view
    }
    vec3 to = normalize(eye.xyz - at), side = normalize(vec3(to.z, 0, -to.x));
    vec3 rise = kind > .9 || kind < 0. ? cross(to, side) : vec3(0, 1, 0);
    colour = kind > .4 && kind < .9 ? mix(farAir(-to), light(paint.rgb), .8) : light(paint.rgb);
    gl_Position = toScreen * vec4(at + side * corner.x * shape.x + rise * corner.y * shape.y + to * .1, 1);
}
#else
in vec2 corner;
in vec3 colour;
flat in float kind, seed;
void main() {
    float high = corner.y * .5 + .5;
    if (kind < 0.) {
        float solid = smoothstep(.58, .2, length(corner));
        pixel = vec4(sqrt(colour) * solid, solid);
    } else if (kind > .9) {
        float near = max(1. - length(corner), 0.);
        pixel = vec4(vec3(1., .45, .14) * near * near * (.36 + .05 * sin(eye.w * 9. + seed * 40.)), 0);
    } else if (kind > .4) {
        float puff = texture(_Grain, vec2(corner.x * .14 + seed, high * .42 - eye.w * .012)).b * .6
            + texture(_Grain, vec2(corner.x * .37 + seed, high * 1.1 - eye.w * .03)).b * .4;
        float width = mix(.2, .95, high), body = smoothstep(width, width * .3, abs(corner.x - high * high * .3 + (puff - .5) * .8));
        float solid = body * smoothstep(.3, .52, puff) * smoothstep(0., .05, high) * smoothstep(1., .55, high) * .9;
        pixel = vec4(film(colour * (.7 + .6 * puff)) * solid, solid);
    } else {
        float sway = (texture(_Grain, vec2(seed, high * .14 - eye.w * .2)).b - .5) * high * 2.4, x = corner.x + sway;
        float lick = texture(_Grain, vec2(x * .2 + seed, high * .2 - eye.w * .33)).b - .5;
        float body = (1. - 1.45 * high) * smoothstep(-.08, .2, high) - abs(x) * 1.15 + lick * (.8 + 1.3 * high);
        float heat = smoothstep(0., .55, body), solid = smoothstep(0., .08, body);
        vec3 blaze = mix(vec3(.93, .28, .06), mix(vec3(1., .6, .15), vec3(1., .92, .64), smoothstep(.45, 1., heat)), smoothstep(.05, .45, heat));
        pixel = vec4(blaze * solid, solid * .88);
    }
}
#endif
