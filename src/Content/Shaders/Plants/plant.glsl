// Everything that grows from one root.
#include world.glsl
#include motion.glsl
uniform float _StorybookNight = 0;
uniform vec4 _Color = vec4(1);
uniform float _HeightRef = 1;         // how tall a plant of this material usually is
uniform float _WindStrength = .12;    // how far its top leans in the wind, as a share of its height
uniform float _WindSpeed = 1;
uniform float _WindMax = .5;
uniform float _PushStrength = .8;     // how far it gives way to whoever walks through it
uniform float _RLPlantReach = 1000;    // further away low ones sink into the ground
uniform vec4 _RLShake = vec4(0, 0, -100, 0);   // push x and z, when, how far
#ifdef VERTEX
out vec3 spot, lit, shaded;
#ifdef LEAFY
out vec4 leaves;   // where on the picture of leaves, the share of it that is missing, and how strongly it shows
#endif
#ifdef THINNED
out float stays;   // how much of it is left even where the tree thins out
#endif
#ifndef RL_NO_DITHER
out vec3 stands;
#endif
void main() {
    // On which side of a clump of leaves it is, 0 for all else. Drivers may read that 0 as 1 / 255.
    float clump = abs(facing.w) < .005 ? 0. : facing.w;

    // Merged plants know their root; others stand in a place of their own.
    // Beyond 1, an order says how much hangs for good. Crowns thin out, loose leaves vanish one after the other.
    bool merged = uv2.w >= 1000.;
    float order = uv0.y, hangs = order <= 0. ? 1. : order > 1. ? (order - 1.) * (1. - _RLSeason.y)
        : clump > 0. ? clamp(_RLSeason.w * 2. - order, 0., 1.) : smoothstep(order - .08, order, _RLSeason.w);
    vec3 own = place;
#ifdef SHEDS
    own = mix(uv1.xyz, place, merged ? 1. : clump > 0. ? min(hangs * 9., 1.) : hangs);
#endif
    vec3 at = inWorld(own), root = merged ? uv2.xyz : inWorld(vec3(0));
#ifdef GIVES_WAY
    at = mix(root, at, clamp((_RLPlantReach - distance(root, eye.xyz)) * .25, 0., 1.));
#endif
    vec3 normal = merged ? facing.xyz : turned(facing.xyz);
#ifdef LEAFY
    // A clump's far side isn't drawn. Where its near side thins out, leaves that stand out of the far one would hang in the air.
    float away = -2.1 * dot(normal, normalize(eye.xyz - at));
    leaves = vec4(uv0.zw, max(clump > 0. ? clump + away : clump < 0. ? max(-clump, away - .3) : 0., 1. - hangs), 0);
#endif
    float rise = at.y - root.y, share = clamp(rise / _HeightRef, 0., 1.5);
    vec2 lean = vec2(0);
#ifdef SWAYS
    float blow = gust(root.xz, _WindSpeed) * _RLWind.z;
    lean = _RLWind.xy * min(_WindStrength * (.3 + blow), _WindMax) * share * rise;
    at += vec3(1, -.6, -.8) * (sin(eye.w * 4.3 * _WindSpeed + at.x * 2.1 + at.z * 1.7) * .05 * uv0.x * blow);
#endif
#ifdef GIVES_WAY
    vec3 push = pushed(root).xyz * _PushStrength;
    lean += push.xy * rise * .8;
    at.y -= rise * push.z * .45 * min(share, 1.);
#endif
#ifdef SHAKES
    float age = since(_RLShake.z);
    lean += _RLShake.xy * (_RLShake.w * sqrt(share) * rise * 1.4 * exp(-age * 1.8) * sin(age * 13.));
#endif
    at.xz += lean;
    at.y -= dot(lean, lean) / max(rise, .3) * .5;

    vec4 veiled = veil(at);
    Light here = outdoors(at, normal, paint.a == 1. ? 0. : paint.a, veiled);
    float clear = 1. - veiled.a;
    if (order > 0.) here.rest += skyLight.rgb * (paint.a * 1.8 * clear);   // leaves let the sky through to their undersides
    if (clump != 0.)   // and the sun
        here.rest += sunLight.rgb * (.4 * clear * (1. - _StorybookNight) * ramp(.4, -.7, dot(normal, sunWay.xyz)));
#ifdef LAMPLIT
    here.rest += lamplight(at, 0.);
#endif
    vec3 tint = paint.rgb * mix(vec3(1), _Color.rgb, .6);
    // Snow lies on broad boughs; thin blades shake it off.
    tint = weathered(tint, order > 0. ? normal.y * 1.5 - .68 - uv0.x * .9 : normal.y * .9 + .05, 1.);
    // Under the moon dry tufts would glitter, dark crowns be holes in the land, and pale golden ones shine as if a fire lit them.
    vec3 albedo = light(tint);
    float pale = max(dot(albedo, vec3(.25, .6, .15)) - .1, 0.);
    albedo *= 1. + (clump != 0. ? max(.4 - 3. * pale, -.6) : merged || order <= 0. ? -.45 : 0.) * _StorybookNight;
    shaded = film(albedo * here.rest + here.air);
    lit = film(albedo * (here.sun + here.rest) + here.air);

    // A crown would lie in its own shadow, so its leaves ask a little nearer to the sun. Those of clumps that lie along its rays also
    // ask a little outside: nearer to the sun they would still meet themselves, which draws stripes on them.
    spot = seenBySun(at + sunWay.xyz * (order > 0. ? .5 : .12) + normal * (clump != 0. ? .15 : 0.));
#ifdef THINNED
    // A tree behind the hero hides him only with leaves on this side of him, near the line of sight. The gap between the leaves is wider
    // than high, so that one who looks down from above sees what is under the crown. A trunk that he has passed fades as a whole.
    vec3 look = _RLViewTarget.xyz - eye.xyz, off = at - eye.xyz;
    vec2 ahead = normalize(look.xz);
    float stem = dot(root.xz - _RLViewTarget.xz, ahead), past = dot(at.xz - root.xz, ahead) + (order > 0. ? stem : max(stem, 0.) + .7);
    off -= look * (dot(off, look) / dot(look, look));
    stays = (order > 0. ? _Standing.y : _Standing.x)
        * max(ramp(.1, .4, past), ramp(1.3, 1.8, length(off * vec3(.4, 1, .4))) * ramp(1.5, 2.5, distance(at, eye.xyz)));
#endif
#ifndef RL_NO_DITHER
    stands = at;
#endif
    gl_Position = toScreen * vec4(at, 1);
#ifdef LEAFY
    leaves.w = clear * min(.3 + 9. / max(gl_Position.w, 1.), 1.);   // far away they run together
#endif
}
#else
in vec3 spot, lit, shaded;
#ifdef LEAFY
in vec4 leaves;
uniform sampler2D _RLLeaves;
#endif
#ifdef THINNED
in float stays;
#endif
#ifndef RL_NO_DITHER
in vec3 stands;
#endif
void main() {
    pixel = vec4(mix(shaded, lit, sunReaches(spot)), 1);
#ifdef LEAFY
    // Air shows where a crown's rim or its season leaves gaps between leaves.
    vec4 leaf = texture(_RLLeaves, leaves.xy);
    if (leaf.a < leaves.z) discard;
    pixel.rgb *= 1. + leaves.w * (2. * leaf.rgb - 1.);
#endif
#ifdef THINNED
    float away = _Thinned * (1. - stays);
    if (sifted(away)) discard;
    pixel.rgb = mix(pixel.rgb, sqrt(haze.rgb), .7 * away);
#elif !defined(RL_NO_DITHER)
    pixel.rgb = thinned(stands, pixel.rgb, 2.2, .93, 1.);
#endif
}
#endif
