#pragma name Zododiza/LowPolyFoliage
#pragma when LAMPLIT _LocalLightEnabled
#pragma faces both
#pragma keywords RL_NO_DITHER
#define SWAYS
#define LEAFY
#define SHEDS
#include plant.glsl
