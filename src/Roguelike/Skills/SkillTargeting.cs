namespace Roguelike.Skills;

/// <summary>Chooses targets for skills, and finds the allies and rivals whom they affect.</summary>
public static class SkillTargeting
{
    private static readonly List<CombatTargetComponent> Candidates = [];
    private static readonly List<PreyTraits> Traits = [];

    /// <summary>
    /// Returns the locked target. Without one, it is a foe in ambush, the strongest giant, the most dangerous thrall or the nearest
    /// foe, in this order.
    /// </summary>
    public static CombatTargetComponent? Prey(PlayerController hero, float reach, Func<CombatTargetComponent, bool>? allowed = null)
    {
        if (hero == null || hero.Targetable == null) return null;
        var locked = hero.LockedTarget;
        if (locked != null && locked.IsAlive && (allowed is null || allowed(locked))) return locked;
        Candidates.Clear();
        Traits.Clear();
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
        {
            if (!Hostiles.AreHostile(candidate, hero.Targetable) || Stealth.Hides(candidate) || allowed is not null && !allowed(candidate)) continue;
            Candidates.Add(candidate);
            Traits.Add(TraitsOf(candidate, hero.Transform.Position));
        }
        var index = PreyIndex(CollectionsMarshal.AsSpan(Traits), reach);
        var prey = index < 0 ? null : Candidates[index];
        Candidates.Clear();
        return prey;
    }

    /// <summary>Returns the index of the best target within reach in the order of <see cref="Prey"/>, or -1.</summary>
    public static int PreyIndex(ReadOnlySpan<PreyTraits> all, float reach)
    {
        int assassin = -1, giant = -1, special = -1, nearest = -1;
        for (var i = 0; i < all.Length; i++)
        {
            var traits = all[i];
            if (traits.Distance < reach && (nearest < 0 || traits.Distance < all[nearest].Distance)) nearest = i;
            if (traits.Distance > reach) continue;
            if (traits.GiantHealth > 0 && (giant < 0 || traits.GiantHealth > all[giant].GiantHealth)) giant = i;
            if (traits.Danger >= FoeKind.Abrek.Danger)
            {
                if (assassin < 0 || traits.Distance < all[assassin].Distance) assassin = i;
            }
            else if (traits.Danger > 0 && (special < 0 || traits.Danger > all[special].Danger
                || traits.Danger == all[special].Danger && traits.Distance < all[special].Distance)) special = i;
        }
        return assassin >= 0 ? assassin : giant >= 0 ? giant : special >= 0 ? special : nearest;
    }

    /// <summary>Whether a foe nearby is winding up a blow.</summary>
    public static bool TelegraphIncoming(Vector3 from, float radius)
    {
        foreach (var foe in SceneQuery.All<Foe>())
            if (foe != null && foe.IsWindingUp && Ground.DistanceSquared(foe.Transform.Position, from) <= radius * radius) return true;
        return false;
    }

    public static void ForEachAlly(Action<AllyFollower> action)
    {
        foreach (var ally in SceneQuery.All<AllyFollower>())
            if (ally != null) action(ally);
    }

    /// <summary>Returns the heroes who are foes in a match. In a shared run there are none.</summary>
    public static IEnumerable<CombatTargetComponent> Rivals(CombatTargetComponent to) =>
        PvpMatch.Active
            ? SceneQuery.All<PlayerController>().Select(static hero => hero.Targetable!).Where(body => Hostiles.AreHostile(body, to))
            : [];

    private static PreyTraits TraitsOf(CombatTargetComponent candidate, Vector3 from)
    {
        var kind = FoeKind.Of(candidate);
        var health = kind is { IsGiant: true } ? candidate.Get<HealthComponent>() : null;
        return new(Ground.Distance(candidate.Position, from), health != null ? health.MaxHealth : 0, kind?.Danger ?? 0);
    }

    /// <param name="GiantHealth">Greatest health of a giant; 0 for all others.</param>
    public readonly record struct PreyTraits(float Distance, float GiantHealth, int Danger);
}
