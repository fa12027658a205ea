#pragma name Valley/Tree
#pragma when LAMPLIT _LocalLightEnabled
#pragma faces both
#pragma keywords RL_NO_DITHER
#define SWAYS
#define LEAFY
#define SHEDS
#define SHAKES
#include plant.glsl
