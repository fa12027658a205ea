#pragma name Valley/Ridge
#pragma faces both
// Land that falls away around the arena, and far ridges: rock with moss below and snow above.
#include world.glsl
uniform vec4 _Color = vec4(.4, .38, .35, 1);
uniform float _SnowHeight = 100000;
uniform float _SnowJag = 0;
uniform float _FogScale = 1;
uniform float _MossAmount = 0;
uniform float _LitCap = 1;            // the most sunlight it takes, so that it never outshines the arena
uniform vec4 _RoguelikeMossColor = vec4(.4, .44, .2, 1);
uniform vec4 _RoguelikeGrassColor = vec4(.36, .47, .2, 1);
#ifdef VERTEX
out vec3 colour;
void main() {
    vec3 at = inWorld(place), normal = turned(facing.xyz);
    Light here = outdoors(at, normal, 0.);
    vec3 grown = mix(_RoguelikeMossColor.rgb, _RoguelikeGrassColor.rgb, .5) * .8;
    vec3 tint = mix(_Color.rgb, grown, _MossAmount * smoothstep(.45, .8, normal.y));
    float jag = sin(at.x * .19) * sin(at.z * .23) * _SnowJag;
    tint = weathered(mix(tint, SNOW, smoothstep(_SnowHeight - 4., _SnowHeight + 4., at.y + jag)), normal.y, 0.);
    vec3 sun = min(here.sun, here.rest + _LitCap * 2.5);
    colour = film(light(tint) * (sun + here.rest) + here.air);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 colour;
void main() { pixel = vec4(colour, 1); }
#endif
