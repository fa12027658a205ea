namespace Roguelike.Skills;

/// <summary>Marks the nearest foe when the hero is wounded. The hero hits that foe harder, and its death heals him.</summary>
public sealed class BloodDebtSkill : SkillBehaviour
{
    private const float MarkRange = 9;

    private CombatTargetComponent? debtor;

    public static float BonusAt(int level) => .35f * level;

    protected override void Subscribe()
    {
        Events.Wounded += MarkNearestFoe;
        Events.Killed += CollectDebt;
        Events.AddDamageScaler(DamageScale);
    }

    protected override void Unsubscribe()
    {
        Events.Wounded -= MarkNearestFoe;
        Events.Killed -= CollectDebt;
        Events.RemoveDamageScaler(DamageScale);
    }

    private float DamageScale(CombatTargetComponent victim) => ReferenceEquals(victim, debtor) ? 1 + BonusAt(Level) : 1;

    private void MarkNearestFoe(float damage)
    {
        var nearest = Hostiles.Nearest(At, Body, MarkRange);
        if (nearest == null || nearest == debtor) return;
        debtor = nearest;
        ShowTextOver(nearest, "CH'IR", new(.95f, .3f, .3f));
        ShimmerOn(nearest, new(.9f, .25f, .25f), 3);
        Log.Info("[Roguelike] blood debt marked");
    }

    private void CollectDebt(CombatTargetComponent victim)
    {
        if (!ReferenceEquals(victim, debtor)) return;
        debtor = null;
        Hero.HealIfAlive(6 * Level * PvpMatch.HealScale);
        Announce("DEBT PAID", new(1, .75f, .4f));
        Log.Info("[Roguelike] blood debt settled");
    }
}
