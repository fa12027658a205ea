using Content.Effects;

namespace Roguelike.Feel;

/// <summary>Shaders, meshes and effects that <see cref="JuiceKit"/> draws with. If one is missing, its effect is left out.</summary>
public sealed record JuiceAssets
{
    public Shader? AdditiveShader { get; init; } = Shader.Find("Particles/Additive");

    public Shader? AlphaShader { get; init; } = Shader.Find("Particles/Alpha");

    public Mesh? BoulderMesh { get; init; } = Stones.Boulder;

    public Material? BoulderMaterial { get; init; } = Stones.Rock;

    public Mesh? MillstoneMesh { get; init; } = Stones.Millstone;

    public Template? SlashEffect { get; init; } = EffectTemplates.Slash;

    public Template? HeavySlashEffect { get; init; } = EffectTemplates.HeavySlash;

    /// <summary>Only used when there are no particle pools, like <see cref="SlamDustEffect"/>.</summary>
    public Template? BloodEffect { get; init; }

    public Template? SlamDustEffect { get; init; }

    public Template? RewardGlowEffect { get; init; } = EffectTemplates.RewardGlow;
}
