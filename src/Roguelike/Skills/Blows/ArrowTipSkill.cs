namespace Roguelike.Skills;

/// <summary>Arrowheads that do lasting damage. They do nothing without a bow.</summary>
public abstract class ArrowTipSkill : SkillBehaviour
{
    /// <summary>Arrows that the lasting damage is measured by: one every 1.1 seconds, from a bow that is hardly drawn.</summary>
    private const float BlowsPerSecond = 1 / 1.1f;

    public static float DotPerSecond(int stacks, float lightBlow) =>
        SwordEdgeSkill.DotShare(stacks) * BlowsPerSecond * BowShot.Blow(lightBlow, 0);

    protected override void Subscribe() => Events.HitLanded += HandleHit;

    protected override void Unsubscribe() => Events.HitLanded -= HandleHit;

    protected abstract bool Afflict(CombatTargetComponent victim, float perSecond, float seconds);

    private void HandleHit(CombatTargetComponent victim, float damage, bool crit)
    {
        if (victim == null || !victim.IsAlive || !Hero.Kit.HasBow) return;
        var perSecond = DotPerSecond(Level, Hero.LightBlow * Stats.DamageMultiplier);
        if (Afflict(victim, perSecond, SwordEdgeSkill.Seconds(Level))) ReportMeasure("per second", perSecond);
    }
}
