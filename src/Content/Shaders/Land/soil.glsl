// The colours of the ground and where they lie, for the floor itself and for all that grows from it.
uniform sampler2D _RLGroundMask;   // red: damp to dry, green: worn paths, blue: ruts and bare patches
uniform mat4 _RLDiscUV;            // from the world to the disc, which lies in the mask's inner half
uniform vec4 _RoguelikeDirtColor = vec4(.47, .37, .26, 1);
uniform vec4 _RoguelikeDryColor = vec4(.6, .53, .31, 1);
uniform vec4 _RoguelikeMossColor = vec4(.4, .44, .2, 1);
uniform vec4 _RoguelikeGrassColor = vec4(.36, .47, .2, 1);

vec2 onMask(vec3 at) { return (_RLDiscUV * vec4(at, 1)).xy * .5 + .25; }

vec3 turf(vec3 grass, float dry) {
    vec3 colour = mix(_RoguelikeMossColor.rgb * .84, grass, ramp(.08, .42, dry));
    return mix(colour, _RoguelikeDryColor.rgb, ramp(.45, .85, dry));
}
