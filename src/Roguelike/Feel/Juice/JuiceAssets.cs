using Content.Effects;

namespace Roguelike.Feel;

/// <summary>What the kit draws with. What is missing leaves its effect out.</summary>
public sealed record JuiceAssets
{
    public Shader? AdditiveShader { get; init; } = Shader.Find("Particles/Additive");

    public Shader? AlphaShader { get; init; } = Shader.Find("Particles/Alpha");

    public Mesh? BoulderMesh { get; init; } = Stones.Boulder;

    public Material? BoulderMaterial { get; init; } = Stones.Rock;

    public Mesh? MillstoneMesh { get; init; } = Stones.Millstone;

    public Template? SlashEffect { get; init; } = EffectTemplates.Slash;

    public Template? HeavySlashEffect { get; init; } = EffectTemplates.HeavySlash;

    /// <summary>Only seen when there are no particle pools, like the next.</summary>
    public Template? BloodEffect { get; init; }

    public Template? SlamDustEffect { get; init; }

    public Template? RewardGlowEffect { get; init; } = EffectTemplates.RewardGlow;
}
