#pragma name Roguelike/MossyRock
#pragma when LAMPLIT _LocalLightEnabled
#pragma keywords RL_NO_DITHER
uniform vec4 _RoguelikeMossColor = vec4(.4, .44, .2, 1);
#define MOSS
#define BURNS 0.
#include world.glsl
#include surface.glsl
