namespace Roguelike.Skills;

/// <summary>Whom a skill picks when nobody is locked on, and whom it can help or hinder.</summary>
public static class SkillTargeting
{
    private static readonly List<CombatTargetComponent> Candidates = [];
    private static readonly List<PreyTraits> Traits = [];

    /// <summary>
    /// The locked target before all; else who waits in ambush, the biggest giant, the most dangerous thrall, and then whoever is
    /// nearest.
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
            if (!Hostiles.Is(candidate, hero.Targetable) || Stealth.Hides(candidate) || allowed is not null && !allowed(candidate)) continue;
            Candidates.Add(candidate);
            Traits.Add(TraitsOf(candidate, hero.Transform.Position));
        }
        var index = PreyIndex(CollectionsMarshal.AsSpan(Traits), reach);
        var prey = index < 0 ? null : Candidates[index];
        Candidates.Clear();
        return prey;
    }

    public static int PreyIndex(ReadOnlySpan<PreyTraits> all, float reach)
    {
        int assassin = -1, giant = -1, special = -1, nearest = -1;
        for (var i = 0; i < all.Length; i++)
        {
            var one = all[i];
            if (one.Distance < reach && (nearest < 0 || one.Distance < all[nearest].Distance)) nearest = i;
            if (one.Distance > reach) continue;
            if (one.GiantHealth > 0 && (giant < 0 || one.GiantHealth > all[giant].GiantHealth)) giant = i;
            if (one.Danger >= FoeKind.Abrek.Danger)
            {
                if (assassin < 0 || one.Distance < all[assassin].Distance) assassin = i;
            }
            else if (one.Danger > 0 && (special < 0 || one.Danger > all[special].Danger
                || one.Danger == all[special].Danger && one.Distance < all[special].Distance)) special = i;
        }
        return assassin >= 0 ? assassin : giant >= 0 ? giant : special >= 0 ? special : nearest;
    }

    /// <summary>Whether anyone near winds up a blow.</summary>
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

    /// <summary>The heroes whom a match has made foes. In a shared run there are none.</summary>
    public static IEnumerable<CombatTargetComponent> Rivals(CombatTargetComponent to) =>
        PvpMatch.Active ? SceneQuery.All<PlayerController>().Select(static hero => hero.Targetable!).Where(body => Hostiles.Is(body, to)) : [];

    private static PreyTraits TraitsOf(CombatTargetComponent candidate, Vector3 from)
    {
        var kind = FoeKind.Of(candidate);
        var health = kind is { IsGiant: true } ? candidate.Get<HealthComponent>() : null;
        return new(Ground.Distance(candidate.Position, from), health != null ? health.MaxHealth : 0, kind?.Danger ?? 0);
    }

    /// <param name="GiantHealth">A giant's full health; 0 for everyone else.</param>
    public readonly record struct PreyTraits(float Distance, float GiantHealth, int Danger);
}
