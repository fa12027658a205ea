#pragma name Valley/Masonry
#pragma when LAMPLIT _LocalLightEnabled
#pragma keywords TEXTURED RL_NO_DITHER
#define BURNS 0.
#include world.glsl
#include surface.glsl
