namespace Roguelike.Skills;

/// <summary>An edge that does lasting damage after the cut, which is a little weaker for it.</summary>
public abstract class SwordEdgeSkill : SkillBehaviour
{
    /// <summary>Number of light blows that a swordsman strikes in a second.</summary>
    private const float LightBlowsPerSecond = 2.45f;

    /// <summary>Factors for the damage of the cut itself, by the number of copies up to three.</summary>
    private static readonly float[] CutFactors = [1, .85f, .78f, .72f];

    /// <summary>Lasting damage as a share of what light blows do in the same time, by the number of copies up to three.</summary>
    private static readonly float[] LastingShares = [0, .15f, .3f, .48f];

    /// <summary>Seconds of the lasting damage, by the number of copies up to three.</summary>
    private static readonly float[] LastingSeconds = [0, 5, 7, 9];

    /// <summary>Returns the lasting damage as a share of what light blows do in the same time.</summary>
    public static float DotShare(int stacks) => stacks < 4 ? LastingShares[Math.Max(stacks, 0)] : LastingShares[^1] + .04f * (stacks - 3);

    public static float Seconds(int stacks) =>
        stacks < 4 ? LastingSeconds[Math.Max(stacks, 0)] : MathF.Min(12, LastingSeconds[^1] + .5f * (stacks - 3));

    /// <summary>Returns the factor for the damage of the cut itself.</summary>
    public static float BladeScale(int stacks) =>
        stacks < 4 ? CutFactors[Math.Max(stacks, 0)] : MathF.Max(.6f, CutFactors[^1] - .02f * (stacks - 3));

    public static float DotPerSecond(int stacks, float blow) => DotShare(stacks) * LightBlowsPerSecond * blow;

    protected override void Subscribe()
    {
        Events.AddDamageScaler(ScaleBlow);
        Events.HitLanded += HandleHit;
    }

    protected override void Unsubscribe()
    {
        Events.RemoveDamageScaler(ScaleBlow);
        Events.HitLanded -= HandleHit;
    }

    /// <summary>Starts the lasting damage. Returns whether the victim was free of it before.</summary>
    protected abstract bool Afflict(CombatTargetComponent victim, float perSecond, float seconds);

    private float ScaleBlow(CombatTargetComponent victim) => BladeScale(Level);

    private void HandleHit(CombatTargetComponent victim, float damage, bool crit)
    {
        if (victim == null || !victim.IsAlive) return;
        var perSecond = DotPerSecond(Level, Hero.LightBlow * Stats.DamageMultiplier);
        if (Afflict(victim, perSecond, Seconds(Level))) ReportMeasure("per second", perSecond);
    }
}
