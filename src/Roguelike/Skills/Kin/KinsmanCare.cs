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

    /// <summary>For a while those of the band who are here strike harder. Who joins them later neither gains nor loses by it.</summary>
    public static IEnumerator<Wait> Lift(float boost, float seconds)
    {
        List<AllyFollower> lifted = [];
        SkillTargeting.ForEachAlly(lifted.Add);
        foreach (var ally in lifted) ally.BoostDamage(boost);
        yield return Wait.Seconds(seconds);
        foreach (var ally in lifted)
            if (ally != null) ally.BoostDamage(1 / boost);
    }
}
