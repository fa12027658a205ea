#pragma name Zododiza/LowPolyFoliage
#pragma faces both
#pragma keywords RL_NO_DITHER
#define SHEDS
#include plant.glsl
