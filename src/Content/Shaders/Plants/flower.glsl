#pragma name Valley/Flower
#pragma when LAMPLIT _LocalLightEnabled
#pragma faces both
#pragma when TRODDEN _RLTrodden
#pragma keywords RL_NO_DITHER RL_FEW_PUSHERS
#define SWAYS
#define GIVES_WAY
#include plant.glsl
