#pragma name Valley/Tree
#pragma when LAMPLIT _LocalLightEnabled
#pragma faces both
#pragma when THINNED _Thinned
#pragma keywords RL_NO_DITHER
#define SWAYS
#define LEAFY
#define SHEDS
#define SHAKES
uniform float _Thinned = 0;   // how much of it is left out while it hides the hero
uniform vec4 _Standing = vec4(0);   // how much of its trunk and of its crown stays until he has passed it
#include plant.glsl
