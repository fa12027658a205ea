// What every shader knows: the corners it gets, the camera, the light and the air.
// Corners do the thinking; pixels only add shadow and film.
#ifdef VERTEX
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 facing;   // the normal; w is free for the shader, -1 to 1
layout(location = 2) in vec4 paint;    // a colour as the screen shows it; more than 1 glows
layout(location = 3) in vec4 uv0;
layout(location = 4) in vec4 uv1;
layout(location = 5) in vec4 uv2;
#ifdef INSTANCED
layout(location = 8) in mat4 placement;
#else
uniform mat4 placement;
#endif
#else
out vec4 pixel;                        // alpha below 1 on a solid thing with the keyword _EMISSION makes it glow
#endif

layout(std140) uniform Scene {
    mat4 toScreen, fromScreen;
    mat4 toSun;            // from the world to the nearest shadow map, 0 to 1
    vec4 cascades[4];      // from there to each map: how far shifted across and up, how many times as wide
    vec4 shadeEnd;         // the middle of all shadows in the nearest map, and 1 / how far they reach there
    vec4 eye;              // place, game seconds as Clock.InShaders counts them
    vec4 ahead;            // where it looks, free
    vec4 up;               // direction, exposure
    vec4 sunWay;           // direction to the sun, how strongly the air glows about it
    vec4 sunLight;         // light, how dark its shadows are
    vec4 skyLight, sideLight, earthLight;
    vec4 haze;             // light of the far air, density a metre
    vec4 zenith;           // light from straight above, how much the haze thins with a metre of height
    vec4 mist;             // density on the ground, 1 / height, free, how colourless the dark is
    vec4 picture;          // width and height in pixels, and 1 / both
    vec4 development;      // how deep the picture is, how cold its shadows, how warm its lights, how colourless all of it
    vec4 lamps[16];        // in pairs: place and 1 / (reach * reach), light; zeros where there is none
};

#if CASCADES > 0
uniform sampler2DArrayShadow shade;
#endif

// Seconds since a point in game time, which may lie before the clock of shaders began anew.
float since(float time) { return eye.w - time + (eye.w < time ? 20000. : 0.); }

// Colours are picked by eye, but light adds up only when the screen's curve is taken out of them.
vec3 light(vec3 colour) { return colour * colour; }

// The same as smoothstep between two fixed values, without its division in every pixel. It may also fall from a higher value to a
// lower one, of which smoothstep promises nothing.
float ramp(float low, float high, float at) {
    at = clamp((at - low) * (1. / (high - low)), 0., 1.);
    return at * at * (3. - 2. * at);
}

// Each place has a development of its own: deep shadows that lean towards blue, lights that lean towards amber, and grass that is
// olive rather than green.
vec3 developed(vec3 seen) {
    float bright = dot(seen, vec3(.3, .59, .11)), dark = 1. - bright, turf = max(seen.g - max(seen.r, seen.b), 0.);
    seen = mix(seen, vec3(bright), development.w) + turf * development.x * vec3(1.9, -.85, -.2);
    seen += development.x * seen * (seen * (3. - 2. * seen) - 1.);
    seen += dark * dark * development.y * vec3(-.5, -.05, .7) + bright * bright * development.z * vec3(.8, .25, -.9);
    return max(seen, 0.);
}

// A film's answer to light: deep but never black shadows, highlights that roll off before white.
vec3 film(vec3 seen) {
    seen *= up.w;
    // By day nobody loses colours. What a software renderer may leave out stands in a loop, for it takes both ways of a branch.
    for (int dim = int(mist.w > 0.); dim > 0; dim--) {
        float bright = dot(seen, vec3(.25, .6, .15));
        seen = mix(seen, vec3(.5, 1.05, 2.7) * bright, mist.w * clamp(1. - bright * 5., 0., 1.));
    }
    return developed(sqrt(seen * (2.5 * seen + .06) / (seen * (2.45 * seen + .62) + .14)));
}

// The far air: cold away from the sun, amber before it. The sky ends in it, so land and sky meet without a seam.
vec3 farAir(vec3 way) {
    float sunward = dot(way, sunWay.xyz) * .5 + .5;
    float warm = sunward * sunward, core = warm * warm;
    warm = core;
    core *= core;
    core *= core;
    core *= core;
    return mix(mix(haze.rgb, zenith.rgb, .6) * .8, haze.rgb, warm) + sunLight.rgb * (sunWay.w * (.12 * warm * warm + .25 * core));
}

// So many metres from the eye the air is clear: that is where people fight.
const float NEAR_AIR = 9.;

#ifdef VERTEX
vec3 inWorld(vec3 at) { return (placement * vec4(at, 1)).xyz; }

// For placements that don't stretch one way more than another.
vec3 turned(vec3 way) {
    vec3 moved = mat3(placement) * way;
    return moved * inversesqrt(max(dot(moved, moved), 1e-12));
}

// The bodies of a crowd are posed by a film: a row for each moment, a column for each corner. What a placement doesn't need says
// which rows lie on either side of now. With the keyword SMOOTH poses slide from one to the next. Drawn alone, a body just stands.
struct Posed { vec3 place, normal; };
#ifdef INSTANCED
uniform usampler2D _Film;
Posed posedAt(int row) {
    uvec2 corner = texelFetch(_Film, ivec2(gl_VertexID, row), 0).xy;
    vec2 fold = vec2(corner.y >> 16 & 255u, corner.y >> 24) / 127. - 1.;
    vec3 normal = vec3(fold, 1. - abs(fold.x) - abs(fold.y));
    float under = max(-normal.z, 0.);
    normal.xy -= vec2(normal.x < 0. ? -under : under, normal.y < 0. ? -under : under);
    return Posed(vec3(corner.x & 65535u, corner.x >> 16, corner.y & 65535u) * (8. / 32767.5) - 8., normal);
}
Posed filmed() {
    float row = floor(placement[0].w);
    Posed now = posedAt(int(row));
#ifdef SMOOTH
    Posed next = posedAt(int(placement[1].w));
    now = Posed(mix(now.place, next.place, placement[0].w - row), mix(now.normal, next.normal, placement[0].w - row));
#endif
    return now;
}
#else
Posed filmed() { return Posed(place, facing.xyz); }
#endif
#endif

#ifdef VERTEX
// The corners of a grid over the whole picture, for skies: what changes slowly need not be worked out in every pixel.
vec2 skyCorner() {
    const ivec2 cells = ivec2(32, 18);
    int cell = gl_VertexID / 6, corner = gl_VertexID % 6;
    ivec2 side = corner < 3 ? ivec2(corner == 2, corner == 1) : ivec2(corner != 3, corner != 5);
    return vec2(ivec2(cell % cells.x, cell / cells.x) + side) / vec2(cells) * 2. - 1.;
}
#endif

// Where the sun sees a place: across and up in the nearest shadow map, and how far away.
vec3 seenBySun(vec3 at) { return (toSun * vec4(at, 1)).xyz; }

float sunReaches(vec3 spot) {
#if CASCADES > 0
    vec4 at = vec4(spot.xy, 0, spot.z);
#if CASCADES > 1
    for (int i = 1; i < CASCADES; i++) {
        vec2 off = abs(at.xy - .5);
        if (max(off.x, off.y) > .495) at.xyz = vec3(spot.xy * cascades[i].z + cascades[i].xy, i);
    }
#endif
#ifdef SOFT_SHADOWS
    // Farther maps are coarser, and so is a small one that is alone: an edge as many of their points wide would wash out the shadows of
    // stakes, branches and legs.
    bool coarse = at.z > 0. || CASCADES == 1 && SHADOW_SIZE < 2048.;
    vec4 aside = vec4(1.3, .5, 0, 0) * ((coarse ? .5 : 1.) / SHADOW_SIZE), along = vec4(-aside.y, aside.x, 0, 0);
    float reaches = .25 * (texture(shade, at + aside) + texture(shade, at - aside) + texture(shade, at + along) + texture(shade, at - along));
#else
    float reaches = texture(shade, at);
#endif
    vec2 away = (spot.xy - shadeEnd.xy) * shadeEnd.z;
    return mix(reaches, 1., 1. - sunLight.w * clamp(5. - 5. * dot(away, away), 0., 1.));
#else
    return 1.;
#endif
}

#ifdef GAME_VEIL
vec4 veil(vec3 at);          // light of what hangs between the eye and a place, and how much that hides
float sunThrough(vec3 at);   // how much of the sun the clouds let pass
#else
vec4 veil(vec3 at) { return vec4(0); }
float sunThrough(vec3 at) { return 1.; }
#endif

// Everything outdoors in one place: the sun, which may yet be shaded; the sky, the earth and the lamps, which always reach;
// and the haze and mist on the way to the eye. `through` is how much sun a thin leaf lets pass.
struct Light { vec3 sun, rest, air; };

Light outdoors(vec3 at, vec3 normal, float through, vec4 veiled) {
    vec3 ray = at - eye.xyz;
    float far = length(ray), height = dot(at, up.xyz);
    float beyond = max(far - NEAR_AIR, 0.);
    float thick = haze.w * beyond * exp(-max(height, 0.) * zenith.w);
#ifdef MISTY
    thick += mist.x * exp(-height * mist.y) * (1. - exp(-beyond * .05));
#endif
    float clear = exp(-thick);

    float rise = dot(normal, up.xyz);
    vec3 rest = mix(sideLight.rgb, rise > 0. ? skyLight.rgb : earthLight.rgb, abs(rise));
    // Always all, dark ones too: a loop that asks first, even one that never begins, costs a software renderer more than they do.
    for (int i = 0; i < 16; i += 2) {
        vec3 off = lamps[i].xyz - at;
        float square = dot(off, off), far = sqrt(square + .01), share = square * lamps[i].w, near = max(1. - share, 0.);
        rest += lamps[i + 1].rgb * (near * near * (.6 * far + .4 * dot(normal, off)) / (far * (1. + 25. * share)));
    }
    vec3 sun = sunLight.rgb * (smoothstep(-.08, .75, dot(normal, sunWay.xyz)) + through) * sunThrough(at);
    vec3 air = farAir(ray / max(far, .001)) * ((1. - clear) * (1. - veiled.a)) + veiled.rgb;
    clear *= 1. - veiled.a;
    return Light(sun * clear, rest * clear, air);
}

Light outdoors(vec3 at, vec3 normal, float through) { return outdoors(at, normal, through, veil(at)); }
