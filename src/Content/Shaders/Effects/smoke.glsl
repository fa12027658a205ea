#pragma name Valley/Smoke
#pragma blend premultiplied
#pragma faces both
// A column of smoke over a fire that burns far away: an upright card that turns to the eye.
uniform sampler2D _RLGrain;
uniform vec4 _Color = vec4(.27, .24, .235, 1);
uniform vec4 _RLSeason = vec4(0, 1, 0, 1);   // it comes up with the soot, the second value
#ifdef VERTEX
out vec2 corner;
out vec3 colour;
flat out float seed;
void main() {
    vec3 foot = inWorld(vec3(0)), top = inWorld(vec3(0, 1, 0));
    float high = distance(foot, top);
    vec3 to = normalize(eye.xyz - foot), side = normalize(vec3(to.z, 0, -to.x));
    corner = place.xy * 2.;
    seed = fract(foot.x * .37 + foot.z * .11);
    colour = mix(farAir(-to), light(_Color.rgb), .75);
    gl_Position = toScreen * vec4(foot + side * place.x * high * .5 + vec3(0, 1, 0) * (place.y + .5) * high, 1);
}
#else
in vec2 corner;
in vec3 colour;
flat in float seed;
void main() {
    float high = corner.y * .5 + .5;
    float puff = texture(_RLGrain, vec2(corner.x * .14 + seed, high * .42 - eye.w * .012)).b * .6
        + texture(_RLGrain, vec2(corner.x * .37 + seed, high * 1.1 - eye.w * .03)).b * .4;
    float width = mix(.2, .95, high), body = ramp(width, width * .3, abs(corner.x - high * high * .3 + (puff - .5) * .8));
    float solid = body * smoothstep(.3, .52, puff) * smoothstep(0., .05, high) * ramp(1., .55, high) * .9 * _RLSeason.y;
    pixel = vec4(film(colour * (.7 + .6 * puff)) * solid, solid);
}
#endif
