#pragma name Valley/Foliage
#pragma when LAMPLIT _LocalLightEnabled
#pragma faces both
#pragma when TRODDEN _RLTrodden
#pragma keywords RL_NO_DITHER RL_FEW_PUSHERS
#define SWAYS
#define LEAFY
#define GIVES_WAY
#include plant.glsl
