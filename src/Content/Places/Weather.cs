using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Places;

/// <summary>Applies the light, air and season of a theme to the world.</summary>
public static class Weather
{
    private static readonly Dictionary<string, Material> Skies = [];
    private static readonly PropertyId SeasonId = "_RLSeason";

    /// <summary>The theme whose weather is on now, or on its way.</summary>
    public static ArenaTheme Now { get; private set; } = ArenaTheme.Get("moor");

    /// <summary>Sets sun, ambient light, fog and season to a mixture of two themes.</summary>
    public static void Mix(ArenaTheme from, ArenaTheme to, float share, Light? sun)
    {
        share = Math.Clamp(share, 0, 1);
        Now = to;
        if (sun != null)
        {
            sun.Colour = Colour.Mix(from.SunColor, to.SunColor, share);
            sun.Intensity = float.Lerp(from.SunIntensity, to.SunIntensity, share);
            sun.Transform.Rotation = Quaternion.Slerp(Rotations.Euler(from.SunEuler), Rotations.Euler(to.SunEuler), share);
            // The weaker the sun, the paler its shadows.
            sun.ShadowStrength = Math.Clamp(sun.Intensity * .62f, .48f, .85f);
        }
        RenderSettings.AmbientSky = Colour.Mix(from.AmbientSky, to.AmbientSky, share);
        RenderSettings.AmbientSide = Colour.Mix(from.AmbientEquator, to.AmbientEquator, share);
        RenderSettings.AmbientGround = Colour.Mix(from.AmbientGround, to.AmbientGround, share);
        RenderSettings.FogColour = Colour.Mix(from.FogColor, to.FogColor, share);
        RenderSettings.FogDensity = float.Lerp(from.FogDensity, to.FogDensity, share);
        RenderSettings.FogThinning = .006f;
        RenderSettings.SkyColour = Colour.Mix(from.SkyTint, to.SkyTint, share);
        RenderSettings.Tone = Vector4.Lerp(from.Tone, to.Tone, share);

        var (old, next) = (from.Season, to.Season);
        RenderSettings.SunGlow = float.Lerp(old.Glow, next.Glow, share);
        RenderSettings.MistDensity = float.Lerp(old.Mist, next.Mist, share);
        ShaderGlobals.Set(
            SeasonId, Vector4.Lerp(new(old.Snow, old.Burnt, old.Wet, old.Leaves), new(next.Snow, next.Burnt, next.Wet, next.Leaves), share));
    }

    /// <summary>Returns the sky of a theme, which is made once.</summary>
    public static Material Sky(ArenaTheme theme)
    {
        if (Skies.TryGetValue(theme.Name, out var sky)) return sky;
        Skies[theme.Name] = sky = new(SharedMaterials.Sky);
        sky.Set("_LowerColor", (Vector4)theme.FogColor * .97f);
        sky.Set("_HorizonColor", theme.FogColor);
        sky.Set("_UpperColor", theme.SkyTint);
        sky.Set("_ZenithColor", (Vector4)theme.SkyTint * .75f);
        sky.Set("_CloudCover", theme.CloudCover);
        sky.Set("_SunTint", theme.SunColor);
        sky.Set("_SunDir", new Vector4(Vector3.Transform(-Vector3.UnitZ, Rotations.Euler(theme.SunEuler)), 0));
        sky.Set("_Exposure", theme.SkyExposure);
        return sky;
    }
}
