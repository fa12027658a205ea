using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>The light and air of the world, and the effects that are laid over its picture.</summary>
public static class RenderSettings
{
    /// <summary>Height in metres of the ground on which most shadows fall.</summary>
    public static float GroundHeight { get; set; }

    /// <summary>Light that falls on all things from above, besides the sun's.</summary>
    public static Colour AmbientSky { get; set; } = new(.42f, .5f, .66f);

    /// <summary>Light that falls on all things from the sides.</summary>
    public static Colour AmbientSide { get; set; } = new(.4f, .4f, .42f);

    /// <summary>Light that falls on all things from below.</summary>
    public static Colour AmbientGround { get; set; } = new(.17f, .15f, .12f);

    public static Colour FogColour { get; set; } = new(.84f, .7f, .54f);

    /// <summary>Density of the fog: a metre of it leaves exp(-density) of what is behind.</summary>
    public static float FogDensity { get; set; }

    /// <summary>
    /// Colour of the air straight above. The far air is a mixture of this and the fog's colour, which shows only towards the sun.
    /// </summary>
    public static Colour SkyColour { get; set; } = new(.52f, .62f, .8f);

    /// <summary>The share of its density that the fog loses with every metre of height, so that peaks stand clear of it.</summary>
    public static float FogThinning { get; set; }

    /// <summary>Strength of the air's glow around the sun.</summary>
    public static float SunGlow { get; set; }

    /// <summary>Density of the mist on the ground.</summary>
    public static float MistDensity { get; set; }

    /// <summary>Height in metres at which a third of the mist's density is left.</summary>
    public static float MistHeight { get; set; } = 1.4f;

    /// <summary>The material that is drawn where nothing stands.</summary>
    public static Material? Sky { get; set; }

    /// <summary>Loss of colour in the dark, from 0 to 1: dim things turn grey and blue, lit ones stay warm.</summary>
    public static float DarkDesaturation { get; set; }

    /// <summary>Overall brightness of the picture.</summary>
    public static float Exposure { get; set; } = 1;

    /// <summary>
    /// Tone of the picture, all 0 being plain: how deep it is, how cold its shadows, how warm its lights, how colourless all of it.
    /// </summary>
    public static Vector4 Tone { get; set; }

    /// <summary>Strength of the light that glowing things shed beyond their edges.</summary>
    public static float Bloom { get; set; } = 1;

    /// <summary>Strength of the darkening towards the corners.</summary>
    public static float Vignette { get; set; } = .25f;

    /// <summary>
    /// The table that replaces each colour: a row of squares, one for each step of blue, with red to the right and green upwards.
    /// </summary>
    public static Texture? Grading { get; set; }

    public static RenderQuality Quality { get; set; } = RenderQuality.Levels[0];

    /// <summary>Whether graphics hardware is missing. Then use only the <see cref="RenderQuality.Reduced"/> form of a quality.</summary>
    public static bool IsSoftware { get; set; }
}
