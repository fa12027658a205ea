namespace Roguelike.Maps;

/// <summary>
/// The mist that hides an arena while it is being built, and lifts when the party is there. It runs on real time, so that it also gathers
/// and lifts while the game stands still.
/// </summary>
public static class ArenaVeil
{
    /// <summary>Number of places that can lie in mist at once, one beyond each of two gates.</summary>
    private const int Slots = 2;

    private const float GatherSeconds = 1.2f;

    /// <summary>Factors of the mist's thickness, and of the sun's light in it.</summary>
    private const float Density = 2, SunGlow = .3f;

    /// <summary>Metres by which the mist reaches beyond the place that it covers.</summary>
    private const float Shell = 4.5f;

    /// <summary>Metres of the height of the mist's top, and of the depth over which it thins out there.</summary>
    private const float BankTop = 14, BankSoft = 7;

    /// <summary>
    /// Metres that a player sees into the mist. On an upright phone, whose camera stands further back, he sees as far as his hero.
    /// </summary>
    private const float Sight = 6.5f;

    private static readonly PropertyId
        SpheresId = "_RLVeilSpheres", VeilId = "_RLVeil", BankId = "_RLVeilBank", SunId = "_RLVeilSun", ColourId = "_RLVeilColor",
        SunColourId = "_RLVeilSunColor", SkyColourId = "_RLVeilSkyColor", UpperSkyId = "_UpperColor", SkyExposureId = "_Exposure";

    private static readonly Vector4[] Spheres = new Vector4[Slots];
    private static readonly bool IsOff = DeveloperSettings.Veil.Is("off");
    private static float clearSeconds = 1;
    private static double gatherFrom = -1, clearFrom = -1;

    /// <summary>Whether the mist has gathered and hides everything that it covers.</summary>
    public static bool Whole => gatherFrom >= 0 && clearFrom < 0 && Clock.RealNow - gatherFrom >= GatherSeconds;

    /// <summary>Whether no mist hides the arena any more.</summary>
    public static bool Lifted => IsOff || gatherFrom < 0 || clearFrom >= 0 && Clock.RealNow - clearFrom >= clearSeconds;

    /// <summary>Covers a place with mist, which begins to gather unless it already does.</summary>
    public static void Cover(int slot, Vector3 centre, float radius)
    {
        if (slot is < 0 or >= Slots) return;
        Spheres[slot] = new(centre, radius);
        if (gatherFrom >= 0 && clearFrom < 0) return;
        (gatherFrom, clearFrom) = (Clock.RealNow, -1);
    }

    public static void Clear(float seconds)
    {
        if (gatherFrom < 0 || clearFrom >= 0) return;
        (clearFrom, clearSeconds) = (Clock.RealNow, MathF.Max(seconds, .1f));
    }

    /// <summary>Removes the mist at once.</summary>
    public static void Off()
    {
        gatherFrom = clearFrom = -1;
        Array.Clear(Spheres);
        ShaderGlobals.Set(SpheresId, Spheres);
        ShaderGlobals.Set(VeilId, Vector4.Zero);
    }

    /// <summary>Called every frame. Passes the state of the mist to the shaders.</summary>
    public static void Tick()
    {
        if (gatherFrom < 0 || IsOff) return;
        var cleared = (float)(Clock.RealNow - clearFrom) / clearSeconds;
        if (clearFrom >= 0 && cleared >= 1)
        {
            Off();
            return;
        }
        var clearance = clearFrom >= 0 ? Smooth.Ease(cleared) : 1 - Smooth.Ease((float)(Clock.RealNow - gatherFrom) / GatherSeconds);
        Colour fog = RenderSettings.FogColour, sky = RenderSettings.AmbientSky;
        // The mist has the colour of the fog and some of the sky's, which is first made as bright as the fog.
        var skyWeight = .3f * Luminance(fog) / MathF.Max(Luminance(sky), .05f);
        ShaderGlobals.Set(ColourId, new Vector4(Mist(fog.R, sky.R), Mist(fog.G, sky.G), Mist(fog.B, sky.B), 1));
        var sun = Light.Sun;
        ShaderGlobals.Set(SunColourId, sun != null ? (Vector4)sun.Colour * (MathF.Min(sun.Intensity, 1.3f) * .6f) : Vector4.UnitW);
        if (RenderSettings.Sky is { } dome) ShaderGlobals.Set(SkyColourId, dome.Vector(UpperSkyId) * MathF.Sqrt(dome.Float(SkyExposureId)));
        ShaderGlobals.Set(SunId, new Vector4(sun != null ? -sun.Transform.Forward : Vector3.UnitY, SunGlow));
        var view = Screen.IsPortrait ? Find.First<ThirdPersonCamera>() : null;
        ShaderGlobals.Set(BankId, new Vector4(BankTop, BankSoft, view != null ? MathF.Max(view.WantedDistance, Sight) : Sight, 0));
        ShaderGlobals.Set(SpheresId, Spheres);
        ShaderGlobals.Set(VeilId, new Vector4(Density, 1, Shell, clearance));

        float Mist(float fogChannel, float skyChannel) => (.7f * fogChannel + skyWeight * skyChannel) * .9f + .03f;
    }

    private static float Luminance(Colour colour) => .3f * colour.R + .59f * colour.G + .11f * colour.B;
}
