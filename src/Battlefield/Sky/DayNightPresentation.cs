using Battlefield.Land.Places;
using Content.Lights;
using Content.Places;
using static Engine.Numerics.Colour;

namespace Battlefield.Sky;

/// <summary>
/// Lights a battle by the time of day. By day each land has its own light, which only turns with the hour; at night the same moon
/// shines on all lands. Before a match begins, the time stands still.
/// </summary>
[Order(-50)]
public sealed class DayNightPresentation : Component
{
    /// <summary>
    /// Degrees by which the sun is rolled about its own ray. Leaning about its x axis then leads from a low sun at the side to a high
    /// moon behind the land, which leaves roads and hollows open and draws a rim along everything.
    /// </summary>
    private const float Roll = -132;

    /// <summary>Strength of the shadows of sun and moon.</summary>
    private const float SunShade = .84f, MoonShade = .86f;

    /// <summary>Factors on the night's light from above, from the side and from below.</summary>
    private static readonly Vector3 NightAmbientFactors = new(1.4f, .86f, .45f);

    private static readonly Colour Amber = new(1, .53f, .27f), Rose = new(1, .66f, .5f), Violet = new(.3f, .27f, .47f),
        Pink = new(.45f, .29f, .42f), Afterglow = new(.3f, .33f, .6f), EveningAir = new(1, .58f, .36f),
        MorningAir = new(.86f, .7f, .64f), NightAir = new(.085f, .125f, .235f);

    private static readonly PropertyId NightId = "_StorybookNight";

    /// <summary>The keyword for surfaces that never turn see-through. Here nothing stands in front of a hero.</summary>
    private const string Solid = "RL_NO_DITHER";

    private Quaternion restRotation;
    private float? fixedPhase;
    private float shownPhase = float.NaN;
    private DayNightPalette.Sample hour;
    private Twilight twilight;

    internal Country Country { get; set; } = null!;

    internal Light Sun { get; set; } = null!;

    /// <summary>Share of the cycle of day and night that has passed, from 0 to below 1; dusk comes at .5.</summary>
    public float Phase => fixedPhase ?? (float)(SceneTimeOfDay.Of(this)?.NormalizedPhase ?? 0);

    private ArenaTheme Theme => Country.Theme;

    private float Day => 1 - hour.Night;

    /// <summary>Stops the light at a phase of the cycle, whatever a match does.</summary>
    public void SetPhase(float phase) => fixedPhase = phase - MathF.Floor(phase);

    protected override void OnStart()
    {
        restRotation = Rotations.Euler(Theme.SunEuler) * Rotations.Euler(0, 0, Roll) * Rotations.Euler(-DayNightPalette.Lean, 0, 0);
        Theme.PushShaderGlobals();
        ShaderGlobals.SetKeyword(Solid, true);
        Weather.Mix(Theme, Theme, 1, null);
        RenderSettings.MistDensity = 0;   // the mist of a battle has its own meshes in the hollows
        RenderSettings.Sky = Weather.Sky(Theme);
        Apply();
    }

    protected override void OnUpdate()
    {
        if (Phase != shownPhase) Apply();
    }

    /// <summary>Resets what other scenes don't use, and so wouldn't reset.</summary>
    protected override void OnDisable()
    {
        RenderSettings.DarkDesaturation = LocalLightField.Night = 0;
        ShaderGlobals.Set(NightId, 0f);
        ShaderGlobals.SetKeyword(Solid, false);
    }

    private void Apply()
    {
        (shownPhase, hour, twilight) = (Phase, DayNightPalette.Evaluate(Phase), Twilight.At(Phase));
        ApplySunlight();
        ApplyAmbientLight();
        ApplyAirColours();
        ShaderGlobals.Set(NightId, hour.Night);
        if (Camera.Main.OrNull() is { } camera) camera.Background = hour.Background;
        LocalLightField.Night = hour.Night;
    }

    /// <summary>Sets the light that serves as sun and as moon.</summary>
    private void ApplySunlight()
    {
        var colour = AdaptToLand(hour.Key, Theme.SunColor, DayNightPalette.DayKey);
        Sun.Colour = Mix(Mix(colour, Amber, .85f * twilight.Gold * MathF.Sqrt(Day)), Rose, .5f * twilight.Rose * Day);
        Sun.Intensity = hour.Intensity * float.Lerp(1, Theme.SunIntensity / DayNightPalette.DayIntensity, Day)
            * (1 + .55f * twilight.Gold * MathF.Sqrt(Day));
        Sun.Transform.Rotation = restRotation * Rotations.Euler(hour.Swing, 0, 0);

        // Shadows fade at dusk and come back from where the moon stands, so they needn't be drawn anew on the way.
        var isDay = hour.Night < .5f;
        Sun.ShadowRotation = restRotation * Rotations.Euler(isDay ? DayNightPalette.Lean : -DayNightPalette.Lean, 0, 0);
        Sun.ShadowStrength = MathF.Max(.02f, (isDay ? SunShade : MoonShade) * MathF.Sqrt(MathF.Abs(1 - 2 * hour.Night)));
    }

    /// <summary>Sets the light of the sky. The lower the sun, the bluer the shadows; then everything is pink for a moment.</summary>
    private void ApplyAmbientLight()
    {
        var (violetShare, pinkShare) = (.62f * twilight.Gold * Day, 3 * hour.Night * Day);
        RenderSettings.AmbientSky = From(Theme.AmbientSky, NightAmbientFactors.X);
        RenderSettings.AmbientSide = From(Theme.AmbientEquator, NightAmbientFactors.Y);
        RenderSettings.AmbientGround = From(Theme.AmbientGround, NightAmbientFactors.Z);
        RenderSettings.DarkDesaturation = hour.Night * (.84f - .3f * twilight.Afterglow);

        Colour From(Colour landColour, float nightFactor)
        {
            var night = Mix(hour.Ambient, Afterglow, .4f * twilight.Afterglow) * nightFactor;
            var between = Mix(AdaptToLand(hour.Ambient, landColour, DayNightPalette.DayAmbient), night, hour.Night);
            return Mix(Mix(between, Violet * nightFactor, violetShare), Pink * nightFactor, pinkShare);
        }
    }

    /// <summary>Sets the colours of the air, the sky and the clouds.</summary>
    private void ApplyAirColours()
    {
        var (night, glow) = (hour.Night, twilight.Afterglow * hour.Night);
        var air = Mix(Mix(Theme.FogColor, EveningAir, .55f * twilight.Gold), MorningAir, .6f * twilight.Rose);
        RenderSettings.FogColour = Mix(Mix(air, NightAir, night), Afterglow, .5f * glow);
        RenderSettings.SkyColour = Mix(Mix(Theme.SkyTint, NightAir, night), Afterglow, .35f * glow);
        RenderSettings.FogDensity = Theme.FogDensity * (1 + .6f * twilight.Mist) * float.Lerp(1, .6f, night);
        AlpineCloudPresentation.Paint(RenderSettings.FogColour, RenderSettings.SkyColour, night);
        HollowMist.Thickness = twilight.Mist;

        var dome = RenderSettings.Sky!;
        dome.Set("_SunDir", new Vector4(-Sun.Transform.Forward, 0));
        dome.Set("_SunTint", Sun.Colour);
        dome.Set("_LowerColor", RenderSettings.FogColour * .97f);
        dome.Set("_HorizonColor", RenderSettings.FogColour * float.Lerp(1, 1.7f, night));
        dome.Set("_UpperColor", RenderSettings.SkyColour * float.Lerp(1, 1.3f, night));
        dome.Set("_ZenithColor", RenderSettings.SkyColour * .75f);
    }

    /// <summary>Returns a colour of the hour, adapted by day to the land's own light.</summary>
    private Colour AdaptToLand(Colour colour, Colour landColour, Colour usualColour) => new(
        colour.R * float.Lerp(1, landColour.R / usualColour.R, Day), colour.G * float.Lerp(1, landColour.G / usualColour.G, Day),
        colour.B * float.Lerp(1, landColour.B / usualColour.B, Day));
}
