namespace Roguelike.Skills;

/// <summary>Every perfect dodge makes the hero stronger for the rest of the run.</summary>
public sealed class SolsaOathSkill : SkillBehaviour
{
    private int slips;

    /// <summary>Factor by which all perfect dodges together have raised the hero's damage.</summary>
    public float Strength { get; private set; } = 1;

    /// <summary>Returns the share by which a dodge raises the hero's damage.</summary>
    public static float GainAt(int level) => .03f * level;

    /// <summary>Makes the hero stronger by this factor.</summary>
    public void Strengthen(float factor)
    {
        Strength *= factor;
        Stats.DamageMultiplier *= factor;
    }

    protected override void Subscribe() => Events.PerfectDodged += HandleDodge;

    protected override void Unsubscribe() => Events.PerfectDodged -= HandleDodge;

    private void HandleDodge()
    {
        var gain = GainAt(Level);
        slips++;
        Strengthen(1 + gain);
        Announce($"OATH  +{MathF.Round(gain * 100):0}%", new(1, .78f, .26f));
        Log.Info($"[Roguelike] solsa oath {slips}");
    }
}
