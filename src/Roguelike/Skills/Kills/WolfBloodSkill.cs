namespace Roguelike.Skills;

/// <summary>Kills make the hero attack faster, until he has been without one for a while.</summary>
public sealed class WolfBloodSkill : SkillBehaviour
{
    private const int MaxStacks = 3;

    private const float ScentSeconds = 6;

    private int scent;
    private float applied = 1;
    private double coldAt;

    /// <summary>Returns the share by which a kill raises the hero's attack speed.</summary>
    public static float PerKillAt(int level) => .12f + .04f * (level - 1);

    protected override void Subscribe() => Events.Killed += HandleKill;

    protected override void Unsubscribe()
    {
        Events.Killed -= HandleKill;
        SetScent(0);
    }

    protected override void OnUpdate()
    {
        if (scent > 0 && Clock.Now >= coldAt) SetScent(0);
    }

    private void HandleKill(CombatTargetComponent victim)
    {
        coldAt = Clock.Now + ScentSeconds;
        if (scent == MaxStacks) return;
        SetScent(scent + 1);
        Announce(scent == MaxStacks ? "ON THE SCENT" : "BORZ", new(.8f, .85f, .95f));
        Log.Info($"[Roguelike] wolf scent {scent}");
    }

    private void SetScent(int strength)
    {
        scent = strength;
        Stats.AttackSpeedMultiplier /= applied;
        applied = 1 + PerKillAt(Level) * scent;
        Stats.AttackSpeedMultiplier *= applied;
    }
}
