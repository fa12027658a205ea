namespace Roguelike.Skills;

/// <summary>The longer the hero goes untouched, the harder he strikes.</summary>
public sealed class YakhSkill : SkillBehaviour
{
    private const float StepSeconds = 4;

    private const int MaxSteps = 8;

    private static readonly Colour Gold = new(1, .85f, .45f);

    private double cleanSince;
    private int steps;

    private int Percent => (int)MathF.Round(PerStepAt(Level) * steps * 100);

    /// <summary>Returns the share by which each step raises the hero's damage.</summary>
    public static float PerStepAt(int level) => .06f + .02f * (level - 1);

    protected override void OnInstalled() => cleanSince = Clock.Now;

    protected override void Subscribe()
    {
        Events.Wounded += LoseBonus;
        Events.AddDamageScaler(DamageScale);
    }

    protected override void Unsubscribe()
    {
        Events.Wounded -= LoseBonus;
        Events.RemoveDamageScaler(DamageScale);
    }

    protected override void OnUpdate()
    {
        // Time that the hero spends fallen doesn't count.
        if (Hero.IsDead) cleanSince = Clock.Now;
        if (steps >= MaxSteps || Clock.Now - cleanSince < StepSeconds) return;
        cleanSince = Clock.Now;
        steps++;
        Announce($"YAKH +{Percent}%", Gold);
        Shimmer(Gold, .5f);
        Log.Info($"[Roguelike] yakh step {steps}");
    }

    private float DamageScale(CombatTargetComponent victim) => 1 + PerStepAt(Level) * steps;

    private void LoseBonus(float damage)
    {
        cleanSince = Clock.Now;
        if (steps == 0) return;
        Announce($"YAKH BROKEN (-{Percent}%)", new(.95f, .45f, .4f));
        Log.Info($"[Roguelike] yakh broken at step {steps}");
        steps = 0;
    }
}
