namespace Roguelike.Skills;

/// <summary>What several skills do for a kinsman.</summary>
internal static class KinsmanCare
{
    /// <summary>Stands him up and heals him.</summary>
    public static void MakeWhole(AllyFollower ally)
    {
        ally.ReviveIfDowned();
        var health = ally.Get<HealthComponent>();
        if (health != null && !health.IsDead) health.ResetToFull();
    }
}
