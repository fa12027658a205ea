// What the surfaces of this world share: the season, and how they thin out between the eye and the hero.
uniform vec4 _RLSeason = vec4(0, 0, 0, 1);   // snow, soot, wetness, share of leaves that hang
uniform vec4 _RLViewTarget = vec4(0);        // the hero's heart, and how wide walls open before him; w 0: nobody is looked at

#ifdef LAMPLIT
// Village, tower and torch light, summed up on a map of the ground; alpha is how high the lamps hang, times their brightness.
uniform sampler2D _LocalLightField;
uniform vec4 _LocalLightRight, _LocalLightForward;

vec2 onField(vec3 at) { return vec2(dot(_LocalLightRight, vec4(at, 1)), dot(_LocalLightForward, vec4(at, 1))); }

// How much of it reaches a place so high; what looks up from above a lamp sees little of it. Eyes get used to bright yards, so
// there more light hardly shows.
vec3 lamplight(vec2 spot, float high, float rise) {
    vec4 near = textureLod(_LocalLightField, spot, 0.);
    float strength = dot(near.rgb, vec3(.2126, .7152, .0722)), over = max(high - near.a / (strength + .0001), 0.);
    return near.rgb * vec3(1.5, 1.2, .9) * (1. / ((1. + .9 * strength) * (1. + over * over * .025)) * (1. - .85 * min(over * .7, 1.) * max(rise, 0.)));
}

vec3 lamplight(vec3 at, float rise) { return lamplight(onField(at), at.y, rise); }
#endif

const vec3 SNOW = vec3(.87, .89, .93), CHAR = vec3(.13, .115, .11);

// Things that burn are charred; stone is only sooted; snow lies on whatever looks up.
vec3 weathered(vec3 colour, float rise, float burns) {
    vec3 soot = mix(vec3(.46, .425, .405) * (.4 + colour.r), CHAR * 1.2 + colour * .26, burns);
    colour = mix(colour, soot, _RLSeason.y * mix(.7, 1., burns));
    return mix(colour, SNOW, _RLSeason.x * smoothstep(.3, .72, rise));
}

#ifndef VERTEX
// Whether a pixel belongs to the share that is left out, in no square that repeats.
bool sifted(float away) { return away > 0. && fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(.06711056, .00583715)))) < away; }

#ifndef RL_NO_DITHER
// How far a place stands in the way of the look at the hero: 1 in the middle of the view that must stay free, 0 outside. Its shape
// is a man's, higher than wide. Loose things ask for a wider way than solid ones. What is farther than a share of the way stays.
float inTheWay(vec3 at, float wide, float until) {
    if (_RLViewTarget.w == 0.) return 0.;
    vec3 look = _RLViewTarget.xyz - eye.xyz, off = at - eye.xyz;
    float along = dot(off, look) / dot(look, look);
    if (along < 0. || along > until) return 0.;   // nor does anything behind the eye, should another look that way
    off -= look * along;
    off.y *= .73;
    float reach = mix(1.9, 1.1, clamp(along, 0., 1.)) * wide;
    return clamp((reach - length(off)) * 6.6, 0., 1.);
}

// Leaves out what hides the hero of land, walls and thickets, so that one sees through without any sorting. Only in a narrow band
// do pixels thin out; what is left of them is tinted like far air, so that one sees where something is cut.
vec3 thinned(vec3 at, vec3 colour, float wide, float until, float most) {
    float way = inTheWay(at, wide, until) * most;
    if (sifted(way)) discard;
    return mix(colour, sqrt(haze.rgb), .6 * min(way * 2., 1.));
}
#endif
#endif
