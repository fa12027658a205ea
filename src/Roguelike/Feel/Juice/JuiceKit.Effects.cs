namespace Roguelike.Feel;

public sealed partial class JuiceKit
{
    /// <summary>Shows the arc of light that a swing leaves.</summary>
    public static void Slash(Vector3 position, Quaternion rotation, bool heavy, float scale) =>
        SpawnEffect(heavy ? Kit?.HeavySlashEffect : Kit?.SlashEffect, position, rotation, 1.2f, scale);

    /// <summary>Shows a puff of blood.</summary>
    public static void Blood(Vector3 position)
    {
        if (Instance != null && ImpactFx.Blood(position)) return;
        SpawnEffect(Kit?.BloodEffect, position, Quaternion.Identity, 1, .13f);
    }

    /// <summary>Shows blood that sprays in the direction of a blow, or a plain puff if gore is off.</summary>
    public static void Blood(Vector3 position, Vector3 forward, bool heavy, bool crit, float bodyHeight)
    {
        if (Gore.Off || !ImpactFx.BloodSpray(position, forward, heavy, crit, bodyHeight)) Blood(position);
    }

    /// <summary>Shows dust from a heavy step or fall, which also shakes trees and grass nearby.</summary>
    public static void SlamDust(Vector3 position, float scale)
    {
        if (Instance == null || !ImpactFx.GroundDust(position, scale))
            SpawnEffect(Kit?.SlamDustEffect, position, Quaternion.Identity, 1.1f, .3f * scale);
        WorldImpacts.ApplyImpact(position, scale);
    }

    public static void RewardGlow(Vector3 position) =>
        SpawnEffect(Kit?.RewardGlowEffect, position, Quaternion.Identity, 3, .5f);

    private static void SpawnEffect(Template? template, Vector3 position, Quaternion rotation, float lifetime, float scale)
    {
        if (Instance == null || template is null) return;
        PerfKnobs.FirstUse("effect", template, template.Name);
        var effect = template.Make();
        effect.Transform.Place(position, rotation);
        if (!Smooth.Near(scale, 1))
        {
            foreach (var system in effect.GetAllInChildren<ParticleSystem>(includeInactive: true)) system.ScalesWithObject = true;
            effect.Transform.LocalScale *= scale;
        }
        effect.SetActive(true);
        effect.Destroy(lifetime);
    }
}
