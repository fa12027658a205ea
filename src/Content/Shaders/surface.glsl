// Stone, wood, bone, cloth, iron: vertex colours under sun, sky and fires, with the sun's shadow in every pixel.
// Whoever includes it says BURNS: 1 for what fire chars, 0 for what it only blackens.
#pragma when THINNED _Thinned
uniform float _Thinned = 0;   // how much of it is left out while it hides the hero
uniform vec4 _Color = vec4(1);
uniform vec4 _EmissionColor = vec4(0);
uniform float _Glossiness = 0;
uniform float _ShadeBoost = 0;
uniform sampler2D _MainTexture;
uniform vec4 _MainTiling = vec4(1, 1, 0, 0);
#ifdef VERTEX
out vec3 spot, lit, shaded;
#ifdef TEXTURED
out vec3 map;   // and how much of what is seen is only air
#endif
#ifndef RL_NO_DITHER
out vec3 stands;
#endif
#ifdef MOSS
out vec3 lie;
out vec4 moss;   // how it changes the stone's colour, and how well it grows
#endif
void main() {
    vec3 at = inWorld(place), normal = turned(facing.xyz);
    vec4 veiled = veil(at);
    Light here = outdoors(at, normal, 0., veiled);
#ifdef LAMPLIT
    here.rest += lamplight(at, normal.y);
#endif
    vec3 colour = paint.rgb * _Color.rgb;
#ifdef MOSS
    // Moss likes the shoulders of a stone and the side that the sun never finds; where it really grows each pixel decides.
    moss = vec4(
        _RoguelikeMossColor.rgb * (.44 + colour.g * .56) / max(colour, .05),
        (normal.y * .55 - dot(normal.xz, sunWay.xz) * .4) * (1. - _RLSeason.x) * (1. - _RLSeason.y));
#endif
    colour = weathered(min(colour, 1.), normal.y, BURNS) + max(colour - 1., 0.);
    vec3 albedo = light(min(colour, 1.));

    // Smooth things mirror the sun and the sky, the more so the flatter they are looked at.
    vec3 toEye = normalize(eye.xyz - at);
    float gleam = max(dot(reflect(-toEye, normal), sunWay.xyz), 0.), rim = 1. - max(dot(toEye, normal), 0.);
    gleam *= gleam;
    gleam *= gleam;
    gleam *= gleam;
    float sheen = (.08 + _Glossiness * .5) * rim * rim * rim;
    vec3 rest = here.rest * (albedo * (1. + _ShadeBoost) + sheen) + light(max(colour - 1., 0.)) + here.air;
    rest += light(_EmissionColor.rgb) * (1. - veiled.a);
    shaded = film(rest);
    lit = film(rest + here.sun * (albedo + _Glossiness * gleam));
    spot = seenBySun(at + normal * .04);
#ifdef MOSS
    lie = at;
    moss.rgb = mix(moss.rgb, vec3(1), min(here.air.g / max(rest.g + here.sun.g * albedo.g * .5, .001), 1.));
#endif
#ifdef TEXTURED
    map = vec3(uv0.xy * _MainTiling.xy + _MainTiling.zw, min(here.air.g / max(rest.g + here.sun.g * albedo.g * .5, .001), 1.));
#endif
#ifndef RL_NO_DITHER
    stands = at;
#endif
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 spot, lit, shaded;
#ifdef TEXTURED
in vec3 map;
#endif
#ifndef RL_NO_DITHER
in vec3 stands;
#endif
#ifdef MOSS
in vec3 lie;
in vec4 moss;
uniform sampler2D _RLGrain;
#endif
void main() {
    pixel = vec4(mix(shaded, lit, sunReaches(spot)), 1);
#ifdef MOSS
    // Grit, clouds of lichen, and beds that lie level: what makes a facet a piece of stone.
    float near = ramp(34., 12., distance(lie, eye.xyz)), green = smoothstep(.2, .9, moss.a) * .5;
    if (near > 0.) {
        vec3 face = abs(normalize(cross(dFdx(lie), dFdy(lie))));
        vec2 side = face.y > .6 ? lie.xz : face.x > face.z ? lie.zy : lie.xy;
        float grit = texture(_RLGrain, side * .55).g, cloud = texture(_RLGrain, side * vec2(.11, .19)).b;
        float bed = face.y > .6 ? 0. : max(1. - abs(texture(_RLGrain, vec2(side.x * .035, side.y * .42)).b - .5) * 12., 0.);
        green = mix(green, smoothstep(.56, .64, moss.a + (cloud - .5) * 1.5 + (grit - .5) * .3) * .85, near);
        pixel.rgb *= mix(1., (.74 + .52 * grit) * (.72 + .56 * cloud) * (1. - .14 * bed), near);
    }
    pixel.rgb *= mix(vec3(1), moss.rgb, green);
#endif
#ifdef TEXTURED
    pixel.rgb *= mix(texture(_MainTexture, map.xy).rgb, vec3(1), map.z);
#endif
#ifdef THINNED
    if (sifted(_Thinned)) discard;
    pixel.rgb = mix(pixel.rgb, sqrt(haze.rgb), .7 * _Thinned);   // pale as far air, or it would flicker before the eye
#elif !defined(RL_NO_DITHER)
    // What is higher than the eye hides nobody: an arch stays whole over whoever passes under it. But stones around the eye itself hide
    // everything.
    vec3 off = stands - eye.xyz;
    // A stake right beside him hides him too, while what lies at his feet doesn't.
    float until = stands.y > _RLViewTarget.y - .8 ? .99 : .93;
    pixel.rgb = thinned(stands, pixel.rgb, _RLViewTarget.w, until, max(ramp(.12, -.1, off.y), ramp(1.3, .9, length(off))));
#endif
}
#endif
