#pragma name Valley/Timber
#pragma when LAMPLIT _LocalLightEnabled
#pragma keywords TEXTURED RL_NO_DITHER
#define BURNS 1.
#include world.glsl
#include surface.glsl
