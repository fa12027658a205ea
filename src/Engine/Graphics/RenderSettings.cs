using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>The light and air of the world, and what is laid over its picture.</summary>
public static class RenderSettings
{
    /// <summary>How high the ground lies on which most shadows fall.</summary>
    public static float GroundHeight { get; set; }

    /// <summary>Light that comes from everywhere: from above, from the sides, from below.</summary>
    public static Colour AmbientSky { get; set; } = new(.42f, .5f, .66f);

    public static Colour AmbientSide { get; set; } = new(.4f, .4f, .42f);

    public static Colour AmbientGround { get; set; } = new(.17f, .15f, .12f);

    public static Colour FogColour { get; set; } = new(.84f, .7f, .54f);

    /// <summary>A metre leaves exp(-density) of what is behind it.</summary>
    public static float FogDensity { get; set; }

    /// <summary>Straight above. The far air is a mixture of this and the fog, amber only towards the sun.</summary>
    public static Colour SkyColour { get; set; } = new(.52f, .62f, .8f);

    /// <summary>How much of its density the fog loses with every metre of height: peaks then stand clear of it.</summary>
    public static float FogThinning { get; set; }

    /// <summary>How strongly the air glows around the sun.</summary>
    public static float SunGlow { get; set; }

    /// <summary>Mist on the ground: its density there, and the height at which a third of it is left.</summary>
    public static float MistDensity { get; set; }

    public static float MistHeight { get; set; } = 1.4f;

    /// <summary>Drawn where nothing stands.</summary>
    public static Material? Sky { get; set; }

    /// <summary>How far eyes lose colours where it is dark, 0 to 1: what is dim turns grey and blue, what is lit stays warm.</summary>
    public static float DimSight { get; set; }

    /// <summary>How bright the picture is developed.</summary>
    public static float Exposure { get; set; } = 1;

    /// <summary>
    /// How the picture is developed, 0 being plain: how deep it is, how cold its shadows, how warm its lights, how colourless all
    /// of it.
    /// </summary>
    public static Vector4 Development { get; set; }

    /// <summary>How far glowing things shine beyond their edges.</summary>
    public static float Bloom { get; set; } = 1;

    /// <summary>How much darker the corners are.</summary>
    public static float Vignette { get; set; } = .25f;

    /// <summary>
    /// What becomes of each colour: a row of squares, one for each step of blue, with red to the right and green upwards.
    /// </summary>
    public static Texture? Grading { get; set; }

    public static RenderQuality Quality { get; set; } = RenderQuality.Levels[0];

    /// <summary>Whether graphics hardware is missing: whoever chooses a quality then takes its sparing form.</summary>
    public static bool IsSparing { get; set; }
}
