using Content.Places;

namespace Battlefield.Campaign.Mountains;

/// <summary>The light over the campaign's land: an hour before dusk, from the left and from behind the camera.</summary>
public static class CampaignLight
{
    private static readonly Vector3 SunRotation = new(30, 62, 0);

    private static readonly ArenaTheme Theme = new()
    {
        Name = "campaign", SunColor = new(1, .77f, .5f), SunIntensity = 1.35f, SunEuler = SunRotation,
        AmbientSky = new(.44f, .55f, .78f), AmbientEquator = new(.4f, .43f, .5f), AmbientGround = new(.2f, .18f, .17f),
        FogColor = new(.93f, .8f, .66f), FogDensity = .0024f, SkyTint = new(.5f, .64f, .86f), CloudCover = .5f,
        Season = new() { Glow = .8f },
    };

    /// <summary>Direction towards the sun, for which all shadows of the land are baked.</summary>
    public static Vector3 ToSun { get; } = Vector3.Transform(-Vector3.UnitZ, Rotations.Euler(SunRotation));

    public static void Apply()
    {
        var sun = new SceneObject("Sun").Add<Light>();
        sun.IsSun = true;
        Weather.Mix(Theme, Theme, 1, sun);
        (sun.ShadowStrength, RenderSettings.FogThinning, RenderSettings.Sky) = (0, .012f, Weather.Sky(Theme));
    }
}
