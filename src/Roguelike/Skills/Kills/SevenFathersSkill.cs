namespace Roguelike.Skills;

/// <summary>
/// Each cleared wave and each slain giant or rival raises the hero's greatest health, up to seven times. The seventh also heals him and
/// makes him hit harder.
/// </summary>
public sealed class SevenFathersSkill : SkillBehaviour
{
    private const int FullLine = 7;

    private static readonly Colour Gold = new(1, .86f, .45f);

    /// <summary>Number of fathers named so far, and the health that they have added.</summary>
    public (int Names, int Health) Line { get; private set; }

    /// <summary>Returns the health that each name adds.</summary>
    public static int HealthAt(int level) => 8 + 2 * (level - 1);

    /// <summary>Returns the share by which the seventh name raises the hero's damage.</summary>
    public static float CompletionDamageAt(int level) => .15f + .05f * (level - 1);

    /// <summary>Gives the hero the names and the health of a line that he has begun before.</summary>
    public void Resume((int Names, int Health) line)
    {
        Line = line;
        Health.SetMaxHealth(Health.MaxHealth + line.Health, preserveHealthRatio: false);
    }

    protected override void Subscribe()
    {
        Events.WaveCleared += HandleWave;
        Events.Killed += HandleKill;
        Events.AddDamageScaler(DamageScale);
    }

    protected override void Unsubscribe()
    {
        Events.WaveCleared -= HandleWave;
        Events.Killed -= HandleKill;
        Events.RemoveDamageScaler(DamageScale);
    }

    private float DamageScale(CombatTargetComponent victim) => Line.Names == FullLine ? 1 + CompletionDamageAt(Level) : 1;

    private void HandleKill(CombatTargetComponent victim)
    {
        if (Hostiles.IsGiant(victim) || victim.Get<PlayerController>() != null) RaiseMaxHealth(waveCleared: false);
    }

    private void HandleWave() => RaiseMaxHealth(waveCleared: true);

    private void RaiseMaxHealth(bool waveCleared)
    {
        if (Line.Names == FullLine) return;
        var gain = HealthAt(Level);
        Line = (Line.Names + 1, Line.Health + gain);
        Health.SetMaxHealth(Health.MaxHealth + gain, preserveHealthRatio: false);
        Hero.HealIfAlive(gain * PvpMatch.HealScale);
        if (Line.Names < FullLine) Announce($"{Line.Names} OF SEVEN", new(.85f, .82f, .7f));
        else
        {
            // A fallen hero rises after a wave anyway, and then with all his health.
            if (waveCleared) Health.Heal(Health.MaxHealth);
            else Hero.HealIfAlive(Health.MaxHealth * PvpMatch.HealScale);
            Announce("SEVEN FATHERS", Gold);
            Shimmer(Gold, 2);
            ReportPayoff($"line complete, +{CompletionDamageAt(Level) * 100:0}% for the rest of the run");
        }
        ReportMeasure("names", Line.Names, FullLine);
    }
}
