namespace Roguelike.Skills;

/// <summary>Slows the last foe who is left, and makes the hero hit harder.</summary>
public sealed class RunItToGroundSkill : SkillBehaviour
{
    /// <summary>Factor for the speed of the last foe.</summary>
    private const float Pace = .75f;

    private WaveManager? waves;
    private ThrallWarrior? quarry;
    private double nextRivalSlow;

    private bool LastOneStanding => PvpMatch.Active ? LastRival() != null : waves != null && waves.UnbeatenCount == 1;

    public static float BonusAt(int level) => .4f + .15f * (level - 1);

    protected override void OnInstalled() => waves = Find.First<WaveManager>();

    protected override void Subscribe()
    {
        Events.WaveCleared += ForgetQuarry;
        Events.AddDamageScaler(DamageScale);
    }

    protected override void Unsubscribe()
    {
        Events.WaveCleared -= ForgetQuarry;
        Events.RemoveDamageScaler(DamageScale);
    }

    protected override void OnUpdate()
    {
        if (PvpMatch.Active)
        {
            // A rival is slowed for 1.2 seconds at a time, and again after one, for as long as he is the last.
            var rival = Clock.Now >= nextRivalSlow ? LastRival() : null;
            if (rival != null && PvpMatch.Hinder(Body, rival, Pace, 1.2f, "run it to the ground")) nextRivalSlow = Clock.Now + 1;
            return;
        }
        if (Hero.IsDead || quarry != null || !LastOneStanding) return;
        var nearest = Hostiles.Nearest(At, Body, 60);
        var thrall = nearest != null ? nearest.Get<ThrallWarrior>() : null;
        if (thrall == null) return;
        quarry = thrall;
        thrall.SlowTo(Pace);
        Announce("RUN IT DOWN", new(.85f, .7f, .45f));
        ReportPayoff("last one standing, run down");
    }

    private float DamageScale(CombatTargetComponent victim) => LastOneStanding ? 1 + BonusAt(Level) : 1;

    private CombatTargetComponent? LastRival() => SkillTargeting.Rivals(Body).Take(2).ToArray() is [var only] ? only : null;

    private void ForgetQuarry() => quarry = null;
}
