namespace Roguelike.Skills;

/// <summary>Help for kinsmen that several skills give.</summary>
internal static class KinsmanCare
{
    /// <summary>Raises a fallen kinsman, and heals him fully.</summary>
    public static void ReviveFully(AllyFollower ally)
    {
        ally.ReviveIfDowned();
        var health = ally.Get<HealthComponent>();
        if (health != null && !health.IsDead) health.ResetToFull();
    }

    /// <summary>Makes all kinsmen who are here now strike harder for a while. Kinsmen who join later neither gain nor lose by it.</summary>
    public static IEnumerator<Wait> Lift(float boost, float seconds)
    {
        List<AllyFollower> lifted = [];
        SkillTargeting.ForEachAlly(lifted.Add);
        foreach (var ally in lifted) ally.BoostDamage(boost);
        try
        {
            yield return Wait.Seconds(seconds);
        }
        finally
        {
            // Also runs when the hero's player leaves the party meanwhile.
            foreach (var ally in lifted)
                if (ally != null) ally.BoostDamage(1 / boost);
        }
    }
}
