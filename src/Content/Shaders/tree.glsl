#pragma name Valley/Tree
#pragma faces both
#pragma keywords RL_NO_DITHER
#define SWAYS
#define SHEDS
#define SHAKES
#include plant.glsl
