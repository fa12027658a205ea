using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Places;

/// <summary>The light and the air of a place.</summary>
public static class Weather
{
    public static void Apply(Theme theme, Light sun)
    {
        (sun.IsSun, sun.Colour, sun.Intensity) = (true, Shade(theme.Sun.Colour), theme.Sun.Strength);
        sun.Transform.Rotation = Turns.Look(-theme.Sun.Way);
        (RenderSettings.AmbientSky, RenderSettings.AmbientSide, RenderSettings.AmbientGround) =
            (Shade(theme.Ambient.Sky), Shade(theme.Ambient.Side), Shade(theme.Ambient.Earth));
        (RenderSettings.FogColour, RenderSettings.FogDensity, RenderSettings.FogThinning) =
            (Shade(theme.Air.Haze), theme.Air.Density, .006f);
        (RenderSettings.SkyColour, RenderSettings.SunGlow, RenderSettings.MistDensity) =
            (Shade(theme.Air.Zenith), theme.Glow, theme.Air.Mist);
    }

    private static Colour Shade(Vector3 colour) => new(colour.X, colour.Y, colour.Z);
}
