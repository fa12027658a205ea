namespace Roguelike.Skills;

/// <summary>The last foe standing is run down.</summary>
public sealed class RunItToGroundSkill : SkillBehaviour
{
    private WaveManager? waves;
    private ThrallWarrior? quarry;

    private bool LastOneStanding => waves != null && waves.AliveCount == 1;

    protected override void OnInstalled() => waves = Find.First<WaveManager>();

    protected override void Subscribe()
    {
        Events.WaveCleared += Forget;
        Events.AddDamageScaler(Scale);
    }

    protected override void Unsubscribe()
    {
        Events.WaveCleared -= Forget;
        Events.RemoveDamageScaler(Scale);
    }

    protected override void OnUpdate()
    {
        if (quarry != null || !LastOneStanding) return;
        var last = SkillTargeting.NearestHostile(At, Body, 60);
        var thrall = last != null ? last.Get<ThrallWarrior>() : null;
        if (thrall == null) return;
        quarry = thrall;
        thrall.SlowTo(.75f);
        Announce("RUN IT DOWN", new(.85f, .7f, .45f));
        ReportPayoff("last one standing, run down");
    }

    private float Scale(CombatTargetComponent victim) => LastOneStanding ? 1.4f + .15f * (Level - 1) : 1;

    private void Forget() => quarry = null;
}
