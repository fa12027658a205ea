#pragma name Zododiza/LowPolyFoliage
#pragma faces both
#pragma keywords RL_NO_DITHER
#define SWAYS
#define SHEDS
#include plant.glsl
