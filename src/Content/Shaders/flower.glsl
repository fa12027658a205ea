#pragma name Valley/Flower
#pragma faces both
#pragma keywords RL_NO_DITHER RL_FEW_PUSHERS
#define SWAYS
#include plant.glsl
