using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Places;

/// <summary>The light, air and ground of an arena, and the things that stand in it.</summary>
public sealed class ArenaTheme
{
    private static readonly PropertyId
        DirtId = "_RoguelikeDirtColor", DryId = "_RoguelikeDryColor", MossId = "_RoguelikeMossColor", GrassId = "_RoguelikeGrassColor";

    /// <summary>The themes that arena maps can name.</summary>
    public static readonly Dictionary<string, ArenaTheme> Presets = new[]
    {
        new ArenaTheme(),
        new()
        {
            Name = "bog", SunColor = new(1, .78f, .52f), SunIntensity = 1.2f, SunEuler = new(20, 115, 0),
            AmbientSky = new(.44f, .56f, .52f), AmbientEquator = new(.4f, .43f, .41f), AmbientGround = new(.15f, .16f, .14f),
            FogColor = new(.44f, .56f, .5f), FogDensity = .0085f, SkyTint = new(.5f, .62f, .6f), CloudCover = .75f,
            GroundTint = new(.29f, .41f, .22f), OuterTint = new(.28f, .34f, .22f),
            DirtColor = new(.38f, .34f, .26f), DryColor = new(.46f, .47f, .3f), MossColor = new(.31f, .37f, .22f),
            PropTint = new(.8f, .86f, .78f), ShowPools = true,
            Tone = new(.3f, .02f, .01f, .18f),
            Season = new() { Wet = 1, Leaves = .55f, Mist = .42f, Glow = .7f },
        },
        new()
        {
            Name = "frost", SunColor = new(.86f, .9f, .96f), SunIntensity = .35f, SunEuler = new(58, -120, 0),
            AmbientSky = new(.46f, .5f, .56f), AmbientEquator = new(.4f, .43f, .47f), AmbientGround = new(.26f, .28f, .3f),
            FogColor = new(.6f, .64f, .68f), FogDensity = .006f, SkyTint = new(.5f, .54f, .6f), CloudCover = .8f,
            GroundTint = new(.76f, .79f, .84f), OuterTint = new(.68f, .71f, .77f),
            DirtColor = new(.45f, .42f, .4f), DryColor = new(.86f, .88f, .92f), MossColor = new(.85f, .88f, .93f),
            PropTint = new(.86f, .89f, .95f),
            Tone = new(.22f, .05f, .015f, .05f),
            Season = new() { Snow = 1, Leaves = 0, Mist = .12f, Glow = .3f },
        },
        new()
        {
            Name = "ash", SunColor = new(1, .74f, .56f), SunIntensity = .95f, SunEuler = new(24, 155, 0),
            AmbientSky = new(.4f, .39f, .42f), AmbientEquator = new(.33f, .3f, .29f), AmbientGround = new(.14f, .12f, .11f),
            FogColor = new(.52f, .47f, .44f), FogDensity = .005f, SkyTint = new(.5f, .48f, .5f), CloudCover = .7f,
            GroundTint = new(.44f, .43f, .4f), OuterTint = new(.34f, .33f, .31f),
            DirtColor = new(.27f, .24f, .22f), DryColor = new(.5f, .47f, .42f), MossColor = new(.38f, .37f, .35f),
            PropTint = new(.62f, .6f, .58f),
            Tone = new(.32f, .015f, .045f, 0),
            Season = new() { Burnt = 1, Leaves = 0, Mist = .2f, Glow = 1.3f },
        },
        new()
        {
            Name = "glade", SunColor = new(1, .8f, .56f), SunEuler = new(36, 140, 0),
            AmbientSky = new(.4f, .5f, .6f), AmbientEquator = new(.34f, .34f, .32f), AmbientGround = new(.14f, .16f, .11f),
            FogColor = new(.72f, .7f, .55f), FogDensity = .004f, SkyTint = new(.42f, .54f, .7f),
            GroundTint = new(.33f, .41f, .24f), OuterTint = new(.34f, .36f, .22f),
            DryColor = new(.56f, .5f, .32f), MossColor = new(.36f, .4f, .22f),
            PropTint = new(.88f, .86f, .8f), ShowBraziers = false, ShowGrove = true,
            Tone = new(.2f, .035f, .045f, .06f),
            Season = new() { Mist = .16f, Glow = .8f },
        },
    }.ToDictionary(theme => theme.Name);

    public string Name { get; init; } = "moor";

    public Colour SunColor { get; init; } = new(1, .7f, .36f);

    public float SunIntensity { get; init; } = 1.45f;

    /// <summary>Direction of the sunlight: pitch, yaw and roll in degrees.</summary>
    public Vector3 SunEuler { get; init; } = new(17, 125, 0);

    public Colour AmbientSky { get; init; } = new(.395f, .47f, .62f);

    public Colour AmbientEquator { get; init; } = new(.4f, .4f, .42f);

    public Colour AmbientGround { get; init; } = new(.17f, .15f, .12f);

    public Colour FogColor { get; init; } = new(.84f, .7f, .54f);

    public float FogDensity { get; init; } = .0044f;

    public Colour SkyTint { get; init; } = new(.52f, .62f, .8f);

    public float CloudCover { get; init; } = .45f;

    public float SkyExposure { get; init; } = 1;

    public Colour GroundTint { get; init; } = new(.36f, .47f, .2f);

    public Colour OuterTint { get; init; } = new(.33f, .42f, .2f);

    public Colour DirtColor { get; init; } = new(.47f, .37f, .26f);

    public Colour DryColor { get; init; } = new(.6f, .53f, .31f);

    public Colour MossColor { get; init; } = new(.4f, .44f, .2f);

    /// <summary>Colour grading of the picture; see <see cref="RenderSettings.Tone"/>.</summary>
    public Vector4 Tone { get; init; } = new(.24f, .035f, .05f, .06f);

    /// <summary>The colour by which those of an arena's props are multiplied.</summary>
    public Colour PropTint { get; init; } = Colour.White;

    public bool ShowPalisade { get; init; } = true;

    public bool ShowBraziers { get; init; } = true;

    public bool ShowPools { get; init; }

    public bool ShowGrove { get; init; }

    /// <summary>The effect of the weather on all that stands here.</summary>
    public Season Season { get; init; } = new();

    /// <summary>Returns the theme of a name, whatever its capitals, or the moor.</summary>
    public static ArenaTheme Get(string? name) =>
        name is not null && Presets.TryGetValue(name.ToLowerInvariant(), out var theme) ? theme : Presets["moor"];

    /// <summary>Sets the colours of the ground, and of all that grows on it, for the shaders.</summary>
    public void PushShaderGlobals() => PushShaderGlobals(this, this, 1);

    /// <summary>Sets these colours to a mixture of two themes.</summary>
    public static void PushShaderGlobals(ArenaTheme from, ArenaTheme to, float share)
    {
        ShaderGlobals.Set(DirtId, Colour.Mix(from.DirtColor, to.DirtColor, share));
        ShaderGlobals.Set(DryId, Colour.Mix(from.DryColor, to.DryColor, share));
        ShaderGlobals.Set(MossId, Colour.Mix(from.MossColor, to.MossColor, share));
        ShaderGlobals.Set(GrassId, Colour.Mix(from.GroundTint, to.GroundTint, share));
    }
}
