#pragma name Varrow/Storybook Matte
#pragma faces both
#pragma keywords RL_NO_DITHER
#include plant.glsl
