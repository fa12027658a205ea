namespace Roguelike.Skills;

/// <summary>Every perfect dodge makes the hero stronger for the rest of the run.</summary>
public sealed class SolsaOathSkill : SkillBehaviour
{
    private int slips;

    /// <summary>Returns the share by which a dodge raises the hero's damage.</summary>
    public static float GainAt(int level) => .03f * level;

    protected override void Subscribe() => Events.PerfectDodged += Strengthen;

    protected override void Unsubscribe() => Events.PerfectDodged -= Strengthen;

    private void Strengthen()
    {
        var gain = GainAt(Level);
        slips++;
        Stats.DamageMultiplier *= 1 + gain;
        Announce($"OATH  +{MathF.Round(gain * 100):0}%", new(1, .78f, .26f));
        Log.Info($"[Roguelike] solsa oath {slips}");
    }
}
