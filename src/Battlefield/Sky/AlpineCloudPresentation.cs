using Content.Shaders;

namespace Battlefield.Sky;

/// <summary>
/// Lets the clouds over a battle drift. Their shadows wander over the land by day and under the moon, and beyond the map the clouds lie
/// on the land. Surfaces read them at their vertices, which costs nothing per pixel.
/// </summary>
public sealed class AlpineCloudPresentation : Component
{
    private static readonly PropertyId IsOn = "_AlpineCloudEnabled", Drift = "_AlpineCloudDrift", Field = "_AlpineCloudField",
        Bank = "_LandCloudColor";

    /// <summary>Strength of the clouds' shadows, under the sun and under the moon.</summary>
    private const float Shade = .42f;

    private static readonly Colour Moonlit = new(.2f, .27f, .41f);

    /// <summary>Sets the colour of the clouds that close the view beyond the map.</summary>
    public static void Paint(Colour haze, Colour sky, float night) => ShaderGlobals.Set(
        Bank, Colour.Mix(Colour.Mix(haze, sky, .45f), Moonlit, .8f * night) with { A = Shade });

    protected override void OnEnable()
    {
        ContentShaders.UseAir("clouds.glsl");
        ShaderGlobals.Set(Field, AlpineCloudField.Texture);
        ShaderGlobals.Set(IsOn, 1f);
        OnUpdate();
    }

    protected override void OnUpdate() => ShaderGlobals.Set(Drift, AlpineCloudField.DriftAt(Clock.RealNow));

    protected override void OnDisable()
    {
        ShaderGlobals.Set(IsOn, 0f);
        ContentShaders.UseAir("veil.glsl");
    }
}
