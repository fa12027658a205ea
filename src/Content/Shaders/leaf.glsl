#pragma name Valley/Leaf
#pragma faces both
// Grass, leaves and the far land: too small or too far for shadows in every pixel, so corners settle everything.
// The free number of a corner says how far the wind may carry it, the alpha of its colour how much sun shines through.
uniform vec4 _Wind = vec4(.8, 0, .6, 1);
#ifdef VERTEX
out vec3 colour;
void main() {
    vec3 at = inWorld(place);
    float gust = sin(dot(at.xz, _Wind.xz) * .45 - eye.w * 1.9) + .5 * sin(at.x * 1.7 + at.z * 2.3 + eye.w * 3.1);
    at += vec3(_Wind.x, -.25, _Wind.z) * (facing.w * _Wind.w * (.6 + .4 * gust));
    Light here = outdoors(at, turned(facing.xyz), paint.a);
    // A crown would lie in its own shadow, so its leaves ask a little nearer to the sun.
    float reaches = sunReaches(seenBySun(at + sunWay.xyz * paint.a));
    colour = film(light(paint.rgb) * (here.sun * reaches + here.rest) + here.air);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 colour;
void main() { pixel = vec4(colour, 1); }
#endif
