namespace Roguelike.Skills;

/// <summary>The first hit soon after a perfect dodge makes its victim bleed.</summary>
public sealed class SaltInTheWoundSkill : SkillBehaviour
{
    private const float SecondsAfterDodge = 2.5f;

    private static readonly Colour Salt = new(.95f, .95f, .88f);

    private double saltedUntil;

    protected override void Subscribe()
    {
        Events.PerfectDodged += PrepareBleed;
        Events.HitLanded += ApplyBleed;
    }

    protected override void Unsubscribe()
    {
        Events.PerfectDodged -= PrepareBleed;
        Events.HitLanded -= ApplyBleed;
    }

    private void PrepareBleed()
    {
        saltedUntil = Clock.Now + SecondsAfterDodge;
        Announce("SALT IN HAND", Salt);
    }

    private void ApplyBleed(CombatTargetComponent victim, float damage, bool crit)
    {
        if (Clock.Now > saltedUntil || victim == null || !victim.IsAlive) return;
        saltedUntil = 0;
        float perSecond = 7 + 3 * (Level - 1), seconds = 3 + .5f * (Level - 1);
        BleedEffect.Apply(victim, perSecond, seconds);
        ShowTextOver(victim, "SALTED", Salt);
        ReportMeasure("bleed", perSecond * seconds);
    }
}
